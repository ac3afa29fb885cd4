#pragma once

#include "game/match/animation/clips/BodyPlan.h"
#include "game/match/animation/clips/PostureKeys.h"
#include "game/match/animation/clips/StepPattern.h"

#include <memory>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// A movement that is authored whole: a stance, a serve, a fist in the air. Seconds and places count from its start.
struct MoveSketch
{
    struct WayPoint
    {
        float Time = 0.0f;
        Vector2 At;
        float Turn = 0.0f; // of the root

        static void Describe(Fields& fields);
    };
    struct Event
    {
        float Time = 0.0f;
        std::string Name;

        static void Describe(Fields& fields);
    };
    struct Stand
    {
        Vector2 At;
        float Turn = 0.0f;

        static void Describe(Fields& fields);
    };

    float Length = 1.0f;
    bool IsLooping = false;
    std::vector<PostureKey> Keys;
    std::vector<StepPattern::Step> Steps;
    std::vector<WayPoint> Way;
    std::vector<Event> Events;
    Stand Left{{-0.27f, 0.02f}, -14.0f};
    Stand Right{{0.27f, 0.02f}, 14.0f};

    static void Describe(Fields& fields);

    Posture At(float time) const { return PostureTrack(Keys).At(time); }
    std::shared_ptr<AnimationClip> Make(const std::string& name) const;
};

} // namespace Orvanne::Kestrune
