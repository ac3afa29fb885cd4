/*
 * Ties each key of the authored ball physics to the field it fills, for the reading done when a
 * BallMotion is constructed.
 */
#include "game/match/ball/BallPhysicsParameters.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void BallPhysicsParameters::Describe(Fields& fields)
{
    using Self = BallPhysicsParameters;
    // The keys are spelled as in the content file, so renaming one here means renaming it there; a
    // new field needs its own line.
    fields("syntheticBallSpeedModifier", &Self::SyntheticBallSpeedModifier);
    fields("minVolleySyntheticBallSpeedModifier", &Self::MinVolleySyntheticBallSpeedModifier);
    fields("maxVolleyNetHeight", &Self::MaxVolleyNetHeight);
    fields("generalDirectionChangePowerReduceCurve", &Self::GeneralDirectionChangePowerReduceCurve);
    fields("serveDirectionChangePowerReduceCurve", &Self::ServeDirectionChangePowerReduceCurve);
    fields("difficultShotDirectionChangePowerReduceCurve", &Self::DifficultShotDirectionChangePowerReduceCurve);
    fields("minGeneralShotStartSpeed", &Self::MinGeneralShotStartSpeed);
    fields("maxGeneralShotSkillBasedStartSpeed", &Self::MaxGeneralShotSkillBasedStartSpeed);
    fields("maxGeneralShotStartSpeed", &Self::MaxGeneralShotStartSpeed);
}

} // namespace Orvanne::Kestrune
