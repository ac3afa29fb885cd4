#pragma once

#include "game/data/rules/Claims.h"

#include <functional>
#include <string>

namespace Orvanne::Kestrune {

struct ShopItem;

/// The player wants it: he pays, or watches an advert, and sees what he has got. Who can't pay is led to the coins.
void Buy(const ShopItem& item);

/// He sees an advert and then what it has brought him. `offerId`: of the day, when it was one.
void WatchForReward(PlayerDataUtility::AdRewardKind kind, std::string offerId = {});
/// `then` comes when he has seen it to its end; else he is told why not.
void WatchAdvert(std::function<void()> then);

} // namespace Orvanne::Kestrune
