/*
 * Moves the two characters and the ball by a recording while the game's own control over them is
 * switched off. Begin stops what is going on, switches the game off and jumps to the first frame;
 * Show then plays one frame after another, JumpTo goes to a distant one, and End switches the game
 * on again. Both ways of showing a frame place everything through ShowKeyPoint and then add the
 * animations. The ball is the shared one of Grid::BM(), so it is looked up anew each time.
 */
#include "game/replay/RecordedMotion.h"

#include "game/core/Grid.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/HeadIKController.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"
#include "game/replay/Record.h"

namespace Orvanne::Kestrune {

namespace {

constexpr int32_t BallBounceSound = 1;
constexpr int32_t BallHitSound = 2;

// The caller decides about isHardSet: Show passes what was recorded, while JumpTo forces it.
CharacterHeadIKStateChangeEventArgs StateOf(const CharacterHeadIKAction& action, bool isHardSet)
{
    return {action.CourtSide, action.IsLookAtBallEnabled, isHardSet};
}

} // namespace

RecordedMotion::RecordedMotion(Character& bottom, Character& top) : _bottom(bottom), _top(top) {}

RecordedMotion::~RecordedMotion()
{
    // End uses both characters, so it can only run while both still exist. After an earlier End,
    // _isRunning is false and nothing happens twice.
    if (_isRunning && _bottom && _top) {
        End();
    }
}

// The one switch for both directions, so that whatever Begin turns off is turned on again by End.
void RecordedMotion::SetInGame(bool isInGame)
{
    _isRunning = !isInGame;
    for (Character* character : {_bottom.Get(), _top.Get()}) {
        character->GameBehaviour().SetEnabled(isInGame);
        character->AnimatedMovementSystem().SetEnabled(isInGame);
        character->AnimatedMovementSystem().IsExecuteMotions = isInGame;
        character->GameBehaviour().IsExecuteShots = isInGame;
    }
    Grid::BM()->SetEnabled(isInGame);
}

void RecordedMotion::Begin(const Record& record, int32_t frame)
{
    for (Character* character : {_bottom.Get(), _top.Get()}) {
        // Given its own position, a character stops where it stands.
        character->AnimatedMovementSystem().StopAndSetPosition(character->RootTransform().Position(), false);
    }
    Grid::BM()->StopBallMotionCoroutine();
    Grid::BM()->DestoryCurrentFakeBall();
    SetInGame(false);
    // Must come before JumpTo, which places the current ball and sets its trail.
    Grid::BM()->SetBallInstance();
    JumpTo(record, frame);
}

void RecordedMotion::End()
{
    // The game is switched on first; the ball of the replay is then removed, and the characters
    // lose their recorded IK state but stay where the last frame left them.
    SetInGame(true);
    Grid::BM()->DestroyCurrentBall(true);
    for (Character* character : {_bottom.Get(), _top.Get()}) {
        character->AnimatedMovementSystem().CharacterIK().ApplyCharacterIKState({});
        character->AnimatedMovementSystem().StopAndSetPosition(character->RootTransform().Position(), false);
    }
}

void RecordedMotion::JumpTo(const Record& record, int32_t frame)
{
    // The result isn't needed: without a key point everybody stays in place, and the animations
    // are still set.
    ShowKeyPoint(record, frame);
    if (Ball* ball = Grid::BM()->CurrentBall()) {
        // ShowKeyPoint moves a visible ball by its transform alone. After a jump it is also
        // placed, as one that has just appeared, and its trail starts afresh while its other flags
        // stay.
        ball->PlaceAt(ball->Position());
        ball->SetTrailType(ball->BallTrailAndStateType() | BallDisplayType::TrailReset);
    }
    // The cast turns a negative frame into a huge number, so this one comparison covers both ends.
    // A recording without animation frames stops here too.
    if (static_cast<size_t>(frame) >= record.GameAnimationFrames.size()) {
        return;
    }
    const AnimationFrame& animations = record.GameAnimationFrames[frame];
    for (PlayerCourtSides side : BothSides) {
        AnimatedMovementSystem& movement = GetCharacter(side).AnimatedMovementSystem();
        AnimationUtils::ApplyFullAnimationState(movement.Animator(), animations.AnimationState(side));
        // A transition is played by Show only on the frame where it was recorded, and a jump may
        // skip that frame. So one is made from the state of the frame itself.
        movement.CrossfadeToAnimationState(
            AnimationTransitionAction::Into(animations.AnimationState(side), side, frame).Transition);
        // Head actions belong to single frames, so the nearest one for this side is taken. Without
        // one the head stays as it was.
        if (const CharacterHeadIKAction* head = record.GetNearestCharacterHeadIKAction(frame, side)) {
            movement.CharacterHeadIK().SetHeadIKState(StateOf(*head, true));
        }
    }
}

bool RecordedMotion::Show(const Record& record, int32_t frame)
{
    // The key point comes first, so athletes and ball may already have moved when a missing
    // animation frame makes this false.
    if (!ShowKeyPoint(record, frame) || static_cast<size_t>(frame) >= record.GameAnimationFrames.size()) {
        return false;
    }
    ShowAnimations(record, frame);
    // After the frame's own state, so that a transition beginning here isn't overwritten by it.
    for (const AnimationTransitionAction& action : RecordUtils::At(record.AnimationTransitions, frame)) {
        GetCharacter(action.Transition.CourtSide).AnimatedMovementSystem().CrossfadeToAnimationState(action.Transition);
    }
    for (const CharacterHeadIKAction& action : RecordUtils::At(record.CharacterHeadIKActions, frame)) {
        GetCharacter(action.CourtSide)
            .AnimatedMovementSystem()
            .CharacterHeadIK()
            .SetHeadIKState(StateOf(action, action.IsHardSet));
    }
    for (const BoostEffectAction& action : RecordUtils::At(record.EffectActions, frame)) {
        BoostEffect_E.Invoke(action);
    }
    // Runs once per step, when the head actions of this frame are already set.
    for (PlayerCourtSides side : BothSides) {
        GetCharacter(side).AnimatedMovementSystem().CharacterHeadIK().FixedUpdateCallback();
    }
    return true;
}

bool RecordedMotion::ShowKeyPoint(const Record& record, int32_t frame)
{
    std::span<const KeyPoint> points = RecordUtils::At(record.KeyPoints, frame);
    if (points.empty()) {
        return false;
    }
    const KeyPoint& point = points.front();
    // Recorded places are relative to the centre of the court, so a recording fits a court that
    // stands elsewhere.
    Vector3 centre = CourtAreas::Current()->CourtCenterPoint.Position();
    SceneTransform& bottom = _bottom->RootTransform();
    SceneTransform& top = _top->RootTransform();
    bottom.SetPosition(centre + point.BottomPlayerPosition);
    bottom.SetRotation(Quaternion::Euler(point.BottomCharatcerRotation));
    top.SetPosition(centre + point.TopPlayerPosition);
    top.SetRotation(Quaternion::Euler(point.TopCharacterRotation));

    BallMotion& balls = *Grid::BM();
    if (Has(point.BallDisplayState, BallDisplayType::None)) {
        if (Ball* ball = balls.CurrentBall()) {
            // Only hidden, so that the same ball can be shown again later.
            ball->Object().SetActive(false);
        }
    } else {
        if (!balls.CurrentBall()) {
            balls.SetBallInstance();
        }
        Ball& ball = *balls.CurrentBall();
        Vector3 position = centre + point.BallPosition;
        // A ball that was hidden is placed first, or it would seem to travel from where it
        // vanished.
        if (!ball.Object().IsActive()) {
            ball.Object().SetActive(true);
            ball.PlaceAt(position);
        }
        ball.Transform().SetPosition(position);
        // ServeEnd marks a moment and is no part of the trail, so it is taken out here and handled
        // below, even for a frame without a visible ball.
        ball.SetTrailType(point.BallDisplayState & ~BallDisplayType::ServeEnd);
    }
    if (Has(point.BallDisplayState, BallDisplayType::ServeEnd)) {
        balls.DestoryCurrentFakeBall();
    }
    return true;
}

// The frame must exist; Show has checked that.
void RecordedMotion::ShowAnimations(const Record& record, int32_t frame)
{
    const AnimationFrame& animations = record.GameAnimationFrames[frame];
    for (PlayerCourtSides side : BothSides) {
        AnimatedMovementSystem& movement = GetCharacter(side).AnimatedMovementSystem();
        AnimationUtils::ApplyFullAnimationState(movement.Animator(), animations.AnimationState(side));
        movement.CharacterIK().ApplyCharacterIKState(animations.IKState(side));
    }
    int32_t sounds = animations.MatchSoundTypes;
    // Zero means silence. With BallOnly just a value of exactly 1 or 2 gets through.
    if (sounds != 0 && (HeardSounds == Sounds::All || sounds == BallBounceSound || sounds == BallHitSound)) {
        const Ball* ball = Grid::BM()->CurrentBall();
        // Without a ball the sound is still passed on, but with no place.
        Sounds_E.Invoke(sounds, ball ? std::optional(ball->Position()) : std::nullopt);
    }
    if (animations.CrowdEvent) {
        Crowd_E.Invoke(*animations.CrowdEvent);
    }
    if (animations.LineUmpireEvent) {
        Judge::LineUmpireRecordNotification.Invoke(*animations.LineUmpireEvent);
    }
}

} // namespace Orvanne::Kestrune
