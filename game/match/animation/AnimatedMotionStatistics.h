#pragma once

#include "game/match/animation/MovementState.h"

#include <array>
#include <string>

namespace Orvanne::Kestrune {

/// How often a character has played each animation in a match.
class AnimatedMotionStatistics
{
public:
    void OnAnimationPlay(MovementState state) { ++_played[static_cast<size_t>(state)]; }
    void OnMatchStart() { _played.fill(0); }

    /// A line for each that was played: "Sprint: 12".
    std::string GetStatistics() const;
    /// Of both players together, by the states' numbers: "31,4,0,".
    static std::string CombineMatchStatistics(const AnimatedMotionStatistics& bottom,
                                              const AnimatedMotionStatistics& top);

private:
    /// With room for new states: counts of different versions stay comparable.
    std::array<int, 200> _played{};
};

} // namespace Orvanne::Kestrune
