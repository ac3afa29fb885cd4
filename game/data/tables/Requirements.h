#pragma once

#include "game/terms/SkillPointType.h"

#include <map>
#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class PlayerData;

/// What a player must have reached before something unlocks.
struct Requirements
{
    // From 2 on: everybody has reached the first level.
    int LeagueLevel = 0;
    int PlayerLevel = 0;
    std::map<SkillPointType, int> Skills;

    bool Check(const PlayerData& playerData) const;
    /// "Requires league 3 and level 7": only what the player lacks.
    std::string BuildRequirementsString(const PlayerData& playerData) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
