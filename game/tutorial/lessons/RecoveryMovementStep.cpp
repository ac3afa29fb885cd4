/*
 * Teaches the player to run back after his stroke. His own hit places and lights a box on his
 * half, and the match slows down to a stop until he answers with a move. The try is judged only
 * when the coach hits: he must then stand in the box. The box lives in the shared ModifiableArea,
 * which OnHitBall sets and which IsInBox and FollowBall read. _isRunning tells whether he has
 * answered since his last shot.
 */
#include "game/tutorial/lessons/RecoveryMovementStep.h"

#include "engine/data/Palette.h"
#include "game/ai/WallAI.h"
#include "game/cameras/MaxZoomCamera.h"
#include "game/core/Grid.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/input/Court.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/scene/effects/CourtAreaHighlightController.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialPointer.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<RecoveryMovementStep> recoveryMovementStepType;

constexpr Vector3 BoxSize{3.0f, 0.0f, 3.0f};
// Chosen by the number of completed tries: two boxes far back, then one nearer to the net.
constexpr Vector3 Boxes[] = {{0.0f, 0.0f, -12.5f}, {0.0f, 0.0f, -12.5f}, {0.0f, 0.0f, -6.0f}};
// Chosen by the number of his shots, so the target changes sides even when a try has failed. The
// sixth shot starts again with the first target.
constexpr Vector3 RunTargets[] = {
    {-2.5f, 0.0f, 10.5f}, {2.5f, 0.0f, 10.5f}, {-2.5f, 0.0f, 10.5f}, {2.5f, 0.0f, 5.0f}, {-2.5f, 0.0f, 5.0f}};

} // namespace

std::string RecoveryMovementStep::Intro() const
{
    return LessonCourt::Words("tutorial.match.setrecoverypoints.0", "tutorial.match.setrecoverypoints.tap",
                              "tutorial.match.setrecoverypoints.gamepad");
}
std::string RecoveryMovementStep::MissHint() const
{
    return LessonCourt::Words("tutorial.hint.recovery.now", "tutorial.hint.recovery.now",
                              "tutorial.hint.recovery.gamepad");
}
std::string RecoveryMovementStep::RefusalHint() const
{
    // While his own ball flies he should run and not hit, so a refused touch tells him that
    // instead.
    return IsOwnBallFlying() ? MissHint() : BaseSwipeShotTutorialStep::RefusalHint();
}

void RecoveryMovementStep::Prepare()
{
    _shots = 0;
    Listen(CharacterCommander::SetMovePointCommand_E, &RecoveryMovementStep::OnMove);
}

void RecoveryMovementStep::OnNewServe()
{
    _isRunning = false;
    LessonCourt::Light().StopHighlightning(); // it would look as if he should hit there
}

Vector3 RecoveryMovementStep::Target() const
{
    return RunTargets[static_cast<size_t>(_shots) % std::size(RunTargets)];
}

bool RecoveryMovementStep::IsJudged(const HitBallEventArgs& hit) const
{
    // The coach's stroke is the moment of truth, because by then he should have arrived. Serves
    // are left out, as no run comes before them.
    return IsTop(hit.ShotFromSide) && !hit.IsServeHit;
}

bool RecoveryMovementStep::IsInBox()
{
    return CourtAreas::Current()->ModifiableArea.IsContainsInAreaBox(LessonCourt::Player().RootTransform().Position(),
                                                                     0.0f);
}

bool RecoveryMovementStep::IsOwnBallFlying() const
{
    const Ball* ball = Grid::BM()->CurrentBall();
    // A ball that goes out or into the net never gets to the coach, so nobody has to run for it.
    return ball && ball->HitInfo() && IsBottom(ball->HitInfo()->ShotFromCourtSide) &&
           !ball->IsBallFlyingOutOrHittingNet();
}

