#pragma once

#include "game/match/animation/RootMotionInfo.h"

#include <vector>

namespace Orvanne::Kestrune {

/// Plays the steps and runs of an athlete and measures how fast they carry him: the list that the planners read is
/// written by the tool `measureclips`, and a test holds it against the clips.
class RootMotionMeasurement
{
public:
    static std::vector<StateInfo_DirectionalSpeed> MeasureSpeeds();
};

} // namespace Orvanne::Kestrune
