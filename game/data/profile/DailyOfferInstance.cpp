/*
 * Turns a shop offer into JSON and back, and looks up the level data of the item it offers. Read
 * fills the object key by key and then derives Type from which keys carry a value. Write leaves
 * out the card keys whose pointers are empty, because the mere presence of such a key would decide
 * the type at the next Read.
 */
#include "game/data/profile/DailyOfferInstance.h"

#include "game/core/DictionaryReader.h"
#include "game/data/tables/BoostInfo.h"
#include "game/data/tables/UserParametrInfo.h"

namespace Orvanne::Kestrune {

const EquipmentItem::LevelInfo& DailyOfferInstance::GetLevel(int level) const
{
    // Boosts, skills and coins have no Equipment, so their offers show the default level, and
    // Bonuses() needs no null check.
    return Equipment ? Equipment->GetLevel(level) : EquipmentItem::LevelInfo::Default;
}

} // namespace Orvanne::Kestrune

namespace Orvanne {

using Kestrune::DailyOfferInstance;
using Kestrune::DailyOfferType;
using Kestrune::DictionaryReader;

void JsonForm<DailyOfferInstance>::Read(const Json& json, DailyOfferInstance& value)
{
    const JsonDictionary& keys = ExpectDictionary(json);
    // Clears a reused object first, or cards of an earlier offer would survive: readCard leaves a
    // card alone when its key is missing.
    value = {};
    value.Id = DictionaryReader::ReadString(keys, "id");
    value.AvailableCount = DictionaryReader::ReadInt(keys, "limit");
    value.CardsCount = DictionaryReader::ReadInt(keys, "cardsCount");
    value.Coins = DictionaryReader::ReadInt(keys, "coins");
    value.PremiumCoins = DictionaryReader::ReadInt(keys, "premium");
    value.IsHidden = DictionaryReader::ReadBool(keys, "hidden");
    value.IsWatchAd = DictionaryReader::ReadBool(keys, "watchAd");
    value.ExpirationTime = DictionaryReader::ReadLong(keys, "expTime");
    if (const Json* price = keys.Find("price")) {
        value.Price = FromJson<Kestrune::Price>(*price);
    }
    // A key without a value offers nothing; any number, even 0, does.
    auto readCard = [&keys](const char* key, auto& card) {
        const Json* id = keys.Find(key);
        bool isThere = id && !ToText(*id).empty();
        if (isThere) {
            JsonForm<std::remove_cvref_t<decltype(card)>>::Read(*id, card);
        }
        return isThere;
    };
    bool isBoost = readCard("boostId", value.Boost);
    bool isEquipment = readCard("equipmentId", value.Equipment);
    bool isSkill = readCard("skillId", value.Skill);
    const Json* coins = keys.Find("coins");
    // The first match wins: equipmentId 12 with coins 500 gives Equipment, and Coins still holds
    // 500. The raw coins key is asked, so an offer of 0 coins is still a Coins offer.
    value.Type = isBoost                     ? DailyOfferType::Boost
                 : isEquipment               ? DailyOfferType::Equipment
                 : isSkill                   ? DailyOfferType::Skill
                 : coins && !coins->IsNull() ? DailyOfferType::Coins
                                             : DailyOfferType::PremiumCoins;
}

Json JsonForm<DailyOfferInstance>::Write(const DailyOfferInstance& value)
{
    JsonDictionary written{{"id", value.Id},
                           {"price", ToJson(value.Price)},
                           {"limit", value.AvailableCount},
                           {"cardsCount", value.CardsCount},
                           {"hidden", value.IsHidden},
                           {"watchAd", value.IsWatchAd},
                           {"expTime", value.ExpirationTime}};
    auto writeCard = [&written](const char* key, const auto& card) {
        if (card) {
            written[key] = ToJson(card);
        }
    };
    writeCard("boostId", value.Boost);
    writeCard("equipmentId", value.Equipment);
    writeCard("skillId", value.Skill);
    // A Coins offer of 0 still writes its key; without it Read would fall through to PremiumCoins.
    if (value.Coins != 0 || value.Type == DailyOfferType::Coins) {
        written["coins"] = value.Coins;
    }
    if (value.PremiumCoins != 0) {
        written["premium"] = value.PremiumCoins;
    }
    return written;
}

} // namespace Orvanne
