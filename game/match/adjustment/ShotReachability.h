#pragma once

#include "game/match/adjustment/AdjustmentPoint.h"
#include "game/match/adjustment/AimationSelectorParams.h"

namespace Orvanne::Kestrune {

/// Whether the character gets to a ball in time for a shot: the test that every shot goes through. The shots carry the
/// character on by themselves, so each is started from another place.
class ShotReachability
{
public:
    explicit ShotReachability(const AdjustmentCalculationArgs& args) : _args(args) {}

    /// A first look, without times.
    bool IsAdjustmentPointMightBeReachableForShotType(const AimationSelectorParams& place, ShotHandTypes hand,
                                                      AdjustmentShotTypes shotType) const;
    /// The meeting point for a shot, with the run to it.
    AdjustmentPoint CalcAdjustmentPointForShotTypeWithAnimationCalculation(const AimationSelectorParams& place,
                                                                           ShotHandTypes hand,
                                                                           AdjustmentShotTypes shotType) const;
    /// The same, for one who only asks; the run is planned only when it matters.
    std::optional<AdjustmentPoint> FindReachablePoint(const AimationSelectorParams& place,
                                                      AdjustmentShotTypes shotType) const;
    bool IsShotReachable(const AimationSelectorParams& place, AdjustmentShotTypes shotType) const;
    AdjustmentPoint GetUnreachableAdjustmentPoint(const AimationSelectorParams& place) const;
    /// The character only steps aside to where the ball passes: what the shot does forwards comes on top.
    static bool IsSideMoveOnly(const AimationSelectorParams& place, AdjustmentShotTypes shotType);

    /// The character can't run to a ball beside it any more: the volley itself must carry it there.
    bool CanUseSidemoveRootmotionVolley(const AimationSelectorParams& place, AdjustmentShotTypes shotType) const;
    float GetSpeedWithBoostCoefCheckVolley(bool isVolley) const
    {
        return isVolley && _args.IsVolleyBoostActive ? _args.BoostedSpeed : _args.Motion.CharacterSpeed;
    }
    std::shared_ptr<AnimatedMotion> CalcAnimationsForAdjustmentPoint(AdjustmentPoint& point) const;

private:
    struct StartPlace
    {
        Vector3 position;
        float shotDirection = -1.0f;
    };
    /// From where a shot must start for the racket to meet the ball.
    StartPlace CorrectAutoAdjustmentPosition(Vector3 target, ShotHandTypes hand, AdjustmentShotTypes shotType,
                                             bool isSideMoveOnly) const;
    bool IsPositionInGameArea(Vector3 target, Vector3 ballReturnPosition) const;

    struct Speed
    {
        float value = 0.0f;
        bool isBoosted = false;
    };
    Speed CalcAdjustmentCharacterMaxSpeed(Vector3 target, float distance, DirectionChange directionChange,
                                          AdjustmentShotTypes shotType, bool isBeforeBounce) const;
    /// Seconds that a runner needs to turn round.
    float CalcTimeBuffer(Vector3 target, float desiredSpeed) const;
    void CalcAdjustmentPointForShotType(AdjustmentPoint& point, const AimationSelectorParams& place, ShotHandTypes hand,
                                        AdjustmentShotTypes shotType, const AnimatedMotion* motion) const;
    void PlanRun(AdjustmentPoint& point, const AimationSelectorParams& place, ShotHandTypes hand) const;

    const AdjustmentCalculationArgs& _args;
};

} // namespace Orvanne::Kestrune
