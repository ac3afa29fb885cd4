/*
 * Boils the rules for a training mode or a challenge down to plain values for one player. Each
 * result is a snapshot: free trainings and coins change later, so whoever shows an offer for long
 * has to build it again.
 */
#include "game/ui/coach/TrainingOffers.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TrainingChallengeInfo.h"
#include "game/data/tables/TrainingMode.h"

namespace Orvanne::Kestrune {

TrainingOffer TrainingOffer::Of(const TrainingMode& mode, const PlayerData& player, int64_t now)
{
    const GameData& data = GameData::Instance();
    TrainingOffer offer;
    offer.FreeTrainings = mode.FreeTrainingPoints(player, data, now);
    offer.IsAvailable = mode.IsAvailable(player, data, now);
    // Free trainings come first: with 1 left, CanPay is true and the wallet isn't asked.
    offer.CanPay = offer.FreeTrainings > 0 || PlayerDataUtility::CanPay(player, mode.Price, data, now);
    return offer;
}

ChallengeOffer ChallengeOffer::Of(const TrainingChallengeInfo& challenge, const PlayerData& player)
{
    ChallengeOffer offer;
    offer.Reward = PlayerDataUtility::GetChallengeReward(player, challenge);
    offer.IsCompleted = player.Statistics.Challenges[challenge.Type].has_value();
    // A completed challenge skips its requirements, so it stays open even if they no longer hold.
    // Requirement stays empty unless the challenge is closed.
    offer.IsAvailable = offer.IsCompleted || challenge.Requirements.Check(player);
    if (!offer.IsAvailable) {
        offer.Requirement = challenge.Requirements.BuildRequirementsString(player);
    }
    return offer;
}

} // namespace Orvanne::Kestrune
