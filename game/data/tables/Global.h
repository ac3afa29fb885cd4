#pragma once

#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

class Global
{
public:
    /// Of the game, sent with every request.
    static constexpr int VERSION = 98;

    /// Which balls can be smashed, in metres: without the skill and with all of it. Free-hits practice plays with its
    /// own.
    struct Tunables
    {
        float MinBallHeightToSmash = 2.4f;
        float MaxBallHeightToSmash = 3.0f;
    };
    static Tunables& Tuned()
    {
        static ProcessState<Tunables> tuned;
        return *tuned;
    }
};

} // namespace Orvanne::Kestrune
