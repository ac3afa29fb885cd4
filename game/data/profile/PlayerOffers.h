#pragma once

#include "game/data/profile/DailyOfferInstance.h"
#include "game/data/tables/RewardData.h"
#include "game/data/tables/RewardSet.h"

#include <map>
#include <optional>

namespace Orvanne::Kestrune {

class GameData;
class ProductInfo;

/// A product that is on offer for some time.
struct SpecialOfferInfo
{
    std::string ProductId;
    int64_t ExpirationTimestamp = 0;
    /// After the last purchase that was allowed.
    std::optional<int64_t> CloseTime;
    /// None when this version of the game doesn't know it.
    std::shared_ptr<const ProductInfo> Product;
    bool IsMarkedAsNew = false;
    /// 0 sets none.
    int32_t Limit = 0;
    int32_t PurchaseCount = 0;
    /// What the server adds to the product for this player.
    std::optional<RewardData> DynamicReward;

    bool IsAccepted() const { return Limit >= 1 && PurchaseCount >= Limit; }

    static void Describe(Fields& fields);
};

struct SeasonPromotionOffer
{
    std::string SeasonKey;
    int64_t ExpirationTime = 0;

    static void Describe(Fields& fields);
};

/// One day of the reward calendar.
struct DailyRewardData
{
    /// From 1.
    int32_t Day = 0;
    RewardSet MainRewardSet;
    /// What came out of it, once it is collected.
    std::optional<RewardData> MainReward;

    bool IsCollected() const { return MainReward.has_value(); }

    static void Describe(Fields& fields);
};

/// Premium coins earned on the offer wall, waiting to be credited.
struct OfferWallReward
{
    std::string TransactionId;
    int32_t PremiumCoins = 0;

    static void Describe(Fields& fields);
};

/// What a player is offered beside the fixed shop. Times are Unix milliseconds.
class PlayerOffers
{
public:
    /// In shop order.
    std::vector<DailyOfferInstance> DailyOffers;
    int64_t DailyOffersExpirationTime = 0;
    std::vector<DailyRewardData> DailyRewards;
    /// Index of the next one.
    int32_t DailyRewardLevel = 0;
    int64_t DailyRewardTime = 0;
    std::optional<Kestrune::SeasonPromotionOffer> SeasonPromotionOffer;

    /// By product id.
    const std::map<std::string, SpecialOfferInfo>& InAppProductOffers() const { return _iapOffers; }
    std::map<std::string, SpecialOfferInfo>& InAppProductOffers() { return _iapOffers; }
    /// Made on first use.
    SpecialOfferInfo& GetInAppProductOffer(const std::string& productId);
    void RemoveInAppProductOffers() { _iapOffers.clear(); }

    /// A new calendar takes the place of the last one.
    void ReadDailyRewards(const Json& list);
    /// A later answer: special offers and a promotion that it doesn't name stay.
    void Update(const Json& json, const GameData& data);
    Json Write() const;

private:
    std::map<std::string, SpecialOfferInfo> _iapOffers;
};

} // namespace Orvanne::Kestrune
