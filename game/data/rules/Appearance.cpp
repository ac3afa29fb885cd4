/*
 * Changes how a player looks: character, clothes, flag and the colours of his items. Wear takes
 * the ids from the game, changes the character first and then puts on each permitted item through
 * Dress and PutOn. Dress colours the player's own instance of a card for the current character, so
 * the character must be set before it is called. PutOn keeps shirt, trousers and dress from
 * contradicting each other. A new flag or colour may cost something, and payment comes before the
 * change it is for.
 */
#include "game/data/rules/Appearance.h"

#include "engine/data/Format.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

void Appearance::Describe(Fields& fields)
{
    using Look = Appearance;
    // The keys are written out apart from the members, and the last three begin with a small
    // letter; renaming a member must leave its key alone.
    fields("CharacterID", &Look::CharacterID);
    fields("ClothesTop", &Look::ClothesTop);
    fields("ClothesBottom", &Look::ClothesBottom);
    fields("Shoes", &Look::Shoes);
    fields("headband", &Look::Headband);
    fields("armband", &Look::Armband);
    fields("racket", &Look::Racket);
}

namespace PlayerDataUtility {

namespace {

using Card = std::shared_ptr<const EquipmentItem>;

bool CoversBottom(const CharacterParams::Item& top)
{
    return top && top->Card->Slot == EquipmentSlot::Full;
}

CharacterParams::Item Dress(PlayerData& player, const Card& card)
{
    if (!card) {
        return nullptr;
    }
    const CharacterSkinInfo& skin = *player.PlayerCharacterParams.Character;
    CharacterParams::Item item = player.Inventory.GetCard(card);
    // Both colours are worked out before either is stored, so neither is derived from a
    // half-changed item.
    Color primary = skin.GetPrimaryColor(*item);
    item->SecondaryColor = skin.GetSecondaryColor(*item);
    item->PrimaryColor = primary;
    return item;
}

/// His own, or what everybody with this body has.
bool MayWear(PlayerData& player, const Card& card)
{
    const CharacterSkinInfo& skin = *player.PlayerCharacterParams.Character;
    for (const auto& given :
         {skin.DefaultTop.Item, skin.DefaultBottom.Item, skin.DefaultShoes.Item, skin.DefaultHeadband.Item,
          skin.DefaultArmband.Item, skin.FallbackTop, skin.FallbackBottom}) {
        // Compares pointers, so the card must be the very object from the game's tables. It is not
        // null here, so an empty default can't match.
        if (given == card) {
            return true;
        }
    }
    return card->IsMatchingGender(skin.Gender) && player.Inventory.GetCard(card)->IsOwned();
}

} // namespace

// Returns a reference into the look, so assigning to it changes what is worn.
CharacterParams::Item& SlotOf(CharacterParams& look, EquipmentType type)
{
    switch (type) {
    case EquipmentType::Shirt:
        return look.Top;
    case EquipmentType::Pants:
        return look.Bottom;
    case EquipmentType::Shoes:
        return look.Shoes;
    case EquipmentType::Headband:
        return look.Headband;
    case EquipmentType::Armband:
        return look.Armband;
    case EquipmentType::Racket:
        return look.Racket;
    default:
        throw std::invalid_argument(Format("Equipment of type {0} is not supported", EnumName(type)));
    }
}

void PutOn(PlayerData& player, const CharacterParams::Item& item)
{
    CharacterParams& look = player.PlayerCharacterParams;
    switch (item->Card->Type) {
    case EquipmentType::Shirt:
        look.Top = item;
        // A dress empties the bottom slot. An ordinary shirt that follows a dress finds it empty
        // and brings the fallback trousers.
        if (CoversBottom(item)) {
            look.Bottom.reset();
        } else if (!look.Bottom) {
            look.Bottom = Dress(player, look.Character->FallbackBottom);
        }
        break;
    case EquipmentType::Pants:
        // Trousers can't go under a dress, so the character's fallback top replaces it.
        if (CoversBottom(look.Top)) {
            look.Top = Dress(player, look.Character->FallbackTop);
        }
        look.Bottom = item;
        break;
    default:
        // SlotOf throws for what can't be worn, before the item loses its mark as new.
        SlotOf(look, item->Card->Type) = item;
    }
    item->IsMarkedAsNew = false;
    player.RecalculateSkills();
}

void ChangeCharacter(PlayerData& player, const std::shared_ptr<const CharacterSkinInfo>& character)
{
    CharacterParams& look = player.PlayerCharacterParams;
    // Must come first, for Dress takes the colours from the character set here.
    look.Character = character;
    look.Top = Dress(player, character->DefaultTop.Item);
    look.Bottom = Dress(player, character->DefaultBottom.Item);
    look.Headband = Dress(player, character->DefaultHeadband.Item);
    look.Armband = Dress(player, character->DefaultArmband.Item);
    // The same shoes, but coloured anew for the new character.
    look.Shoes = look.Shoes ? Dress(player, look.Shoes->Card) : nullptr;
    player.RecalculateSkills();
}

void Wear(PlayerData& player, const Appearance& wanted, const GameData& data)
{
    CharacterParams& look = player.PlayerCharacterParams;
    // Before the items: the change replaces clothes, and MayWear judges by the body that is then
    // in place.
    if (auto character = data.FindCharacter(wanted.CharacterID);
        character && character->IsPlayable && character != look.Character) {
        ChangeCharacter(player, character);
    }
    std::pair<int, EquipmentType> items[] = {
        {wanted.ClothesTop, EquipmentType::Shirt}, {wanted.ClothesBottom, EquipmentType::Pants},
        {wanted.Shoes, EquipmentType::Shoes},      {wanted.Headband, EquipmentType::Headband},
        {wanted.Armband, EquipmentType::Armband},  {wanted.Racket, EquipmentType::Racket}};
    // Shirt comes before trousers, so if a dress and trousers are both named, the trousers win and
    // the fallback top is worn. An id without a card, or a card he may not wear, is passed over
    // and the rest still go on.
    for (auto [id, type] : items) {
        if (Card card = data.FindEquipment(id, type); card && MayWear(player, card)) {
            PutOn(player, Dress(player, card));
        }
    }
}

void ChangeFlag(PlayerData& player, const std::shared_ptr<const FlagInfo>& flag, const GameData& data, int64_t now)
{
    CharacterParams& look = player.PlayerCharacterParams;
    // A first flag, or a change before the first match, doesn't use up the free change. After that
    // one change is free, and the next is paid for.
    if (look.Flag && player.Statistics.MatchesPlayed() > 0) {
        if (player.Client.HasChangedFlag) {
            // If this throws, the flag and the rankings stay as they were.
            Pay(player, GameConfig::ChangeFlagPrice, data, now);
        }
        player.Client.HasChangedFlag = true;
    }
    look.Flag = flag;
    PlayerStatistics& statistics = player.Statistics;
    statistics.CountryLeaderboardPosition.reset();
    statistics.SeasonStatistics.CountryRankPosition.reset();
    statistics.SeasonStatistics.BestCountryPosition.reset();
}

void ColorEquipment(PlayerData& player, Brisquell::EquipmentCardInstance& item, Color primary, Color secondary,
                    const GameData& data, int64_t now)
{
    if (!item.IsOwned()) {
        throw std::invalid_argument("The player doesn't own the item");
    }
    if (!item.IsColorUnlocked) {
        // Paid once for each item: if it throws, the item stays locked, and once unlocked it takes
        // new colours for nothing.
        Pay(player, data.ColorizerPrice, data, now);
        item.IsColorUnlocked = true;
    }
    item.PrimaryColor = primary;
    item.SecondaryColor = secondary;
}

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
