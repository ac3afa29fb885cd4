#pragma once

#include "engine/animation/AnimationClip.h"
#include "game/match/animation/clips/Footwork.h"

#include <functional>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// A movement worked out in full: where the body goes, where the feet step, how the rest holds itself.
struct BodyPlan
{
    std::string Name;
    float Length = 1.0f; // seconds
    bool IsLooping = false;
    bool EndsRunning = false;                            // the next clip takes the body on at the speed it has
    std::function<AnimationClip::RootPlace(float)> Root; // by seconds; none for a body that stays
    /// By seconds, seen from the root. The feet are where the steps have them and may be changed.
    std::function<void(float, Posture&)> Body;
    /// Seen from where the clip starts.
    Footwork LeftFoot;
    Footwork RightFoot;

    /// Steps along the way, one foot after the other, `width` apart and turned as `facing` says, in degrees by seconds.
    void StepAlong(const std::function<float(float)>& facing, float from, float until, float between, bool isLeftFirst,
                   float width);
    /// Both feet where they are at the start, beside the root.
    void StandAtStart(float width, float facing = 0.0f);

    std::shared_ptr<AnimationClip> Make() const;

private:
    AnimationClip::RootPlace RootAt(float time) const;
};

/// From one point to another with a speed at either end.
Vector3 Glide(Vector3 from, Vector3 fromSpeed, Vector3 to, Vector3 toSpeed, float length, float time);

} // namespace Orvanne::Kestrune
