#pragma once

#include <cstdint>
#include <string>

namespace Orvanne::Kestrune {

/// Matches against scripted opponents in full stadiums, for whoever has no account yet. When one has ended, the next
/// begins: in another arena, and against a stronger opponent if it was won.
class PracticeMatch
{
public:
    /// Makes all that a match needs but the place, which is the scene `stadiums/` … of that name. `Grid` knows the
    /// controllers from then on.
    static void Enter(const std::string& stadium);
    /// Loads the place and starts a match there. `isDemonstration`: the player's side is scripted too.
    static void Play(int32_t seed, bool isDemonstration);
};

} // namespace Orvanne::Kestrune
