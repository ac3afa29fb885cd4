/*
 * Checks the hint rules from outside, through what they put into NotificationManager or which step
 * they open. The fixture sets up a local store, a scripted backend and a recording step leader.
 * Tests move on by raising the number of training matches and by shifting the server's clock, then
 * ask again as if a match had been won. Each answer is shown and closed before the next question,
 * because a waiting notification would hold back all further hints.
 */
#include "game/notifications/HintRules.h"

#include "game/core/TimeUtility.h"
#include "game/data/rules/Claims.h"
#include "game/data/tables/GameConfig.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/UIManager.h"
#include "services/LocalStore.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// A player in his club, in the midst of a season.
class HintRulesTest : public PlayerTest
{
protected:
    // The clock is heard before the season's end is set, since that end is counted from
    // PlayerController::Now(). Twenty days lie well beyond the five that the season pass asks for.
    HintRulesTest()
    {
        for (const char* request : {"SetHints", "Clock"}) {
            Backend.Answer(request, [](const JsonDictionary&) { return Json(); });
        }
        IStoreService::SetCurrent(std::make_shared<LocalStore>());
        HearTime(0);
        UIManager::ShowScreen("MainScreen");
        TutorialManager::Instance(); // takes the steps, until somebody else does
        IHintSteps::SetCurrent(_steps);
        Controller.Apply(
            [](PlayerData& player) { player.Season.EndTime = PlayerController::Now() + 20 * TimeUtility::DayLength; });
    }
    // Shifts the server's time by whole days, then sends a request and lets the world run so that
    // the answer can arrive. Zero days only synchronises the clock.
    void HearTime(int daysLater)
    {
        Backend.ServerTime += daysLater * TimeUtility::DayLength;
        Controller.Tell("Clock", [](PlayerData&) {});
        Backend.World.Advance(0.5);
    }
    /// What is suggested after a match that was won; "" for nothing. The player has then seen it.
    std::string Suggested()
    {
        std::string found;
        if (HintRules::CheckHintsAndOffers(HintRules::LastMatch{.IsWon = true})) {
            // A rule that leads to a step leaves no notification, so it also ends up as "something
            // else"; such tests look at _steps instead.
            found = NotificationManager::HasNotification("SeasonPass") ? "SeasonPass"
                    : NotificationManager::HasNotification("Pass2")    ? "Pass2"
                                                                       : "something else";
            // Empties the queue; otherwise CheckHintsAndOffers would return false the next time.
            NotificationManager::ShowNotifications();
            UIManager::CloseAllWindows();
            Backend.World.Advance(1.0);
        }
        return found;
    }

    /// Remembers where he was led last.
    struct Steps final : IHintSteps
    {
        bool CanOpen(TutorialStepId) const override { return isLeading; }
        void Open(TutorialStepId step) override { last = step; }
        // While false, only rules with a window can speak, which keeps steps out of the tests
        // about passes.
        bool isLeading = false;
        std::optional<TutorialStepId> last;
    };
    std::shared_ptr<Steps> _steps = std::make_shared<Steps>();
};

TEST_F(HintRulesTest, APassIsSuggestedNowAndThen)
{
    EXPECT_EQ(Suggested(), "") << "he has just begun";
    Player().Statistics.TrainingMatchesPlayed = 20;
    EXPECT_EQ(Suggested(), "SeasonPass");
    // The count of 20 + 20 is reached, but no day has passed, so time alone holds the pass back.
    Player().Statistics.TrainingMatchesPlayed = 40;
    EXPECT_EQ(Suggested(), "") << "twenty matches and a day must pass";
    HearTime(1);
    EXPECT_EQ(Suggested(), "SeasonPass");
    Player().Statistics.TrainingMatchesPlayed = 70;
    HintRules::DontDisplayAgain("SeasonPass");
    EXPECT_EQ(Suggested(), "");
}

TEST_F(HintRulesTest, WhereNoStoreIsConnectedNoPassIsSuggested)
{
    // The base service replaces the local store, so the pass is not for sale although the 20
    // matches are there.
    IStoreService::SetCurrent(std::make_shared<IStoreService>());
    Player().Statistics.TrainingMatchesPlayed = 20;
    EXPECT_EQ(Suggested(), "");
}

TEST_F(HintRulesTest, ACheaperPassIsToldOnce)
{
    // No matches are played in this test, so SeasonPass, which needs 20, can't get in the way.
    auto promote = [this] {
        Player().Offers.SeasonPromotionOffer =
            SeasonPromotionOffer{"season1", PlayerController::Now() + TimeUtility::DayLength};
    };
    EXPECT_EQ(Suggested(), "") << "its price is the usual one";
    promote();
    EXPECT_EQ(Suggested(), "Pass2");
    // The offer is renewed so that only the remembered season can be what silences it.
    promote();
    EXPECT_EQ(Suggested(), "");
    HintRules::ForgetSeasonPromotion();
    EXPECT_EQ(Suggested(), "Pass2") << "for a developer";
}

/// The step that a match won leads to; none when nothing is suggested.
TEST_F(HintRulesTest, LeadsToWhatHasBecomePossible)
{
    using enum TutorialStepId;
    PlayerData& player = Player();
    // Counts one more match before asking and clears the last step, so an old one can't pass for a
    // new answer.
    auto next = [&]() -> std::optional<TutorialStepId> {
        ++player.Statistics.TrainingMatchesPlayed;
        _steps->last.reset();
        Suggested();
        return _steps->last;
    };
    _steps->isLeading = true;
    player.Statistics.TrainingMatchesPlayed = 2;
    // A completed challenge silences PlayChallenge, which would otherwise be allowed from two
    // matches on.
    player.Statistics.Challenges.Timing = 1;
    EXPECT_EQ(next(), std::nullopt);

    // Three matches become 20 and next() makes it 21, beyond the 15 that FreeCoins needs.
    player.Statistics.TrainingMatchesPlayed += 17;
    player.Currency.GoldCoins = 12'000'000;
    EXPECT_EQ(next(), std::nullopt) << "he needs no free coins";
    player.Currency.GoldCoins = 0;
    player.Currency.Stats.LastShopAdDay = PlayerController::Now() / TimeUtility::DayLength;
    player.Currency.Stats.ShopAdsThatDay = PlayerDataUtility::PaidAdverts;
    EXPECT_EQ(next(), std::nullopt) << "no advert pays today any more";
    player.Currency.Stats.ShopAdsThatDay = 0;
    EXPECT_EQ(next(), WatchAdsForFreeCoins);
    player.Currency.GoldCoins = 1000;
    HearTime(1);
    // The coins were suggested at match 23, which holds rules of that kind back until 26; next()
    // now asks at 27.
    player.Statistics.TrainingMatchesPlayed += 3;

    player.Level = GameConfig::UnlockJoinClanPlayerLevel;
    EXPECT_EQ(next(), AdaptiveJoinClanClub);
    player.Clan.ClanId = "clan";
    player.ClanInfo = std::make_shared<ClanInfo>();
    player.ClanInfo->MaxMembersCount = 20;
    player.ClanInfo->Members.resize(19);
    EXPECT_EQ(next(), std::nullopt);
    // Joining was suggested at match 27, but ExpandClan has no `nextTime`, so the shared pause
    // doesn't stop it at 29.
    player.ClanInfo->Members.resize(20);
    EXPECT_EQ(next(), AdaptiveExpandClanClub);
    // The clan is still full, but the rule spoke at match 29 and waits until 39.
    EXPECT_EQ(next(), std::nullopt);
}

} // namespace
} // namespace Orvanne::Kestrune
