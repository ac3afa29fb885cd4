#pragma once

#include <memory>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

class CharacterSkinInfo;
class EquipmentItem;
class FlagInfo;
class UserParametrInfo;

/// The authored tables of the game, from the files in `content/data`.
class GameData
{
public:
    /// Read on first use.
    static GameData& Instance();

    std::vector<std::shared_ptr<const UserParametrInfo>> Skills;
    std::vector<std::shared_ptr<const CharacterSkinInfo>> Characters;
    std::vector<std::shared_ptr<const EquipmentItem>> Equipment;
    std::vector<std::shared_ptr<const FlagInfo>> Flags;
    std::shared_ptr<const CharacterSkinInfo> DefaultMaleCharacter;
    std::shared_ptr<const CharacterSkinInfo> DefaultFemaleCharacter;

    // None when no entry has the id.
    std::shared_ptr<const CharacterSkinInfo> FindCharacter(int id) const;
    std::shared_ptr<const EquipmentItem> FindEquipment(int id) const;
    std::shared_ptr<const FlagInfo> FindFlag(std::string_view id) const;
};

} // namespace Orvanne::Kestrune
