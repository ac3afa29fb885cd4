/*
 * Changes a run under way when the player asks for a lob or a slice. ChangeShotType lets one such
 * wish through and starts Replan, which calculates a second plan and swaps it in if IsReplanBetter
 * accepts it against the plan that the ball still carries. If there is no time or no better plan,
 * a slice may still be blended into the stroke, while a lob leaves everything as it was.
 */
#include "game/match/adjustment/CharacterAutoAdjustment.h"

#include "game/core/Grid.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/SetHitPointEventArgs.h"
#include "game/match/characters/ShotPoint.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

/// Lobs and slices are played from elsewhere than other shots. Once for each ball the player may still choose one on
/// the way.
void CharacterAutoAdjustment::ChangeShotType(const SetHitPointEventArgs& args)
{
    bool isAnotherPlace = args.ShotType == ShotTypes::Lob || args.ShotType == ShotTypes::Slice;
    if (_character->GameBehaviour().IsBottomPlayer() && isAnotherPlace && _shotRecalcByTypeChangeAllowed) {
        // Spent before the outcome is known: a slice that brings no new plan still uses up the
        // chance, and a lob chosen after it is ignored.
        _shotRecalcByTypeChangeAllowed = false;
        _replanning.Start(Replan(args.ShotType));
    }
}

Routine CharacterAutoAdjustment::Replan(ShotTypes wanted)
{
    constexpr float shortestTime = 0.6f;
    AnimatedMovementSystem& movement = _character->AnimatedMovementSystem();
    const Ball* ball = Grid::BM()->CurrentBall();
    if (!ball || !ball->AdjustmentParameters()) {
        co_return;
    }
    // At exactly 0.6 seconds there is still a new plan; at 0.59 the code goes straight on to the
    // blend.
    if (!movement.IsShotAnimationPlayed() && ball->TimeToReturnHit() >= shortestTime) {
        QueueCalculation();
        co_await FixedWaitForFrames(1);
        // A step has passed since the first check, so the stroke may have begun meanwhile, and the
        // calculation may have given no plan.
        if (_plan && !movement.IsShotAnimationPlayed() && IsReplanBetter(*_plan->AdjustmentParametrs)) {
            movement.CancelAutoadjustmentDelay();
            movement.ResetState();
            _plan->AdjustmentParametrs->IsRecaluclated = true;
            // Reads the same plan that is queued next, so the other device hears of the change as
            // well.
            TellPlan();
            QueueExecution();
            co_return;
        }
        // A rejected plan must not stay behind as one that waits to be carried out.
        _plan = nullptr;
    }
    if (wanted == ShotTypes::Slice) {
        BlendIntoSlice();
    }
}

bool CharacterAutoAdjustment::IsReplanBetter(const AdjustmentParametrs& plan) const
{
    // Fetched again, because the ball may have gone during the step that Replan waited.
    const Ball* ball = Grid::BM()->CurrentBall();
    const AdjustmentPoint& point = *plan.AdjustmentPoint;
    if (!ball || !ball->AdjustmentParameters() || !point.IsReachableForHit()) {
        return false;
    }
    if (point.AdjustmentShotType == AdjustmentShotTypes::SliceForehandShot) {
        return true; // round the backhand: the only one that may change the hand
    }
    const AdjustmentParametrs& running = *ball->AdjustmentParameters();
    bool isWanted = point.AdjustmentShotType == AdjustmentShotTypes::Slice ||
                    point.AdjustmentShotType == AdjustmentShotTypes::Lob ||
                    point.AdjustmentShotType == AdjustmentShotTypes::BackhandSliceWithSteps;
    // Sideways distances from where the ball would be met by the running plan. With that at x = 3
    // and the character at 1.5, now is 1.5: a new place at 4.6 gives 1.6 and passes, one at 4.8
    // gives 1.8 and fails.
    float now = std::fabs(_character->RootTransform().Position().x - running.BallPosAtReturnPoint.x);
    float then = std::fabs(point.CharacterPos.x - running.BallPosAtReturnPoint.x);
    return isWanted && plan.HandPositioningType == running.HandPositioningType && then <= now + 0.2f;
}

/// Too late for another place: the stroke itself becomes a slice where it can.
void CharacterAutoAdjustment::BlendIntoSlice()
{
    AnimatedMovementSystem& movement = _character->AnimatedMovementSystem();
    CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    const Ball* ball = Grid::BM()->CurrentBall();
    const AdjustmentParametrs* coming = ball ? ball->AdjustmentParameters().get() : nullptr;
    auto previous = movement.GetPreviousAdjustmentParametrs();
    ShotHandTypes hand = coming ? coming->AdjustmentPoint->HandType : ShotHandTypes::None;
    // The plan for the coming ball names the hand first, the movement's previous plan second. With
    // neither there is nothing to blend.
    if (hand == ShotHandTypes::None && previous && previous->AdjustmentPoint) {
        hand = previous->AdjustmentPoint->HandType;
    }
    if (hand == ShotHandTypes::None) {
        return;
    }
    MovementState state = movement.CurrentMovementState();
    if (AnimatedMovementSystem::IsBlendSliceShots && movement.IsShotAnimationPlayed() &&
        (state == MovementState::TopspinForehandShot || state == MovementState::TopspinBackhandShot)) {
        movement.SliceBlend(hand);
        return;
    }
    const auto& shot = behaviour.NextShotPoint();
    bool isDropShot =
        movement.IsShotAnimationPlayed() && shot && behaviour.IsShotForDrpoShotBoost(shot->PlannedPosition);
    // Holds before the stroke has begun, too, unlike the drop shot and the topspin case above.
    bool isComingShotBlended =
        coming && AutoAdjustmentUtils::IsBlendSliceShots(coming->AdjustmentPoint->AdjustmentShotType);
    if (isDropShot || AutoAdjustmentUtils::IsBlendSliceShots(state) || isComingShotBlended) {
        movement.SliceBlend(hand);
    }
}

} // namespace Orvanne::Kestrune
