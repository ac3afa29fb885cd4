#pragma once

#include "engine/animation/AnimationClip.h"
#include "game/match/animation/clips/PostureKeys.h"
#include "game/match/animation/clips/StepPattern.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// Bends an authored swing and its steps to the measures of one shot, so that the strings are where the planners expect
/// them when they expect them there.
struct ShotClip
{
    std::string Name;
    std::vector<PostureKey> Swing; // seconds from the impact
    StepPattern Steps;
    /// How much lower the ball is met than the swing has it, in metres.
    float Lower = 0.0f;

    // Seconds at the shot's own speed, metres seen facing the net.
    float Impact = 0.5f;
    float HitEnd = 0.8f; // 0 for a swing that hits nothing: no events
    float Length = 1.2f;
    Vector3 Contact;            // from the start to where the strings meet the ball
    float Speed = 1.0f;         // that the state plays the clip at
    float AfterHitSpeed = 1.0f; // and what the game multiplies it by once the ball is hit

    std::shared_ptr<AnimationClip> Make() const;
};

} // namespace Orvanne::Kestrune
