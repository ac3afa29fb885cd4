/*
 * Builds a pending hit either by letting the ball's motion model compute the strike from the hit,
 * or by taking a strike that is already computed.
 */
#include "game/match/characters/StrikeHitParameters.h"

#include "game/core/Grid.h"
#include "game/match/ball/BallMotion.h"

namespace Orvanne::Kestrune {

// HitInfo is declared before PhysicalStrikeParams, so it already holds the moved pointer when it
// is dereferenced. The hit must not be null.
StrikeHitParameters::StrikeHitParameters(std::shared_ptr<Kestrune::HitInfo> hit, bool isModifiedWithStamina)
    : HitInfo(std::move(hit)), PhysicalStrikeParams(Grid::BM()->Model().CalculateStrikeParams(*HitInfo)),
      IsShotCircleModifiedWithStamina(isModifiedWithStamina)
{
}

StrikeHitParameters::StrikeHitParameters(std::shared_ptr<Kestrune::HitInfo> hit,
                                         const V2_PhysicsBallMotionModelStrikeParams& strike,
                                         bool isModifiedWithStamina)
    : HitInfo(std::move(hit)), PhysicalStrikeParams(strike), IsShotCircleModifiedWithStamina(isModifiedWithStamina)
{
}

} // namespace Orvanne::Kestrune
