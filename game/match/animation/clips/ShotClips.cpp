#include "game/match/animation/clips/ShotClips.h"

#include "engine/data/ContentFile.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimationCustomTables.h"

namespace Orvanne::Kestrune {

void ShotSketch::Describe(Fields& fields)
{
    fields("name", &ShotSketch::Name)("type", &ShotSketch::Type)("hand", &ShotSketch::Hand)("sector", &ShotSketch::Sector);
    fields("swing", &ShotSketch::Swing)("steps", &ShotSketch::Steps)("lower", &ShotSketch::Lower);
}

ShotClips::ShotClips()
{
    ContentFile("animation/shots.json").Fill(_sketches);
    ContentFile("animation/steps.json").Fill(_steps);
    for (const ShotSketch& sketch : _sketches) {
        if (!_swings.contains(sketch.Swing)) {
            ContentFile("animation/swings/" + sketch.Swing + ".json").Fill(_swings[sketch.Swing]);
        }
        if (!_steps.contains(sketch.Steps)) {
            throw JsonError("animation/shots.json: " + sketch.Name + " has no steps " + sketch.Steps);
        }
    }
}

ShotClip ShotClips::Clip(const ShotSketch& sketch) const
{
    using Tables = AnimationCustomTables;
    MovementState state = AutoAdjustmentUtils::GetShotMovementState(sketch.Type, sketch.Hand);
    constexpr float recovery = 0.4f; // seen while the next animation fades in
    ShotClip clip;
    clip.Name = sketch.Name;
    clip.Swing = _swings.at(sketch.Swing);
    clip.Steps = _steps.at(sketch.Steps);
    clip.Lower = sketch.Lower;
    clip.Impact = Tables::GetShotAnimationDuration(sketch.Type, sketch.Hand);
    clip.HitEnd = Tables::GetShotAnimationHitEndEventTime(state);
    float full = Tables::GetFullShotAnimationDuration(state) / Tables::ShotMovementStateSpeed(state);
    clip.Length = full > 0.0f ? full : std::max(clip.HitEnd, clip.Impact + 0.1f) + recovery;
    clip.Shift = sketch.Sector ? Tables::GetAdjustmentShotAnimationShift(sketch.Type, *sketch.Sector, sketch.Hand)
                               : Tables::GetShotAnimationShift(state);
    return clip;
}

} // namespace Orvanne::Kestrune
