/*
 * Carries out what a player asks for around his account: region, linked services, deletion, the
 * platform's screens, support mail, and rewards for links and offers. Commands that change the
 * profile wait for the server first and change it in `Apply` afterwards, so an exception while
 * waiting leaves that change out. Rewards go to analytics once they are in the profile. Both
 * platform screens share one sign-in step, and the link rewards share one table of pages.
 */
#include "game/player/AccountCommands.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/IAnalyticsService.h"
#include "game/backend/BackendFile.h"
#include "game/backend/BackendManager.h"
#include "game/backend/ProfileRequests.h"
#include "game/backend/ReportMail.h"
#include "game/core/DictionaryReader.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Claims.h"
#include "game/data/rules/Offers.h"
#include "game/data/tables/GameConfig.h"
#include "game/player/PlayerController.h"
#include "game/replay/BugRecording.h"
#include "services/ISocialService.h"

namespace Orvanne::Kestrune::Commands {

namespace {

constexpr std::string_view facebook = "facebook";

struct Page
{
    const char* Id;
    const char* Name;
    // A pointer to member, so that the same code can read the flag of whichever page it is given.
    bool PlayerCurrency::*IsRewarded;
};

const Page& Find(SocialPage page)
{
    // Indexed by the enum's value, so the rows must keep the order of `SocialPage`: `Youtube` is 3
    // and finds the row of YT_LR. A new page needs its row at the same place.
    static constexpr Page pages[] = {{"FB_LR", "Facebook", &PlayerCurrency::FacebookLinkRewarded},
                                     {"TW_LR", "Twitter", &PlayerCurrency::TwitterLinkRewarded},
                                     {"INST_LR", "Instagram", &PlayerCurrency::InstagramLinkRewarded},
                                     {"YT_LR", "Youtube", &PlayerCurrency::YoutubeLinkRewarded}};
    return pages[static_cast<int>(page)];
}

Task<bool> EnterPlatform()
{
    if (!Grid::Social().IsAuthenticated()) {
        Task<std::string> entering = Grid::Social().AuthenticateAsync();
        std::string error = co_await entering;
        // An empty string means he is signed in. Otherwise it holds the reason, which is logged
        // here; callers get a plain false and open no screen.
        if (!error.empty()) {
            Log::Write(LogCategory::Session, "Social authentication failed: {0}", error);
            co_return false;
        }
    }
    co_return true;
}

} // namespace

Task<> SetRegion(std::string region)
{
    PlayerController& controller = *Grid::PLC();
    SetRegionRequest request{region, controller.Region.LanguageCode};
    Task<ResponseMessage<SetRegionResponse>> asked = controller.Ask(request);
    ResponseMessage<SetRegionResponse> answer = co_await asked;
    // The profile takes the locality the server answered with, while the controller, analytics and
    // the preferences take the region as it was asked for.
    controller.Apply([&](PlayerData& player) { player.RegionForLeaderboard = answer.Data.Locality; });
    controller.Region.Name = region;
    Grid::Analytics().OnSetRegion(region);
    UserPreferences::SetString("lastregion", region);
    UserPreferences::Save();
}

Task<> DeleteUserAccount()
{
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask("DeleteUserAccount");
    co_await asked;
    Task<> leaving = Grid::Backend().LogoutAsync();
    // The account is already deleted here. A failing logout is logged and goes no further, so that
    // the caller doesn't take the deletion for failed.
    try {
        co_await leaving;
    } catch (const std::exception& error) {
        Log::Write(LogCategory::Session, "The account is gone, and the session not yet: {0}", error.what());
    }
}

Task<ErrorCode> LinkAccount(std::string authType)
{
    Task<ErrorCode> linking = Grid::Backend().LinkAsync(authType);
    ErrorCode code = co_await linking;
    if (authType == facebook) {
        AnalyticsHelper::FacebookLinkEnded(code == ErrorCode::NoError);
    }
    PlayerController& controller = *Grid::PLC();
    // The link stands even when no profile is loaded; then there is just nowhere to write the id
    // and the reward, and the code is returned all the same.
    if (code == ErrorCode::NoError && authType == facebook && controller.IsInitialized()) {
        bool isFirst = false;
        controller.Apply([&](PlayerData& player) {
            player.FacebookId = DictionaryReader::ReadString(Grid::Backend().GetLastAuthData(authType), "id");
            isFirst = PlayerDataUtility::ClaimFacebookLink(player);
        });
        // A link that earned nothing is still told, as 0 coins.
        AnalyticsHelper::AcquireCredits("Link", "fb", isFirst ? GameConfig::LinkFacebookReward : 0,
                                        CurrencyType::Coins);
    }
    co_return code;
}

Task<> UnlinkAccount(std::string authType)
{
    Task<> unlinking = Grid::Backend().UnlinkAsync(authType);
    co_await unlinking;
    if (authType == facebook) {
        Grid::PLC()->Apply([](PlayerData& player) { player.FacebookId.clear(); });
    }
}

void TellRating(int rating)
{
    if (BackendManager::CurrentServerId() == BackendManager::ProdServerId) {
        Grid::Social().ReportEloRating(rating);
    }
}

Task<> ShowPlatformLeaderboard()
{
    Task<bool> entering = EnterPlatform();
    if (co_await entering) {
        TellRating(Player().EloRating);
        Grid::Social().ShowLeaderboard();
    }
}

Task<> ShowPlatformAchievements()
{
    Task<bool> entering = EnterPlatform();
    if (co_await entering) {
        Grid::Social().ShowAchievements();
    }
}

Task<> SendSupportMessage(std::string kind, std::string message)
{
    Task<std::string> uploading = BugRecording::Upload(BugRecording::Take(), "support_" + kind);
    std::string recording = co_await uploading;
    BackendFile file;
    file.Url = recording;
    // Needs `kind` and `message` whole, so it comes before the line that moves them away. Without
    // a recording the request goes without a file.
    Grid::BugReporter().SendSupportRequest(recording.empty() ? nullptr : &file, CreateSubject(kind, message), message);
    Task<bool> sending = ReportMail::Send(std::move(kind), std::move(message), std::move(recording));
    if (!co_await sending) {
        throw BackendException(ErrorCode::ConnectionError, "The message was not sent");
    }
}

std::string CreateSubject(const std::string& kind, const std::string& message)
{
    constexpr const char* separators = " ,.;!?:";
    constexpr size_t enough = 255;
    std::string subject;
    for (size_t end = 0, word; subject.size() < enough; subject.append(message, word, end - word)) {
        word = message.find_first_not_of(separators, end);
        if (word == message.npos) {
            break;
        }
        // The last word may have no separator after it; `npos` then becomes the size of the
        // message.
        end = std::min(message.find_first_of(separators, word), message.size());
        subject += subject.empty() ? kind + ": " : " ";
    }
    return subject;
}

bool IsLinkRewarded(SocialPage page)
{
    // `.` binds tighter than `.*`: the pointer is taken from the table first and then applied to
    // the currency.
    return Player().Currency.*Find(page).IsRewarded;
}

Task<> ClaimLinkReward(SocialPage page)
{
    if (IsLinkRewarded(page)) {
        co_return;
    }
    PlayerController& controller = *Grid::PLC();
    const Page& link = Find(page);
    GetLinkClickRewardRequest request{link.Id};
    Task<ResponseMessage<>> asked = controller.Ask(request);
    co_await asked;
    RewardData reward;
    // `reward` is filled inside the lambda and read right below, which relies on `Apply` running
    // it before it returns.
    controller.Apply([&](PlayerData& player) { reward = PlayerDataUtility::ClaimLinkReward(player, link.Id); });
    AnalyticsHelper::AcquireCredits("LinkClick", link.Name, reward.PremiumCoins, CurrencyType::PremiumCoins);
    controller.LastReward = LastRewardData{reward, "LinkClick", link.Name};
}

Task<> AcceptOfferWallRewards(std::vector<OfferWallReward> offers)
{
    std::vector<std::string> transactions;
    for (const OfferWallReward& offer : offers) {
        transactions.push_back(offer.TransactionId);
    }
    AcceptOfferWallRewardsRequest request(transactions);
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask(request);
    co_await asked;
    Grid::PLC()->Apply([&](PlayerData& player) {
        // A copy, so that the loop doesn't depend on what accepting an offer does to the player's
        // own list.
        const std::vector<OfferWallReward> waiting = player.CompletedOffers;
        for (const OfferWallReward& offer : waiting) {
            // Pays what was both asked for and still waits in the profile: with a and b asked and
            // b and c waiting, b alone is paid. The amount comes from the profile, not from the
            // caller's list.
            if (std::find(transactions.begin(), transactions.end(), offer.TransactionId) == transactions.end()) {
                continue;
            }
            PlayerDataUtility::AcceptOfferWallReward(player, offer);
            AnalyticsHelper::AcquireCredits("OfferWall", "OfferWallNetwork", offer.PremiumCoins,
                                            CurrencyType::PremiumCoins);
            AnalyticsHelper::CompleteOffer(offer.TransactionId);
        }
    });
}

} // namespace Orvanne::Kestrune::Commands
