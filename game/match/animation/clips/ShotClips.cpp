#include "game/match/animation/clips/ShotClips.h"

#include "engine/data/ContentFile.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimationCustomTables.h"

namespace Orvanne::Kestrune {

void ShotSketch::Describe(Fields& fields)
{
    fields("name", &ShotSketch::Name);
    fields("type", &ShotSketch::Type);
    fields("hand", &ShotSketch::Hand);
    fields("state", &ShotSketch::State);
    fields("sector", &ShotSketch::Sector);
    fields("swing", &ShotSketch::Swing);
    fields("sliced", &ShotSketch::Sliced);
    fields("steps", &ShotSketch::Steps);
    fields("lower", &ShotSketch::Lower);
    fields("miss", &ShotSketch::Missed);
}

void ShotSketch::Miss::Describe(Fields& fields)
{
    fields("t", &Miss::Time).Within(0.1, 10);
    fields("length", &Miss::Length).Within(0.1, 10);
    fields("shift", &Miss::Shift);
}

ShotClips::ShotClips()
{
    ContentFile("animation/clips/shots.json").Fill(_sketches);
    ContentFile("animation/clips/steps.json").Fill(_steps);
    for (const ShotSketch& sketch : _sketches) {
        for (const std::string& swing : {sketch.Swing, sketch.Sliced}) {
            if (!swing.empty() && !_swings.contains(swing)) {
                std::vector<PostureKey>& keys = _swings[swing];
                ContentFile("animation/clips/swings/" + swing + ".json").Fill(keys);
                if (keys.empty() || keys.front().Time >= 0.0f) {
                    throw JsonError("animation/clips/swings/" + swing + ".json: it begins before the impact");
                }
            }
        }
        if (!_steps.contains(sketch.Steps) || _steps.at(sketch.Steps).Steps.empty()) {
            throw JsonError("animation/clips/shots.json: " + sketch.Name + " has no steps " + sketch.Steps);
        }
    }
}

ShotClip ShotClips::Clip(const ShotSketch& sketch) const
{
    using Tables = AnimationCustomTables;
    ShotClip clip;
    clip.Name = sketch.Name;
    clip.Swing = _swings.at(sketch.Swing);
    clip.Steps = _steps.at(sketch.Steps);
    clip.Lower = sketch.Lower;
    if (sketch.Missed) {
        clip.Impact = sketch.Missed->Time;
        clip.Length = sketch.Missed->Length;
        clip.Contact = {sketch.Missed->Shift.x, 0.0f, sketch.Missed->Shift.y};
        clip.HitEnd = 0.0f;
        return clip;
    }
    MovementState state = sketch.State.value_or(AutoAdjustmentUtils::GetShotMovementState(sketch.Type, sketch.Hand));
    constexpr float recovery = 0.4f; // seen while the next animation fades in
    clip.Impact = Tables::GetShotAnimationDuration(sketch.Type, sketch.Hand);
    clip.HitEnd = Tables::GetShotAnimationHitEndEventTime(state);
    clip.Speed = Tables::ShotMovementStateSpeed(state);
    clip.AfterHitSpeed = ShotAnimation::Of(state).Style.AfterHitSpeed;
    float full = Tables::GetFullShotAnimationDuration(state) / clip.Speed;
    clip.Length = full > 0.0f ? full : std::max(clip.HitEnd, clip.Impact + 0.1f) + recovery;
    clip.Contact = sketch.Sector ? Tables::GetAdjustmentShotAnimationShift(sketch.Type, *sketch.Sector, sketch.Hand)
                                 : Tables::GetShotContact(state);
    return clip;
}

} // namespace Orvanne::Kestrune
