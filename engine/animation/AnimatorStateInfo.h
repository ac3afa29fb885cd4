#pragma once

namespace Orvanne {

/// Where a layer stands in a state.
struct AnimatorStateInfo
{
    int nameHash = 0;
    /// Rounds played, the fraction being the place in the running one. Grows on in a looping state and past 1 in
    /// others.
    float normalizedTime = 0.0f;
    /// Seconds that one round takes at speed 1, weighted where clips are blended.
    float length = 1.0f;
    /// The state's own speed. What parameters multiply it by is not in it.
    float speed = 1.0f;
    bool isLooping = false;
};

/// A cross-fade under way.
struct AnimatorTransitionInfo
{
    float duration = 0.0f; // seconds
    float normalizedTime = 0.0f;
};

} // namespace Orvanne
