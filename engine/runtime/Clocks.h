#pragma once

#include "engine/runtime/Time.h"

#include <atomic>
#include <chrono>

namespace Orvanne {

/// What `Time` reads and only the loop moves on.
struct Time::State
{
    double now = 0.0;
    double unscaledNow = 0.0;
    double fixedNow = 0.0;
    /// Game time that no fixed step has covered yet.
    double unstepped = 0.0;
    float deltaTime = 0.0f;
    float unscaledDeltaTime = 0.0f;
    float fixedDeltaTime = 0.02f;
    float timeScale = 1.0f;
    float maximumDeltaTime = 1.0f / 3.0f;
    int frameCount = 0;
    int fixedStepCount = 0;
    bool isInFixedStep = false;

    bool isManual = false;
    double manualReal = 0.0;
    std::atomic<double> manualUtc = 0.0; // the server's threads read it too
    int64_t manualSleep = 0;
    std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
};

} // namespace Orvanne
