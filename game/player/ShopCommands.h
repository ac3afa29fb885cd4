#pragma once

#include "engine/runtime/Task.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class BoostInfo;
class CoachInfo;

namespace Commands {

// What the player buys and uses up.

/// In packages of 10, 55 and 120.
Task<> PurchaseBoosts(std::shared_ptr<const BoostInfo> boost, int count);
Task<> ConsumeBoost(std::string boostId);
Task<> HireCoach(std::shared_ptr<const CoachInfo> coach);

Task<> PurchaseDailyOffer(std::string offerId);
/// New ones, when the old ones are over. Not more often than every ten seconds.
Task<> GetDailyOffers();

/// The next step of the season road.
Task<> PurchaseSeasonLevel();
/// One ball more. The advert has been watched.
Task<> WatchAdForLeague();

} // namespace Commands
} // namespace Orvanne::Kestrune
