#pragma once

#include "game/data/tables/Price.h"

namespace Orvanne::Kestrune {

// Numbers are sent to the server.
enum class DailyOfferType
{
    Equipment,
    Skill,
    Coins,
    PremiumCoins,
    Boost
};

/// One of the offers that may stand in a place of the shop for a day. Which card it is, chance decides among those that
/// the player can still use.
struct DailyOfferInfo
{
    /// From 1; each day every place gets one of its offers.
    int Slot = 1;
    DailyOfferType Type = DailyOfferType::Skill;
    int CardsCount = 0;
    int Coins = 0;
    int PremiumCoins = 0;
    /// For all of it. Equipment cards have their own price, each.
    Kestrune::Price Price;
    /// An advert pays for it.
    bool IsWatchAd = false;
    /// How often it can be taken that day.
    int Limit = 1;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
