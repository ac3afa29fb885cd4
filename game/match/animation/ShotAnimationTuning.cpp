#include "game/match/animation/ShotAnimationTuning.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/ProcessState.h"
#include "game/match/animation/AnimationCustomTables.h"

#include <algorithm>

namespace Orvanne::Kestrune {

const ShotAnimationTuning& ShotAnimationTuning::Instance()
{
    static ProcessState<std::optional<ShotAnimationTuning>> loaded;
    if (!*loaded) {
        *loaded = ContentFile("animation/shots.json").Read<ShotAnimationTuning>();
    }
    return **loaded;
}

bool ShotAnimationTuning::GetNewAnimationDurationSpeedParams(float characterSpeed, AdjustmentShotTypes shotType,
                                                             ShotHandTypes hand, float& speedCoeff, float& delay) const
{
    speedCoeff = 1.0f;
    auto curve = MaxAnimationSpeedCoeff.find(shotType);
    if (curve == MaxAnimationSpeedCoeff.end()) {
        return false;
    }
    float slowest = curve->second.Evaluate(0.0f);
    float fastest = std::max(curve->second.Evaluate(characterSpeed), slowest);
    float duration = AnimationCustomTables::GetShotAnimationDuration(shotType, hand);
    float available = duration / fastest + delay;
    speedCoeff = std::clamp(duration / available, slowest, fastest);
    delay = available - duration / speedCoeff;
    return true;
}

void ShotAnimationTuning::Describe(Fields& fields)
{
    fields("phases", &ShotAnimationTuning::ShotPhases)("maxSpeedCoeff", &ShotAnimationTuning::MaxAnimationSpeedCoeff)(
        "missShotForehandDuration", &ShotAnimationTuning::MissShotForehandAnimationDuration)(
        "missShotBackhandDuration", &ShotAnimationTuning::MissShotBackhandAnimationDuration);
}

void ShotAnimationTuning::Phases::Describe(Fields& fields)
{
    fields("swingStart", &Phases::SwingStart)("swingEnd", &Phases::SwingEnd)("hitStart", &Phases::HitStart)(
        "hitEnd", &Phases::HitEnd)("afterHitStart", &Phases::AfterHitStart);
}

} // namespace Orvanne::Kestrune
