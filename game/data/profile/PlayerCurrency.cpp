#include "game/data/profile/PlayerCurrency.h"

#include "game/core/TimeUtility.h"

namespace Orvanne::Kestrune {

bool PlayerCurrency::TournamentMonthSubscription(int64_t time) const
{
    return TournamentMonthSubscriptionStartData > 0 &&
           time < TournamentMonthSubscriptionStartData + TimeUtility::MonthLength;
}

bool PlayerCurrency::operator==(const PlayerCurrency& other) const
{
    return GoldCoins == other.GoldCoins && PremiumCoins == other.PremiumCoins &&
           TrainingPoints == other.TrainingPoints && ReceivedFBLinkReward == other.ReceivedFBLinkReward &&
           PremiumStatusExpirationTime == other.PremiumStatusExpirationTime &&
           UnlimitedGameplayEndTime == other.UnlimitedGameplayEndTime;
}

bool PlayerCurrency::EqualsFull(const PlayerCurrency& other) const
{
    return *this == other && Energy == other.Energy && NextEnergyRestoreTime == other.NextEnergyRestoreTime;
}

} // namespace Orvanne::Kestrune
