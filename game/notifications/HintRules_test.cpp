#include "game/notifications/HintRules.h"

#include "game/core/TimeUtility.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "game/ui/framework/UIManager.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// A player in his club, in the midst of a season.
class HintRulesTest : public PlayerTest
{
protected:
    HintRulesTest()
    {
        Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
        UIManager::ShowScreen("MainScreen");
        Controller.Apply(
            [](PlayerData& player) { player.Season.EndTime = PlayerController::Now() + 20 * TimeUtility::DayLength; });
    }
    /// What is suggested after a match that was won; "" for nothing. The player has then seen it.
    std::string Suggested()
    {
        std::string found;
        if (HintRules::CheckHintsAndOffers(HintRules::LastMatch{.IsWon = true})) {
            found = NotificationManager::HasNotification("SeasonPass") ? "SeasonPass"
                    : NotificationManager::HasNotification("Pass2")    ? "Pass2"
                                                                       : "something else";
            NotificationManager::ShowNotifications();
            UIManager::CloseAllWindows();
            Backend.World.Advance(1.0);
        }
        return found;
    }
};

TEST_F(HintRulesTest, APassIsSuggestedNowAndThen)
{
    EXPECT_EQ(Suggested(), "") << "he has just begun";
    Player().Statistics.TrainingMatchesPlayed = 20;
    EXPECT_EQ(Suggested(), "SeasonPass");
    EXPECT_EQ(Suggested(), "") << "twenty matches and a day must pass";
    Player().Statistics.TrainingMatchesPlayed = 50;
    HintRules::DontDisplayAgain("SeasonPass");
    EXPECT_EQ(Suggested(), "");
}

TEST_F(HintRulesTest, ACheaperPassIsToldOnce)
{
    EXPECT_EQ(Suggested(), "") << "its price is the usual one";
    Player().Offers.SeasonPromotionOffer =
        SeasonPromotionOffer{"season1", PlayerController::Now() + TimeUtility::DayLength};
    EXPECT_EQ(Suggested(), "Pass2");
    EXPECT_EQ(Suggested(), "");
}

} // namespace
} // namespace Orvanne::Kestrune
