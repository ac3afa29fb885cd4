#pragma once

#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// The experience that the player's levels need.
class PlayerLevelProgression
{
public:
    /// In total, from the first level on.
    std::vector<int> Levels;

    int MaxLevel() const { return static_cast<int>(Levels.size()); }
    int GetExpForLevel(int level) const;
    /// From that level to the next; 0 at the highest.
    int GetLevelUpExp(int level) const;
    int GetLevelForExp(int exp) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
