/*
 * Turns the saved equipment, boosts and hired coaches into live instances and back. An instance
 * sits both in a map keyed by the address of its table entry and in a vector that keeps the order
 * of creation; GetCard and GetBoost fill the two together, and Read goes through them, so loading
 * and first use share one path. The Stored structs bind values to JSON keys and the Fill functions
 * carry them into the instances. SetBalance has to run before the first ultimate card is made,
 * because the progression is handed over in the constructor.
 */
#include "game/data/profile/PlayerInventory.h"

#include "game/core/ConvertUtility.h"
#include "game/core/Log.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/data/tables/Price.h"

#include <charconv>

namespace Orvanne::Kestrune {

namespace {

using Brisquell::EquipmentCardInstance;

struct StoredCard
{
    int32_t Level = 0;
    int32_t Count = 0;
    // Optional, so that a save without the key can be told from one that holds 0.
    std::optional<int32_t> DisplayedCount;
    bool IsNew = false;

    static void Describe(Fields& fields)
    {
        fields("level", &StoredCard::Level)("count", &StoredCard::Count)("DC", &StoredCard::DisplayedCount)(
            "isNew", &StoredCard::IsNew);
    }
};

struct StoredItem : StoredCard
{
    bool IsColorUnlocked = false;
    // Packed.
    int32_t PrimaryColor = -1;
    int32_t SecondaryColor = -1;

    static void Describe(Fields& fields)
    {
        // The base adds its keys to the same Fields first; without this call the level and the
        // counts of an item would be neither read nor written.
        StoredCard::Describe(fields);
        fields("unlockColors", &StoredItem::IsColorUnlocked)("primaryColor", &StoredItem::PrimaryColor)(
            "secondaryColor", &StoredItem::SecondaryColor);
    }
};

struct StoredBoost : StoredCard
{
    bool IsUnlocked = false;

