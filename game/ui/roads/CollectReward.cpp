/*
 * Waits for a claim and then ends in one of three ways: a message that the season is over, the
 * error itself, or the reward. A failed claim is kept and told from here, not thrown on, so who
 * waits for this task sees it complete in that case too.
 */
#include "game/ui/roads/CollectReward.h"

#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/player/SeasonExceptions.h"
#include "game/ui/framework/ServerWait.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/shop/PurchaseConfirmedMessageBox.h"

namespace Orvanne::Kestrune {

namespace {

bool IsSeasonOver(const std::exception_ptr& failure)
{
    // An exception_ptr doesn't tell its type; throwing it again and catching it does.
    try {
        std::rethrow_exception(failure);
    } catch (const SeasonExpiredException&) {
        return true;
    } catch (...) {
        return false;
    }
}

} // namespace

Task<> CollectReward(Task<RewardData> collecting, std::vector<RewardPart> parts, Ref<SceneObject> from)
{
    ServerWait wait("Claim reward");
    // When the claim fails, these are dropped unused at the end of the function.
    auto coins = std::make_unique<IncomingCoins>();
    std::exception_ptr failure;
    RewardData reward;
    try {
        reward = co_await collecting;
    } catch (...) {
        failure = std::current_exception();
    }
    // Ends the wait by hand, before a message or window opens, and not at the end of the function.
    wait.Dispose();
    if (failure && IsSeasonOver(failure)) {
        // How it went is told behind this, in the club.
        MessageBox::Show(LocalizationManager::Text("seasonresult.title"),
                         LocalizationManager::Text("seasonresult.late"), MessageBoxButtons::Ok, nullptr, nullptr, true);
    } else if (failure) {
        UIManager::ShowErrorMessage(failure);
    } else {
        std::vector<RewardPart> brought = RewardPart::AllOf(reward);
        RewardPart::CountLevelUps(brought, Player(), true);
        parts.insert(parts.end(), brought.begin(), brought.end());
        // A single part that isn't money brings up the window for all of them. With no parts at
        // all the test holds, too.
        if (from && std::all_of(parts.begin(), parts.end(), [](const RewardPart& part) { return part.isMoney; })) {
            coins->FlyFrom(*from);
        } else {
            PurchaseConfirmedMessageBox::Show(std::move(parts), std::move(coins));
        }
    }
}

} // namespace Orvanne::Kestrune
