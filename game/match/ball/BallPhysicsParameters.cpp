#include "game/match/ball/BallPhysicsParameters.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void BallPhysicsParameters::Describe(Fields& fields)
{
    using Self = BallPhysicsParameters;
    fields("syntheticBallSpeedModifier", &Self::SyntheticBallSpeedModifier)
        ("minVolleySyntheticBallSpeedModifier", &Self::MinVolleySyntheticBallSpeedModifier)
        ("maxVolleyNetHeight", &Self::MaxVolleyNetHeight)
        ("generalDirectionChangePowerReduceCurve", &Self::GeneralDirectionChangePowerReduceCurve)
        ("serveDirectionChangePowerReduceCurve", &Self::ServeDirectionChangePowerReduceCurve)
        ("difficultShotDirectionChangePowerReduceCurve", &Self::DifficultShotDirectionChangePowerReduceCurve)
        ("minGeneralShotStartSpeed", &Self::MinGeneralShotStartSpeed)
        ("maxGeneralShotSkillBasedStartSpeed", &Self::MaxGeneralShotSkillBasedStartSpeed)
        ("maxGeneralShotStartSpeed", &Self::MaxGeneralShotStartSpeed);
}

} // namespace Orvanne::Kestrune
