/*
 * Answers questions about a player's wallet and binds it to its document keys. Two comparisons
 * serve to check a predicted wallet against another: the operator covers coins, trainings and the
 * times that purchases move, and EqualsFull builds on it by adding the balls. Neither looks at the
 * remaining members, so a new balance takes part only when it is added to one of them.
 */
#include "game/data/profile/PlayerCurrency.h"

#include "game/core/TimeUtility.h"

namespace Orvanne::Kestrune {

bool PlayerCurrency::TournamentMonthSubscription(int64_t time) const
{
    // Runs for one MonthLength from the start, the end itself excluded: a start of 1000 holds up
    // to 999 + MonthLength. A start of 0 means that there is no subscription.
    return TournamentMonthSubscriptionStartData > 0 &&
           time < TournamentMonthSubscriptionStartData + TimeUtility::MonthLength;
}

bool PlayerCurrency::operator==(const PlayerCurrency& other) const
{
    // Energy is left out because it also changes with its timer, without a purchase.
    return GoldCoins == other.GoldCoins && PremiumCoins == other.PremiumCoins &&
           TrainingPoints == other.TrainingPoints && ReceivedFBLinkReward == other.ReceivedFBLinkReward &&
           PremiumStatusExpirationTime == other.PremiumStatusExpirationTime &&
           UnlimitedGameplayEndTime == other.UnlimitedGameplayEndTime;
}

bool PlayerCurrency::EqualsFull(const PlayerCurrency& other) const
{
    // The maximum and the quick match balls aren't compared.
    return *this == other && Energy == other.Energy && NextEnergyRestoreTime == other.NextEnergyRestoreTime;
}

void CurrencyStats::Describe(Fields& fields)
{
    fields("A_L", &CurrencyStats::AdsForLeague);
    fields("A_M", &CurrencyStats::AdsAfterMatch);
    fields("A_Mo", &CurrencyStats::AdsFromShop);
    fields("A_SP", &CurrencyStats::AdsSponsored);
    // Day and count belong together: the count holds for that day alone, so one must not be stored
    // without the other.
    fields("A_MoDay", &CurrencyStats::LastShopAdDay);
    fields("A_MoCount", &CurrencyStats::ShopAdsThatDay);
}

void PlayerCurrency::Describe(Fields& fields)
{
    using Wallet = PlayerCurrency;
    fields("NextTournTS", &Wallet::NextTournamentTimes);
    fields("Stats", &Wallet::Stats);
    fields("Coin", &Wallet::GoldCoins);
    fields("Premium", &Wallet::PremiumCoins);
    fields("seasonPoints", &Wallet::SeasonPoints);
    fields("seasonPass", &Wallet::SeasonPass);
    fields("exp", &Wallet::ExpPoints);
    fields("trainings", &Wallet::TrainingPoints);
    fields("trainingsRestoreTime", &Wallet::TrainingPointsRestoreTime);
    fields("Balls", &Wallet::Energy);
    fields("MaxBalls", &Wallet::MaxEnergy);
    fields("NextBallTS", &Wallet::NextEnergyRestoreTime);
    fields("QMBalls", &Wallet::QuickMatchEnergy);
    fields("QMNextBallTS", &Wallet::NextQuickMatchEnergyRestoreTime);
    // Profiles and purchase answers have different names for it.
    fields("PremId", &Wallet::PremiumStatusId);
    // Both keys lead to the same member, so either kind of document fills it.
    fields("PremiumStatusId", &Wallet::PremiumStatusId);
    fields("PremExpTS", &Wallet::PremiumStatusExpirationTime);
    fields("UnlimExpTS", &Wallet::UnlimitedGameplayEndTime);
    fields("PBExpTS", &Wallet::PremiumBoostExpirationTime);
    fields("AT", &Wallet::AllTournaments);
    fields("TMS", &Wallet::TournamentMonthSubscriptionStartData);
    // Not the same as "FB_LR" below: they are separate members, and operator== looks at this one
    // only.
    fields("FBLinked", &Wallet::ReceivedFBLinkReward);
    fields("FB_LR", &Wallet::FacebookLinkRewarded);
    fields("TW_LR", &Wallet::TwitterLinkRewarded);
    fields("INST_LR", &Wallet::InstagramLinkRewarded);
    fields("YT_LR", &Wallet::YoutubeLinkRewarded);
    fields("SCP", &Wallet::SurveyCompensationPoints);
}

} // namespace Orvanne::Kestrune
