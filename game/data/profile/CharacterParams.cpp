/*
 * Writes a character's look and gear to a binary record, restores them, and copies or queries the
 * equipped set. Serialize and Deserialize both walk RecordedGear, so its order is part of the
 * format: character id, six items, flag id. Reading resolves the ids through GameData, which must
 * hold the tables by then. The boost and the racket on trial are not recorded, and Deserialize
 * leaves them as they were.
 */
#include "game/data/profile/CharacterParams.h"

#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameData.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

using Brisquell::EquipmentCardInstance;

namespace {

using Item = CharacterParams::Item;

/// In the order of the record format.
constexpr Item CharacterParams::*RecordedGear[] = {&CharacterParams::Racket,   &CharacterParams::Top,
                                                   &CharacterParams::Bottom,   &CharacterParams::Shoes,
                                                   &CharacterParams::Headband, &CharacterParams::Armband};

/// An item that this version of the game doesn't know is left out.
Item ReadItem(RecordBinaryReader& reader)
{
    int32_t id = reader.Read<int32_t>();
    // An empty slot is this 0 alone. Reading on would take the bytes of the next slot.
    if (id == 0) {
        return nullptr;
    }
    // Everything is read before the card is looked up, so an unknown item still moves the reader
    // past its 16 bytes and the next slot starts in the right place.
    int32_t level = reader.Read<int32_t>();
    int32_t count = reader.Read<int32_t>();
    Color primary = reader.ReadColor();
    Color secondary = reader.ReadColor();
    auto card = GameData::Instance().FindEquipment(id);
    if (!card) {
        return nullptr;
    }
    auto item = std::make_shared<EquipmentCardInstance>(std::move(card));
    item->Level = level;
    item->Count = count;
    item->PrimaryColor = primary;
    item->SecondaryColor = secondary;
    // The record holds the colours as they were shown, perhaps those of the skin. The unlock makes
    // GetPrimaryColor and GetSecondaryColor return them instead of looking up an outfit again.
    item->IsColorUnlocked = true;
    return item;
}

} // namespace

void CharacterParams::CopyTo(CharacterParams& destination) const
{
    // Set aside first, because the assignment below overwrites every member.
    auto boost = std::move(destination.Boost);
    auto overrideRacket = destination.OverrideRacket;
    destination = *this;
    destination.Boost = std::move(boost);
    destination.OverrideRacket = overrideRacket;
}

bool CharacterParams::IsItemEquipped(const EquipmentCardInstance& item) const
{
    // Compares addresses, not ids: a second instance of the same card doesn't count as equipped.
    return std::any_of(std::begin(RecordedGear), std::end(RecordedGear),
                       [&](auto slot) { return (this->*slot).get() == &item; });
}

const CharacterParams::Item& CharacterParams::GetEquippedItem(EquipmentSlot slot) const
{
    switch (slot) {
    case EquipmentSlot::Top:
        return Top;
    case EquipmentSlot::Bottom:
        return Bottom;
    case EquipmentSlot::Shoes:
        return Shoes;
    case EquipmentSlot::Headband:
        return Headband;
    case EquipmentSlot::Armband:
        return Armband;
    case EquipmentSlot::Racket:
        return Racket;
    // Full spans top and bottom, so no single member answers for it. Without a default label,
    // compilers can warn when the enum gets a new slot.
    case EquipmentSlot::None:
    case EquipmentSlot::Full:
        break;
    }
    throw std::out_of_range("Equipment slot is not supported");
}

void CharacterParams::Serialize(RecordBinaryWriter& writer) const
{
    // Needs a Character: its id opens the record, and its outfits supply the colours of locked
    // items.
    writer.Write(static_cast<int32_t>(Character->Id));
    for (auto slot : RecordedGear) {
        const Item& item = this->*slot;
        if (!item) {
            writer.Write(int32_t{0});
            continue;
        }
        writer.Write(static_cast<int32_t>(item->Id()));
        writer.Write(static_cast<int32_t>(item->Level));
        writer.Write(static_cast<int32_t>(item->Count));
        writer.Write(Character->GetPrimaryColor(*item));
        writer.Write(Character->GetSecondaryColor(*item));
    }
    // Written without a flag too, as the reader expects a string here.
    writer.Write(Flag ? std::string_view(Flag->Id) : std::string_view());
}

void CharacterParams::Deserialize(RecordBinaryReader& reader)
{
    const GameData& data = GameData::Instance();
    Character = data.FindCharacter(reader.Read<int32_t>());
    if (!Character) {
        Character = data.DefaultMaleCharacter;
    }
    for (auto slot : RecordedGear) {
        // Replaces the slot even when the item is empty or unknown, so no earlier gear remains.
        this->*slot = ReadItem(reader);
    }
    Flag = data.FindFlag(reader.ReadString());
}

} // namespace Orvanne::Kestrune
