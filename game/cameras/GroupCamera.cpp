/*
 * Each update moves the main camera toward a place between where the player stands and where he is
 * heading, and turns it to a weighted middle of the players and the far corners. The event
 * handlers only leave notes: the heading, a ball that passes far away, a swipe under way.
 * UpdateView reads them and goes a share of the way that depends on the frame time.
 */
#include "game/cameras/GroupCamera.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/input/Court.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GroupCamera> groupCameraType;

/// Seconds until it is most of the way there.
constexpr float Lag = 0.25f;
/// So many times its usual distance.
constexpr float DrawnBack = 1.4f;

} // namespace

void GroupCamera::Describe(Fields& fields)
{
    CameraPointController::Describe(fields);
    fields("offset", &GroupCamera::_offset);
}

void GroupCamera::Enabled()
{
    Listen(CharacterCommander::SetMovePointCommand_E, &GroupCamera::OnMoveCommand);
    Listen(Judge::NewServeStarted, &GroupCamera::OnNewServe);
    Listen(Ball::BallReturnShotTime_E, &GroupCamera::OnReturnShotTime);
    Listen(BallMotion::BallOutOfGame_E, &GroupCamera::OnBallGone);
    Listen(Court::SwipeStarted, &GroupCamera::OnSwipe);
    // A canceled swipe has to come here too, or the view would stay slow after it.
    Listen(Court::SwipeEnded, &GroupCamera::OnSwipeOver);
    Listen(Court::SwipeCanceled, &GroupCamera::OnSwipeOver);
}

void GroupCamera::OnMoveCommand(const SetMovePointCommandEventArgs& args)
{
    if (IsBottom(args.CourtSide)) {
        _heading = args.Position.x;
    }
}

void GroupCamera::OnNewServe()
{
    const Character* player = Grid::JDG()->BottomPlayer();
    _heading = player ? player->RootTransform().Position().x : 0.0f;
    _isBallPassing = false;
}

void GroupCamera::OnReturnShotTime(const BallEventArgs& args)
{
    // The middle is the same x that UpdateView steers by. A player at x = 2 who heads for 4 gives
    // 3; a bounce at -2 is 5 m from it, more than 4.5, so the view draws back. His own shots, and
    // balls that he returns, leave the flag as it was.
    constexpr float farAway = 4.5f;
    const Ball& ball = args.Ball;
    const Character* player = Grid::JDG() ? Grid::JDG()->BottomPlayer() : nullptr;
    if (player && IsTop(ball.HitInfo()->ShotFromCourtSide) && !ball.IsCharacterReturnThisBall()) {
        float middle = (player->RootTransform().Position().x + _heading) * 0.5f;
        _isBallPassing = std::fabs(middle - ball.FistBouncePosition().x) > farAway;
    }
}

void GroupCamera::UpdateView(bool isInstant)
{
    const Judge* judge = Grid::JDG();
    if (!judge || !judge->BottomPlayer() || !judge->TopPlayer()) {
        return;
    }
    Vector3 player = judge->BottomPlayer()->RootTransform().Position();
    const CourtAreas& court = *CourtAreas::Current();
    const std::pair<Vector3, float> group[] = {{player, 8.0f},
                                               {judge->TopPlayer()->RootTransform().Position(), 3.0f},
                                               {court.TopSideStartPointLeft.Position(), 3.0f},
                                               {court.TopSideStartPointRight.Position(), 3.0f}};
    Vector3 middle;
    float weights = 0.0f;
    for (auto [place, weight] : group) {
        middle += place * weight;
        weights += weight;
    }
    middle = middle / weights;
    // Lower when he comes to the net.
    float lower = Clamp(player.z + 10.0f, 0.0f, 5.0f);
    // After 0.25 s some 63% of the way is done, however many frames that took.
    float share = isInstant ? 1.0f : 1.0f - std::exp(-Time::DeltaTime() / Lag);
    bool isDrawnBack = _isBallPassing || judge->IsMatchEndTransition();
    _distance = Lerp(_distance, isDrawnBack ? DrawnBack : 1.0f, share);
    // At z = -10 and farther back nothing is taken off the height, from z = -5 on it is 2.5 m.
    Vector3 place = Vector3{(player.x + _heading) * 0.5f, player.y - lower * 0.5f, player.z} + _offset * _distance;

    SceneTransform& eye = Camera::Main()->Transform();
    // During a swipe the point looked at stands still, and the place moves by only 0.3 of the
    // share.
    if (_isSwiping && !isInstant) {
        share *= 0.3f;
    } else {
        _lookedAt = Lerp(_lookedAt, middle, share);
    }
    eye.SetPosition(Lerp(eye.Position(), place, share));
    eye.LookAt(_lookedAt);
}

} // namespace Orvanne::Kestrune
