#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Task.h"
#include "game/data/rules/Claims.h"

#include <string>

namespace Orvanne::Kestrune {

struct ShopItem;

/// The player wants it: he pays, or watches an advert, and sees what he has got. Who can't pay is led to the coins.
void Buy(const ShopItem& item);
/// What has offered it to him has done its work.
inline StaticEvent<> BuyingStarted;

/// He sees an advert and then what it has brought him. `offerId`: of the day, when it was one.
void WatchForReward(PlayerDataUtility::AdRewardKind kind, std::string offerId = {});
/// Only the advert. False when there was none after all, or he has closed it: he is told then. `placement`:
/// "after_match".
Task<bool> WatchAdvert(std::string placement);

} // namespace Orvanne::Kestrune
