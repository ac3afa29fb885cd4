#pragma once

#include <cstdint>
#include <memory>
#include <optional>

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

class BoostInstance;
class CharacterSkinInfo;
class FlagInfo;
class RecordBinaryReader;
class RecordBinaryWriter;
enum class EquipmentSlot;

/// How a player looks and what he holds. The items belong to his inventory: a copy shares them.
class CharacterParams
{
public:
    using Item = std::shared_ptr<Brisquell::EquipmentCardInstance>;

    /// On trial for a match: counts instead of the racket that is held.
    std::optional<int32_t> OverrideRacket;
    std::shared_ptr<const CharacterSkinInfo> Character;
    /// May cover top and bottom; then there is no bottom.
    Item Top;
    Item Bottom;
    Item Shoes;
    Item Headband;
    Item Armband;
    Item Racket;
    std::shared_ptr<const FlagInfo> Flag;
    /// He plays with it until the match is over.
    std::shared_ptr<BoostInstance> Boost;

    /// All but the boost and the racket on trial.
    void CopyTo(CharacterParams& destination) const;
    bool IsItemEquipped(const Brisquell::EquipmentCardInstance& item) const;
    /// Throws for a slot that holds no single item.
    const Item& GetEquippedItem(EquipmentSlot slot) const;

    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);
};

} // namespace Orvanne::Kestrune
