#pragma once

#include "engine/runtime/Task.h"
#include "game/data/rules/Claims.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class BoostInfo;
class CoachInfo;
class ProductInfo;
struct PartnerOffersResponse;

namespace Commands {

// What the player buys and uses up.

/// In packages of 10, 55 and 120.
Task<> PurchaseBoosts(std::shared_ptr<const BoostInfo> boost, int count);
Task<> ConsumeBoost(std::string boostId);
Task<> HireCoach(std::shared_ptr<const CoachInfo> coach);

/// For real money, with the store's receipt, or for coins when he has a special price for it. Gives the cards and coins
/// that were in it.
Task<RewardData> PurchaseProduct(std::shared_ptr<const ProductInfo> product, std::string receipt = {});
Task<> PurchaseDailyOffer(std::string offerId);
/// New ones, when the old ones are over.
Task<> GetDailyOffers();

/// The next step of the season road.
Task<> PurchaseSeasonLevel();

// For an advert that he has watched.

/// One ball more.
Task<> WatchAdForLeague();
/// What the last match gave, once more.
Task<> DoubleMatchReward(RewardData reward);
/// Coins or cards from the shop; the server draws them. `offerId`: one of the day that asked for an advert, and is used
/// up now.
Task<RewardData> ClaimAdReward(PlayerDataUtility::AdRewardKind kind, std::string offerId = {});

/// What partners ask for this week, and how far he is. It counts from his first look on.
Task<PartnerOffersResponse> GetPartnerOffers();

} // namespace Commands
} // namespace Orvanne::Kestrune
