/*
 * Lets a character do what another device says of its player, and tells that device the plans made
 * here. A received word is stored and flagged. FollowRemotePlayer waits for that flag, then has
 * ForcedAutoAdjustment calculate a new plan from the word and queue it. Once a word is being
 * followed, a later one goes through FollowChange instead. The plan, the stored word and its two
 * flags are shared by these steps, and ForgetRemoteAdjustment clears them together.
 */
#include "game/match/adjustment/CharacterAutoAdjustment.h"

#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/adjustment/IAdjustmentExchange.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/Character.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

void CharacterAutoAdjustment::TellPlan() const
{
    if (CharacterMotion::IsNetworked()) {
        const AdjustmentParametrs& adjustment = *_plan->AdjustmentParametrs;
        const AdjustmentPoint& point = *adjustment.AdjustmentPoint;
        IAdjustmentExchange::Current().SendAdjustmentAction(point.BallReturnPos, point.AdjustmentShotType,
                                                            point.IsReachableForHit(),
                                                            adjustment.TimeToBallReachReturnPoint);
    }
}

void CharacterAutoAdjustment::ReceiveRemoteAdjustment(const RemoteAdjustmentParams& adjustment)
{
    RemoteAdjustmentParamsData = adjustment;
    if (!_isFollowingRemote) {
        _hasReceivedRemoteAdjustment = true;
    } else if (!_character->AnimatedMovementSystem().IsShotAnimationPlayed()) {
        _adjustment.Start(FollowChange()); // else the stroke that he has begun will do
    }
}

Routine CharacterAutoAdjustment::FollowChange()
{
    co_await ForcedAutoAdjustment(RemoteAdjustmentParamsData, nullptr);
}

void CharacterAutoAdjustment::ForgetRemoteAdjustment()
{
    _adjustment.Stop(); // what it still planned would fall to the next ball
    _plan = nullptr;
    RemoteAdjustmentParamsData = {};
    _hasReceivedRemoteAdjustment = _isFollowingRemote = false;
}

/// Speed is no matter for who only has to be where another device says.
void CharacterAutoAdjustment::SetIsAsFastAsNeeded(bool isOn)
{
    // The stored own speed doubles as the switch. Were it saved twice, the raised value would pass
    // for the own one: with speed 7 the first call keeps 7 and sets 20, a second returns here, and
    // switching off restores 7.
    if (isOn == _ownSpeed.has_value()) {
        return;
    }
    PlayerSkills& skills = _character->Skills();
    if (isOn) {
        constexpr float asFastAsPossible = 20.0f;
        _ownSpeed = skills.GetSkillValue(SkillPointType::Speed);
        skills.SetPhysicalValue(SkillPointType::Speed, asFastAsPossible);
    } else {
        skills.SetSkillValue(SkillPointType::Speed, *std::exchange(_ownSpeed, std::nullopt));
    }
}

Routine CharacterAutoAdjustment::FollowRemotePlayer()
{
    IAdjustmentExchange& exchange = IAdjustmentExchange::Current();
    // Taken out of the member so that the guess is not carried out unless it is put back below. A
    // plan must exist by now: its time is read unchecked.
    Plan guess = std::exchange(_plan, nullptr);
    bool isExecuted = false;
    if (exchange.IsLatestRttOverLimitForAdjustment()) {
        SetIsAsFastAsNeeded(true);
        const AdjustmentPoint& point = *guess->AdjustmentParametrs->AdjustmentPoint;
        bool isRun = point.AnimatedMotion && !point.AnimatedMotion->MotionParametrs.IsDisapointmentMotion;
        if (isRun && point.IsReachableForHit()) {
            _plan = guess;
            QueueExecution();
            isExecuted = true;
        } else if (isRun && Distance(point.CharacterPos, _character->RootTransform().Position()) > 2.0f) {
            _character->AnimatedMovementSystem().SetMovePoint(point.CharacterPos);
        }
        if (exchange.IsLatestRttOverLimit()) {
            exchange.ShowBadConnection();
        }
    }

    float start = Time::RealtimeSinceStartup();
    // Real time, and no longer than the ball needs: with 1.2 seconds to the meeting and no word by
    // then, a pause is requested.
    while (!_hasReceivedRemoteAdjustment &&
           Time::RealtimeSinceStartup() - start < guess->AdjustmentParametrs->TimeToBallReachReturnPoint) {
        co_await FixedWaitForFrames(1);
    }
    if (!_hasReceivedRemoteAdjustment) {
        exchange.PauseUntilAdjustment("Game paused awaiting receivedRemoteAdjustmentStatus");
    }
    while (exchange.IsPaused()) {
        co_await FixedWaitForFrames(1);
    }
    // A guess that was not carried out must not count as one, or ForcedAutoAdjustment could find
    // it near enough and leave the character standing.
    if (!isExecuted) {
        guess = nullptr;
    }
    // Spent here, so that the next ball waits for its own word.
    if (std::exchange(_hasReceivedRemoteAdjustment, false)) {
        _isFollowingRemote = true;
        co_await ForcedAutoAdjustment(RemoteAdjustmentParamsData, guess);
    }
}

Routine CharacterAutoAdjustment::ForcedAutoAdjustment(std::optional<RemoteAdjustmentParams> remote, Plan guess)
{
    // For a reported miss the character keeps its own speed.
    bool isMissed = remote && !remote->IsReachable && remote->ShotType == AdjustmentShotTypes::None;
    SetIsAsFastAsNeeded((IsNetAgent || IsForcedHit) && !isMissed);
    QueueCalculation(remote);
    co_await FixedWaitForFrames(1);
    if (!_plan) {
        co_return;
    }
    constexpr float near = 0.4f; // farther away, his racket often misses the ball that he hits
    // Whoever passes a guess must pass a word, too, as it is read here. A guess 0.3 off goes on
    // undisturbed; one 1.5 off is replaced.
    if (guess && remote->IsReachable &&
        Distance(guess->AdjustmentParametrs->BallPosAtReturnPoint, _plan->AdjustmentParametrs->BallPosAtReturnPoint) <=
            near) {
        RemoteAdjustmentParamsData.UsePredictAdjustment = true;
        _plan = nullptr;
        co_return;
    }
    _character->AnimatedMovementSystem().Reset();
    co_await FixedWaitForFrames(1);
    _plan->AdjustmentParametrs->IsForcedForNetworkPlay = true;
    if (remote) {
        // With 1.1 seconds left here and 1.3 told, this is -0.2.
        LastHitBallHitError = _plan->AdjustmentParametrs->TimeToBallReachReturnPoint - remote->BallHitTime;
    }
    QueueExecution();
}

} // namespace Orvanne::Kestrune
