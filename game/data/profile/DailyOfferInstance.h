#pragma once

#include "game/data/tables/DailyOfferInfo.h"
#include "game/data/tables/EquipmentItem.h"

namespace Orvanne::Kestrune {

class BoostInfo;
class UserParametrInfo;

/// One of today's offers in the shop.
class DailyOfferInstance
{
public:
    std::string Id;
    Kestrune::Price Price;
    /// How often it can still be taken.
    int32_t AvailableCount = 0;
    DailyOfferType Type = DailyOfferType::PremiumCoins;
    std::shared_ptr<const EquipmentItem> Equipment;
    std::shared_ptr<const BoostInfo> Boost;
    std::shared_ptr<const UserParametrInfo> Skill;
    int32_t CardsCount = 0;
    int32_t Coins = 0;
    int32_t PremiumCoins = 0;
    bool IsHidden = false;
    /// An advert pays for it.
    bool IsWatchAd = false;
    int64_t ExpirationTime = 0;
    /// At which the offered item is shown.
    int32_t Level = 1;

    const EquipmentItem::LevelInfo& GetLevel(int level) const;
    const EquipmentItem::LevelInfo& CurrentLevelInfo() const { return GetLevel(Level); }
    const std::vector<RacquetParamsInfo>& Bonuses() const { return CurrentLevelInfo().Bonuses; }
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
/// What is offered follows from the keys that are there.
template <>
struct JsonForm<Kestrune::DailyOfferInstance>
{
    static void Read(const Json& json, Kestrune::DailyOfferInstance& value);
    static Json Write(const Kestrune::DailyOfferInstance& value);
};
} // namespace Orvanne
