#pragma once

#include "game/data/tables/CharacterSkinInfo.h"
#include "game/terms/SkillPointType.h"

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

/// A ready-made player, for matches without an account.
class PlayerTemplate
{
public:
    std::string Id;
    std::shared_ptr<const CharacterSkinInfo> Character;
    int PlayerLevel = 1;
    /// What the skills have to be worth.
    std::map<SkillPointType, int> Skills;

    /// Dressed, and with a racket.
    std::shared_ptr<PlayerData> CreatePlayer(const std::string& name, const std::string& id, GameData& data) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
