#pragma once

#include "engine/math/Curve.h"
#include "game/match/adjustment/AutoAdjustmentEventArgs.h"
#include "game/match/adjustment/ShotTypeSelector.h"
#include "game/match/characters/CharacterComponent.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/steps/OwnedFixedRoutine.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

struct GoalEventArgs;
struct SetHitPointEventArgs;

/// How the opponent's device says that its player meets the ball.
struct RemoteAdjustmentParams
{
    Vector3 BallReturnPos;
    AdjustmentShotTypes ShotType = AdjustmentShotTypes::None;
    bool IsReachable = false;
    /// Seconds from the hit.
    float BallHitTime = 0.0f;
    /// He was already on his way to there.
    bool UsePredictAdjustment = false;
};

/// Sends a character to meet each ball that the opponent strikes. One step after the hit it is calculated where, when
/// and with which shot; one step later the character and the ball are told.
class CharacterAutoAdjustment final : public CharacterComponent
{
public:
    // For both characters; listeners tell them apart by court side.

    static inline StaticEvent<const AutoAdjustmentEventArgs&> AutoAdjustment_E;
    /// Once all have heard of the first one.
    static inline StaticEvent<const AutoAdjustmentEventArgs&> PostAutoAdjustment_E;

    /// The character stays where it is.
    void CancelAutoAdjustment() { _adjustment.Stop(); }
    /// From now on, but it is still calculated.
    bool IsCancelAdjustmentUntilNewServe = false;

    using Plan = std::shared_ptr<AutoAdjustmentEventArgs>;
    /// How the character would answer that hit now. None for its own hits, and without a ball. `remote`: what the
    /// opponent's device has told about it.
    Plan AutoAdjustment(const HitBallEventArgs& hit, const RemoteAdjustmentParams* remote = nullptr);
    void ExecuteAutoAdjustment(const AutoAdjustmentEventArgs& plan);

    // Tests and developers.

    /// Every shot is of that type. `Shot_BetweenTheLegs` is played where it can be.
    std::optional<AdjustmentShotTypes> CustomAdjustmentShotType;
    float CustomAdjustmentShotHeight = 0.0f;
    /// Shots after the bounce are played as if they met the ball at this height.
    std::optional<float> CustomAfterbounceReturnHeight;
    /// Places that were only tried are kept, too, to be seen.
    static inline bool CalculateAllPossibleAdjustmentPoints = false;
    /// Every ball is met, whatever it takes.
    bool IsForcedHit = false;
    /// One device plays both characters.
    bool IsTwoCharacterController = false;
    BallReturnPosition BallReturnPositionValue = BallReturnPosition::Auto;
    // Shots that it can play whatever its player has learned.
    bool UseTwoHandedBackhandUnlocked = false;
    bool UseForehandJumpUnlocked = false;
    bool UseBackHandJumpUnlocked = false;

    // Played on another device.

    /// The character does what that one tells.
    bool IsNetAgent = false;
    RemoteAdjustmentParams RemoteAdjustmentParamsData;
    /// How many seconds more it had to the last ball here than there: usually less than none, as word comes late.
    float LastHitBallHitError = 0.0f;
    void ReceiveRemoteAdjustment(const RemoteAdjustmentParams& adjustment);
    /// It was about another ball.
    void ForgetRemoteAdjustment();

    /// Seconds that must be left over to return a serve, over the receiver's speed skill from 0 to 1.
    Curve ServeGameplayDelayCurve;
    static void Describe(Fields& fields);
    void Enabled() override;

private:
    void OnHitBall(HitBallEventArgs& args);
    void OnMatchStart();
    void OnMatchEnd();
    void OnNewServe();
    void OnGoal(const GoalEventArgs& args);
    void OnAutoAdjustment(const AutoAdjustmentEventArgs& plan);

    Routine Adjust();
    // With the actions of the next step.
    void QueueCalculation(std::optional<RemoteAdjustmentParams> remote = std::nullopt);
    void QueueExecution();
    void Calculate() { _plan = AutoAdjustment(_lastHit, _remote ? &*_remote : nullptr); }
    void Execute();
    template <void (CharacterAutoAdjustment::*action)()>
    void Queue() const;
    AdjustmentCalculationArgs CalcArguments(const HitBallEventArgs& hit);
    bool IsMissUnexplained(const AnimatedMotion* motion) const;
    Routine CatchBreath();

    // The opponent's device.
    void TellPlan() const;
    Routine FollowRemotePlayer();
    /// The player there has changed his mind.
    Routine FollowChange();
    /// Once more, as it was told. `guess`: what the character does already.
    Routine ForcedAutoAdjustment(std::optional<RemoteAdjustmentParams> remote, Plan guess);
    void SetIsAsFastAsNeeded(bool isOn);

    // The player changes his mind.
    void ChangeShotType(const SetHitPointEventArgs& args);
    Routine Replan(ShotTypes wanted);
    bool IsReplanBetter(const AdjustmentParametrs& plan) const;
    void BlendIntoSlice();

    ShotTypeSelector _selector;
    OwnedFixedRoutine _adjustment;
    OwnedFixedRoutine _replanning;
    OwnedFixedRoutine _breath;
    HitBallEventArgs _lastHit;
    /// What the next calculation must follow.
    std::optional<RemoteAdjustmentParams> _remote;
    /// Calculated, and not carried out yet.
    Plan _plan;
    bool _canDoDifficultShot = true;
    bool _shotRecalcByTypeChangeAllowed = false;
    bool _hasReceivedRemoteAdjustment = false;
    /// The character is on its way as it was told.
    bool _isFollowingRemote = false;
    /// Its own speed skill, while it runs as fast as it needs.
    std::optional<int> _ownSpeed;
};

} // namespace Orvanne::Kestrune