void RecoveryMovementStep::FollowBall()
{
    if (!IsOwnBallFlying()) {
        BaseSwipeShotTutorialStep::FollowBall();
        return;
    }
    // Over half a second the match comes to rest, and waits until he runs. He may be there, or have said so before his
    // shot: his player begins after it, or only turns now.
    const AnimatedMovementSystem& movement = LessonCourt::Player().AnimatedMovementSystem();
    bool isAnswered = _isRunning || IsInBox() || movement.ExecutedMovePoint() || movement.NextMovePoint();
    // Grows from 0 to 1 over the first half second, and falls back to 0 as soon as he has
    // answered, which gives the match its full speed again.
    float part = isAnswered ? 0.0f : Clamp01(2.0f * Grid::BM()->CurrentBall()->InFlightTime());
    if (part >= 0.5f && IsHandDue()) {
        TutorialPointer::PointToWorldPosition(CourtAreas::Current()->ModifiableArea.GetAreaBoxCenterPoint());
        TutorialPointer::SetHintText("tutorial.hint.recovery");
    }
    // After a quarter of a second part is 0.5 and the speed 0.55. At part 1 the formula would
    // still leave 0.1, so the full stop is set by itself.
    MatchTime().SetScale(part == 1.0f ? 0.0f : 1.0f - 0.9f * part);
}

void RecoveryMovementStep::OnHitBall(HitBallEventArgs& args)
{
    BaseSwipeShotTutorialStep::OnHitBall(args);
    if (IsTop(args.ShotFromSide)) {
        return;
    }
    ++_shots;
    WallAI& wall = LessonCourt::Wall();
    wall.TargetShotPointType = WallAI::TargetShotPointsType::CustomPoint;
    // Plays to the side he isn't on, so he has to run: from x = 2 the ball goes to -1.5, from x =
    // -2 to 1.5.
    wall.CustomShotPoint = {LessonCourt::Player().RootTransform().Position().x >= 0.0f ? -1.5f : 1.5f, 0.0f, -4.0f};

    Vector3 box = Boxes[static_cast<size_t>(Done()) % std::size(Boxes)];
    Area& area = CourtAreas::Current()->ModifiableArea;
    area.ModifyArea(box, Area::AreaBoxPointType::Center, BoxSize);
    _isRunning = false;
    LessonCourt::Light().HiglightBoxArea(area);
    // The middle of the box's back edge: a box centred at z = -12.5 gives -14.
    MaxZoomCamera::TutorialRecoveryPosition() = box - Vector3{0.0f, 0.0f, BoxSize.z * 0.5f};
}

void RecoveryMovementStep::OnMove(const SetMovePointCommandEventArgs& args)
{
    // Moves that the game gives him, or that come while no ball of his is in the air, are no
    // answer.
    if (IsBottom(args.CourtSide) && args.CommandSource == CommanderTypes::Human && IsOwnBallFlying()) {
        _isRunning = true;
        Release();
    }
}

/// Taps on his own half are what he learns now.
void RecoveryMovementStep::OnCourtTouching(CourtTouchingEventArgs& args)
{
    if (!IsOwnBallFlying()) {
        BaseSwipeShotTutorialStep::OnCourtTouching(args);
    } else if (args.Gesture != GestureType::Click || args.WorldPosition.z > 0.0f) {
        Refuse(args);
    }
}

void RecoveryMovementStep::OnObjectiveUpdated(const ObjectiveEventArgs& args)
{
    BaseSwipeShotTutorialStep::OnObjectiveUpdated(args);
    if (args.IsValueUpdate || args.IsObjectiveTryFailed) {
        // The box stays for another second in the colour of the result. If both flags are set, the
        // good one wins.
        LessonCourt::Light().StopHighlightningWithdDelay(1.0f,
                                                         Palette::Get(args.IsValueUpdate ? "good-night" : "bad-night"));
    }
}

void RecoveryMovementStep::OnClosed(bool)
{
    // The camera's position is shared and would outlast the lesson if it weren't cleared.
    MaxZoomCamera::TutorialRecoveryPosition().reset();
    LessonCourt::Light().StopHighlightning();
}

} // namespace Orvanne::Kestrune
