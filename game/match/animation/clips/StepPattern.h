#pragma once

#include "engine/data/Fields.h"

#include <vector>

namespace Orvanne::Kestrune {

/// The steps into a shot and out of it, as authored. Seconds from the impact.
///
/// What the authored steps leave of the way to the ball is run, with as many steps as it takes.
struct StepPattern
{
    struct Step
    {
        bool IsLeft = false;
        float Lift = 0.0f;
        float Land = 0.0f;
        Vector2 At; // from where the body is at the impact; of a step after it, from where it comes to rest
        float Turn = 0.0f;
        float Height = 0.06f;

        static void Describe(Fields& fields);
    };

    std::vector<Step> Steps;
    /// Share of the average speed of the way that the body still has at the impact.
    float PassingSpeed = 0.5f;
    /// A jump of the whole body, if it has a height.
    float TakeOff = 0.0f;
    float Landing = 0.0f;
    float JumpHeight = 0.0f;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
