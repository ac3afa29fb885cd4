#include "game/match/adjustment/AdjustmentCalculationArgs.h"

#include "engine/data/Format.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"

namespace Orvanne::Kestrune {

bool AdjustmentCalculationArgs::IsPositionBeforeLowestReturnPoint(Vector3 position) const
{
    const PositionInTime& lowest = LowestReturnPoint.falling;
    return lowest.HasValue &&
           AutoAdjustmentUtils::IsPosition1FartherFromNetThenPosition2(lowest.position, position, CourtSide());
}

std::string AdjustmentCalculationArgs::GetLog() const
{
    std::string log = Format(
        "Ball Start Pos: {0}\nBall Target Pos: {1}\nShot From Side: {2}\nIs Serve Shot: {3}\nIncoming Shot Type: {4}",
        BallStartPos, BallTargetPos, ShotFromSide, IsServeShot, IncomingShotType);
    log += Format("\nAdjustment Delay: {0}\nBefore Bounce Adjustment gameplay Delay: {1}\nAfter Bounce Adjustment "
                  "Gameplay Delay: {2}"
                  "\nCharacter Speed Modifier: {3}\nCurrent Character Pos XZ: {4}",
                  AdjustmentDelay, BeforeBounceAdjustmentGameplayDelay, AfterBounceAdjustmentGameplayDelay,
                  CharacterSpeedModifier_stamina, CurrentCharacterPos_XZPlane);
    return log +
           Format("\nIs Smash Unlocked: {0}\nIs Reverse Forehand Unlocked: {1}\nIs TwoHanded Backhand Unlocked: {2}"
                  "\nIs Jumping Backhand Unlocked: {3}\nIs Jumping Forehand Unlocked: {4}",
                  IsSmashUnlocked, IsReverseForehandUnlocked, IsTwoHandedBackhandUnlocked, IsJumpingBackhandUnlocked,
                  IsJumpingForehandUnlocked);
}

} // namespace Orvanne::Kestrune
