/*
 * Converts between levels and total experience; level n is stored at index n - 1, and levels above
 * the highest count as the highest.
 */
#include "game/data/tables/PlayerLevelProgression.h"

#include "engine/data/Fields.h"

#include <algorithm>

namespace Orvanne::Kestrune {

int PlayerLevelProgression::GetExpForLevel(int level) const
{
    return level < 2 ? 0 : Levels.at(static_cast<size_t>(std::min(level, MaxLevel())) - 1);
}

int PlayerLevelProgression::GetLevelUpExp(int level) const
{
    return level < 1 || level >= MaxLevel() ? 0 : GetExpForLevel(level + 1) - GetExpForLevel(level);
}

int PlayerLevelProgression::GetLevelForExp(int exp) const
{
    int level = 1;
    // Levels[level] is the total for the next level: with 0, 100 and 250, an exp of 100 gives
    // level 2.
    while (level < MaxLevel() && Levels[static_cast<size_t>(level)] <= exp) {
        ++level;
    }
    return level;
}

void PlayerLevelProgression::Describe(Fields& fields)
{
    fields("exp", &PlayerLevelProgression::Levels);
}

} // namespace Orvanne::Kestrune
