/*
 * Checks that a started tournament is announced, that the window closes and the server hears of it
 * once the player is in, and that the join button locks when the tournament ends. The fixture
 * prepares a player of level 10 and a backend that answers SetHints and Clock. Time passes through
 * World.Advance; after a change of ServerTime a Clock call carries the new time to the controller.
 */
#include "game/ui/competitions/TournamentAnnouncementWindow.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "game/session/SessionController.h"
#include "game/ui/competitions/JoinTournament.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {
namespace {

struct TournamentNews : PlayerTest
{
    TournamentNews()
    {
        LocalizationManager::Init();
        SessionController::Create();
        Player().Level = 10;
        // Told is filled from the player's hints at the moment of answering, not from what the
        // call carries.
        Backend.Answer("SetHints", [this](const JsonDictionary&) {
            Told.insert(Player().Hints.AnnouncedStartedTournaments.begin(),
                        Player().Hints.AnnouncedStartedTournaments.end());
            return Json();
        });
        Backend.Answer("Clock", [](const JsonDictionary&) { return Json(); });
        Controller.Tell("Clock", [](PlayerData&) {}); // each answer tells the time
        Backend.World.Advance(1.0f);
    }
    /// What the server has heard of.
    std::set<std::string> Told;
};

TEST_F(TournamentNews, AreToldOnceAlsoToWhoJoins)
{
    auto news = TournamentAnnouncementNotification::FindNext();
    ASSERT_TRUE(news);
    ASSERT_TRUE(news->ShowWindow());
    EXPECT_EQ(news->ScheduleRecord->Tournament->Duration, 2 * TimeUtility::DayLength);
    // Duration takes precedence over the schedule's end: two day lengths divided by one give 2.
    EXPECT_NE(SceneObject::Find("Message")->Get<Label>()->Text().find("2 days"), std::string::npos)
        << "not those of the schedule";
    // Joins directly in the player's data, so the JoinTournament call below meets a player who is
    // already in and must not reach the server.
    Controller.Apply([&](PlayerData& player) {
        PlayerDataUtility::JoinTournament(player, *news->ScheduleRecord, Tables, Backend.ServerTime);
    });
    int joins = 0;
    Backend.Answer("JoinTournament", [&](const JsonDictionary&) {
        ++joins;
        return Json();
    });
    JoinTournament(news->ScheduleRecord); // touched twice
    Backend.World.Advance(1.0f);
    EXPECT_EQ(joins, 0) << "he is in";
    // Raised by hand, this runs the window's handler, which records the id, closes the window and
    // opens the league.
    PlayerController::TournamentUpdated.Invoke();
    EXPECT_FALSE(UIManager::IsWindowOpened("TournamentAnnouncementWindow"));
    EXPECT_TRUE(Told.contains(news->ScheduleRecord->Id));
    UIManager::CloseAllWindows();
    Backend.World.TakeReports(); // it knows no opponents
}

TEST_F(TournamentNews, OfferNothingThatIsOverByNow)
{
    auto news = TournamentAnnouncementNotification::FindNext();
    ASSERT_TRUE(news && news->ShowWindow());
    auto& join = *SceneObject::Find("Yes")->Get<Button>();
    Backend.World.Advance(1.0f);
    EXPECT_TRUE(join.IsInteractable());
    // At exactly EndTime no time is left, which is what the window's Frame looks for; the Advance
    // below gives it a frame to notice.
    Backend.ServerTime = news->ScheduleRecord->EndTime;
    Controller.Tell("Clock", [](PlayerData&) {});
    Backend.World.Advance(1.0f);
    EXPECT_FALSE(join.IsInteractable());
    UIManager::CloseAllWindows();
}

} // namespace
} // namespace Orvanne::Kestrune
