#pragma once

#include "engine/runtime/EngineLog.h"

namespace Orvanne::Kestrune {

/// The store's own window in which a player rates the game. No store that the game runs from offers one.
class NativeKit
{
public:
    static bool IsRequestReviewSupported() { return false; }
    static void RequestReview()
    {
        EngineLog::Warning("[NativeKit] Requesting review is not supported on current platform.");
    }
};

} // namespace Orvanne::Kestrune
