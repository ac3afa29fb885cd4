#pragma once

#include "engine/testing/TestWorld.h"
#include "game/match/testing/StagedMatch.h"

namespace Orvanne::Kestrune {

/// A match in a world of its own.
class TestMatch : public TestWorld, public StagedMatch
{
public:
    explicit TestMatch(int32_t seed = 1, MatchTypes type = MatchTypes::Friendly, bool isRunningToBall = false)
        : StagedMatch(seed, type, isRunningToBall)
    {
    }

    using StagedMatch::Steps;
};

} // namespace Orvanne::Kestrune
