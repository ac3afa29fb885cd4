#pragma once

#include "engine/data/Fields.h"

#include <cstdint>
#include <map>
#include <string>

namespace Orvanne::Kestrune {

/// Rewarded adverts that the player has watched.
struct CurrencyStats
{
    int32_t AdsForLeague = 0;
    int32_t AdsAfterMatch = 0;
    int32_t AdsFromShop = 0;
    int32_t AdsSponsored = 0;
    /// On the last day on which there was one in the shop. Days count from 1970.
    int64_t LastShopAdDay = 0;
    int32_t ShopAdsThatDay = 0;

    int TotalRewardedVideo() const { return AdsForLeague + AdsAfterMatch + AdsFromShop; }
    int TotalWatchedAds() const { return TotalRewardedVideo() + AdsSponsored; }

    static void Describe(Fields& fields);
};

/// A player's wallet. Times are Unix milliseconds; an end of -1 never comes.
class PlayerCurrency
{
public:
    /// When the player may start a scheduled tournament again, by its id.
    std::map<std::string, int64_t> NextTournamentTimes;
    CurrencyStats Stats;
    int32_t GoldCoins = 0;
    int32_t PremiumCoins = 0;
    int32_t SeasonPoints = 0;
    /// Held when above 0.
    int32_t SeasonPass = 0;
    /// Towards the next player level.
    int32_t ExpPoints = 0;
    int32_t TrainingPoints = 0;
    /// From then on they are all back.
    int64_t TrainingPointsRestoreTime = 0;
    /// Balls, each for a league match.
    int32_t Energy = 0;
    int32_t MaxEnergy = 0;
    /// 0 when no timer runs.
    int64_t NextEnergyRestoreTime = 0;
    int32_t QuickMatchEnergy = 0;
    int64_t NextQuickMatchEnergyRestoreTime = 0;
    /// The product whose premium status the player holds.
    std::string PremiumStatusId;
    int64_t PremiumStatusExpirationTime = 0;
    int64_t UnlimitedGameplayEndTime = 0;
    int64_t PremiumBoostExpirationTime = 0;
    bool AllTournaments = false;
    int64_t TournamentMonthSubscriptionStartData = 0;
    // Rewards that come once, for linking the account and for following the game's pages.
    bool ReceivedFBLinkReward = false;
    bool FacebookLinkRewarded = false;
    bool TwitterLinkRewarded = false;
    bool InstagramLinkRewarded = false;
    bool YoutubeLinkRewarded = false;
    int32_t SurveyCompensationPoints = 0;

    /// `time`: the server's, with the player's time shift.
    bool TournamentMonthSubscription(int64_t time) const;
    /// What the client predicted is what the server says: the balances and subscriptions that purchases change.
    bool operator==(const PlayerCurrency& other) const;
    /// The energy too.
    bool EqualsFull(const PlayerCurrency& other) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
