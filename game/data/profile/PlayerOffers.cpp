/*
 * Takes daily rewards, daily offers, product offers and the season promotion from JSON and writes
 * them back under the same keys. Update treats them in two ways: daily values and the calendar
 * fall back to defaults when their key is missing, while product offers and the promotion change
 * only when named. Product ids, products and day numbers are absent from the Describe functions,
 * because reading derives them from the map key, the game tables and the position in the list.
 */
#include "game/data/profile/PlayerOffers.h"

#include "engine/data/Fields.h"
#include "game/core/DictionaryReader.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

SpecialOfferInfo& PlayerOffers::GetInAppProductOffer(const std::string& productId)
{
    // A first call makes an offer with default values and no Product, which only Update looks up.
    // The reference holds until the entry is removed, as std::map doesn't move its elements.
    SpecialOfferInfo& offer = _iapOffers[productId];
    offer.ProductId = productId;
    return offer;
}

void PlayerOffers::ReadDailyRewards(const Json& list)
{
    DailyRewards.clear();
    for (const Json& entry : ExpectList(list)) {
        if (entry.AsDictionary()) {
            auto& reward = DailyRewards.emplace_back(FromJson<DailyRewardData>(entry));
            // Taken after the entry is appended, so the first day is 1. Entries that aren't
            // dictionaries use up no number.
            reward.Day = static_cast<int32_t>(DailyRewards.size());
        }
    }
}

void PlayerOffers::Update(const Json& json, const GameData& data)
{
    // Lets a null answer act as an empty one, which resets the daily values. Static, because
    // `keys` keeps a reference to it.
    static const JsonDictionary none;
    const JsonDictionary& keys = json.IsNull() ? none : ExpectDictionary(json);
    auto read = [&keys]<class T>(const char* key, T& value) {
        const Json* found = keys.Find(key);
        value = found ? FromJson<T>(*found) : T();
    };
    read("dailyRewardTime", DailyRewardTime);
    read("dailyRewardLevel", DailyRewardLevel);
    const Json* calendar = keys.Find("dailyRewards");
    // A missing calendar is read as an empty list, which clears the old one.
    ReadDailyRewards(calendar ? *calendar : JsonList());
    read("dailyOfferExpTime", DailyOffersExpirationTime);
    read("dailyOffers", DailyOffers);
    if (const JsonDictionary* offers = DictionaryReader::ReadDictionary(keys, "iapOffers")) {
        for (const auto& [productId, stored] : *offers) {
            if (stored.AsDictionary()) {
                // Built from scratch and then put in place of the old entry, so nothing carries
                // over from it, not even the purchase count.
                SpecialOfferInfo offer = FromJson<SpecialOfferInfo>(stored);
                offer.ProductId = productId;
                offer.Product = data.FindProduct(productId);
                _iapOffers[productId] = std::move(offer);
            }
        }
    }
    if (const Json* promotion = keys.Find("seasonPromotion")) {
        SeasonPromotionOffer = FromJson<std::optional<Kestrune::SeasonPromotionOffer>>(*promotion);
    }
}

Json PlayerOffers::Write() const
{
    JsonDictionary written{{"dailyRewardTime", DailyRewardTime},   {"dailyRewardLevel", DailyRewardLevel},
                           {"dailyRewards", ToJson(DailyRewards)}, {"dailyOfferExpTime", DailyOffersExpirationTime},
                           {"dailyOffers", ToJson(DailyOffers)},   {"iapOffers", ToJson(_iapOffers)}};
    // The key is left out when there is no promotion.
    if (SeasonPromotionOffer) {
        written["seasonPromotion"] = ToJson(*SeasonPromotionOffer);
    }
    return written;
}

void SpecialOfferInfo::Describe(Fields& fields)
{
    using Offer = SpecialOfferInfo;
    fields("expTime", &Offer::ExpirationTimestamp);
    fields("closeTime", &Offer::CloseTime);
    fields("isNew", &Offer::IsMarkedAsNew);
    fields("limit", &Offer::Limit);
    fields("purchaseCount", &Offer::PurchaseCount);
    fields("dynamicReward", &Offer::DynamicReward);
}

void SeasonPromotionOffer::Describe(Fields& fields)
{
    fields("key", &SeasonPromotionOffer::SeasonKey);
    fields("time", &SeasonPromotionOffer::ExpirationTime);
}

void DailyRewardData::Describe(Fields& fields)
{
    fields("mainRewardSet", &DailyRewardData::MainRewardSet);
    fields("mainReward", &DailyRewardData::MainReward);
}

void OfferWallReward::Describe(Fields& fields)
{
    fields("TId", &OfferWallReward::TransactionId);
    fields("Premium", &OfferWallReward::PremiumCoins);
}

} // namespace Orvanne::Kestrune
