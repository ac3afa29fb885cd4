// Back in his club the player gets the gems for partners' offers that he has completed.

#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/AccountCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/RewardWindow.h"

namespace Orvanne::Kestrune {

namespace {

/// When the server refuses them they stay in the profile, and the player isn't told every second.
int64_t& NextTime()
{
    static ProcessState<int64_t> next;
    return *next;
}

Task<RewardData> Accept(std::vector<OfferWallReward> offers)
{
    RewardData reward;
    for (const OfferWallReward& offer : offers) {
        reward.PremiumCoins += offer.PremiumCoins;
    }
    Task<> accepting = Commands::AcceptOfferWallRewards(std::move(offers));
    co_await accepting;
    NextTime() = 0;
    co_return reward;
}

const IdleOffer completedOffers(IdleTurn::CompletedOffers, [] {
    constexpr int64_t pause = 10 * TimeUtility::MinuteLength;
    const std::vector<OfferWallReward>& offers = Player().CompletedOffers;
    if (offers.empty() || PlayerController::Now() < NextTime()) {
        return false;
    }
    NextTime() = PlayerController::Now() + pause;
    RewardWindow::Claim(LocalizationManager::Text("reward.title"), Accept(offers),
                        LocalizationManager::Text("completedoffers.text"));
    return true;
});

} // namespace

} // namespace Orvanne::Kestrune