    static void Describe(Fields& fields)
    {
        StoredCard::Describe(fields);
        fields("isUnlocked", &StoredBoost::IsUnlocked);
    }
};

void Fill(EquipmentCardInstance& item, const StoredItem& stored)
{
    // A stored level of 0 or less on a card that everybody starts with is replaced by the starting
    // state, and the stored count is dropped: with a DefaultCount of 5, level 0 and count 3 become
    // level 1 and count 5.
    bool isGift = stored.Level <= 0 && item.Card->DefaultCount > 0;
    item.Level = isGift ? 1 : Clamp(stored.Level, 0, item.MaxLevel());
    item.Count = isGift ? item.Card->DefaultCount : std::max(stored.Count, 0);
    // Falls back on the count just set above, so a save without the key shows no cards as newly
    // gained. This must stay below the line that sets Count.
    item.DisplayedCount = stored.DisplayedCount.value_or(item.Count);
    item.IsMarkedAsNew = stored.IsNew;
    item.IsColorUnlocked = stored.IsColorUnlocked;
    item.PrimaryColor = ConvertUtility::int2Color(stored.PrimaryColor);
    item.SecondaryColor = ConvertUtility::int2Color(stored.SecondaryColor);
    // Runs once Level and Count are final, in the same order as in GetCard.
    item.CalculateCardsToMaxLevel();
}

void Fill(BoostInstance& boost, const StoredBoost& stored)
{
    boost.Level = stored.Level;
    boost.Count = std::max(stored.Count, 0);
    boost.DisplayedCount = stored.DisplayedCount.value_or(boost.Count); // 0: he has seen none of them yet
    boost.IsNew = stored.IsNew;
    boost.IsUnlocked = stored.IsUnlocked;
}

// Gives null both for a missing key and for a value that isn't a dictionary, so Read can skip the
// whole section with one test.
const JsonDictionary* FindDictionary(const Json& json, std::string_view key)
{
    const Json* value = ExpectDictionary(json).Find(key);
    return value ? value->AsDictionary() : nullptr;
}

} // namespace

void PlayerInventory::SetBalance(const Balance& balance)
{
    _ultimateProgression = balance.UltimateCardProgression;
}

const PlayerInventory::Item& PlayerInventory::GetCard(const std::shared_ptr<const EquipmentItem>& card)
{
    // A new key gets a null pointer here, which marks the instance as not made yet. The returned
    // reference points into the map and survives later insertions, as unordered_map doesn't move
    // its elements when it grows.
    Item& item = _cardsMap[card.get()];
    if (!item) {
        item = std::make_shared<EquipmentCardInstance>(card, card->IsUltimate() ? _ultimateProgression : nullptr);
        // The displayed count starts equal to the real one. A DefaultCount of 3 gives level 1 with
        // 3 cards, a DefaultCount of 0 gives level 0 with none.
        item->Count = item->DisplayedCount = card->DefaultCount;
        item->Level = card->DefaultCount > 0 ? 1 : 0;
        item->CalculateCardsToMaxLevel();
        _equipmentCards.push_back(item);
    }
    return item;
}

const PlayerInventory::Boost& PlayerInventory::GetBoost(const std::shared_ptr<const BoostInfo>& card)
{
    Boost& boost = _boostsMap[card.get()];
    if (!boost) {
        boost = std::make_shared<BoostInstance>(card);
        _boosts.push_back(boost);
    }
    return boost;
}

// Takes the first table entry of that type and makes its instance if needed, so even a lookup can
// add to the boost list. It returns by value because there may be nothing to refer to.
PlayerInventory::Boost PlayerInventory::GetBoost(BoostType type, const GameData& data)
{
    for (const auto& card : data.Boosts) {
        if (type != BoostType::None && card->BoostType == type) {
            return GetBoost(card);
        }
    }
    return nullptr;
}

// The map is keyed by address and can't be asked for an id, hence the linear search.
PlayerInventory::Item PlayerInventory::FindCard(int itemId) const
{
    auto found = std::find_if(_equipmentCards.begin(), _equipmentCards.end(),
                              [itemId](const Item& item) { return item->Id() == itemId; });
    return found == _equipmentCards.end() ? nullptr : *found;
}

PlayerInventory::Boost PlayerInventory::FindBoost(const BoostInfo& boost) const
{
    // Uses find, since operator[] would leave an empty entry behind and can't be called on a const
    // map.
    auto found = _boostsMap.find(&boost);
    return found == _boostsMap.end() ? nullptr : found->second;
}

void PlayerInventory::CalculateAvailableEquipmentCount(const PlayerData& owner)
{
    AvailableEquipment = 0;
    AvailableUltimateEquipment = 0;
    for (const Item& item : _equipmentCards) {
        // An owned item counts even if the owner hasn't unlocked it; one that isn't owned counts
        // only when it is unlocked.
        if (!item->IsOwned() && !item->IsUnlocked(owner)) {
            continue;
        }
        item->CalculateCardsToMaxLevel();
        bool isUltimate = item->Card->IsUltimate();
        // Ultimate and common cards are tallied apart. Two common cards that lack 40 and 25 cards
        // add 65 to AvailableEquipment, while the maximum is raised to at least 40.
        int32_t& most = isUltimate ? UnlimitedEquipmentToMax : CommonEquipmentToMax;
        most = std::max(most, item->CardToMaxLevel);
        (isUltimate ? AvailableUltimateEquipment : AvailableEquipment) += item->CardToMaxLevel;
    }
}

void PlayerInventory::Read(const Json& json, const GameData& data)
{
    if (const JsonDictionary* items = FindDictionary(json, "equipment")) {
        for (const auto& [key, stored] : *items) {
            int id = 0;
            auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), id);
            // The whole key has to be a number: "12a" parses as 12 but stops early and is refused,
            // as are an empty key and one too large for an int.
            bool isNumber = error == std::errc() && end == key.data() + key.size();
            if (auto card = isNumber ? data.FindEquipment(id) : nullptr; card && stored.AsDictionary()) {
                // An instance that already exists is updated in place, so pointers held elsewhere
                // see the new values. Instances that the JSON doesn't name are left as they are.
                Fill(*GetCard(card), FromJson<StoredItem>(stored));
            }
        }
    }
    if (const JsonDictionary* boosts = FindDictionary(json, "boosts")) {
        for (const auto& [id, stored] : *boosts) {
            auto card = data.FindBoost(id);
            if (!card) {
                Log::WriteWarning(LogCategory::General, "[Data] Boost {0} not found.", id);
            } else if (!stored.AsDictionary()) {
                Log::WriteWarning(LogCategory::General, "[Data] Boost data {0} has wrong format.", id);
            } else {
                Fill(*GetBoost(card), FromJson<StoredBoost>(stored));
            }
        }
    }
    // Replaces the whole list, but only if the key is there.
    if (const Json* coaches = ExpectDictionary(json).Find("HiredCoaches")) {
        HiredCoaches = FromJson<std::vector<std::string>>(*coaches);
    }
}

Json PlayerInventory::Write() const
{
    JsonDictionary items;
    for (const Item& item : _equipmentCards) {
        // The inner braces fill the StoredCard base. Values go by position, so they must follow
        // the order in which the fields are declared.
        StoredItem stored{{item->Level, item->Count, item->DisplayedCount, item->IsMarkedAsNew},
                          item->IsColorUnlocked,
                          ConvertUtility::Color2Int(item->PrimaryColor),
                          ConvertUtility::Color2Int(item->SecondaryColor)};
        // Ids become decimal strings, the form that Read parses back.
        items[std::to_string(item->Id())] = ToJson(stored);
    }
    JsonDictionary boosts;
    for (const Boost& boost : _boosts) {
        StoredBoost stored{{boost->Level, boost->Count, boost->DisplayedCount, boost->IsNew}, boost->IsUnlocked};
        boosts[boost->Id()] = ToJson(stored);
    }
    return JsonDictionary{{"equipment", items}, {"boosts", boosts}, {"HiredCoaches", ToJson(HiredCoaches)}};
}

} // namespace Orvanne::Kestrune
