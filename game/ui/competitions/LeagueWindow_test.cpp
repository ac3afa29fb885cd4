/*
 * Checks the back button on the tournaments page of the league window, with a backend that answers
 * from the test and a world whose time is advanced by hand.
 */
#include "game/ui/competitions/LeagueWindow.h"

#include "engine/ui/Button.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "game/ui/competitions/TournamentsTabPage.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {
namespace {

struct LeagueWindowTest : PlayerTest
{
    LeagueWindowTest()
    {
        LocalizationManager::Init();
        Player().Level = 10;
        for (const char* request : {"GetLeagueOpponent", "SetHints"}) {
            // Both requests get an empty answer, as the test looks at nothing that they bring.
            Backend.Answer(request, [](const JsonDictionary&) { return Json(); });
        }
    }
};

TEST_F(LeagueWindowTest, BackLeadsFromATournamentToTheCalendarFirst)
{
    LeagueWindow::Show(LeagueWindow::Tab::Tournaments);
    Backend.World.Advance(1.0f);
    SceneObject& calendar = *SceneObject::Find("Calendar");
    calendar.GetInChildren<TournamentListItem>()->Object().Get<Button>()->Click();
    EXPECT_FALSE(calendar.IsActive());
    // The first press is used up within the page: the calendar is back and the window stays open.
    // Only the second one closes it.
    UIManager::HandleBackButton();
    EXPECT_TRUE(calendar.IsActive());
    EXPECT_TRUE(UIManager::IsWindowOpened("LeagueUI"));
    UIManager::HandleBackButton();
    Backend.World.Advance(1.0f);
    EXPECT_FALSE(UIManager::IsWindowOpened("LeagueUI"));
}

} // namespace
} // namespace Orvanne::Kestrune
