/*
 * Runs the window with the pages of the competitions. Tab values are cast to page indices and
 * back, so the order of the enum has to match that of the pages. On opening, the title, the first
 * page and the player's figure are set up, and a match that is still unsaved makes the profile be
 * restored.
 */
#include "game/ui/competitions/LeagueWindow.h"

#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/player/PlayerController.h"
#include "game/player/UnsavedMatch.h"
#include "game/ui/competitions/TournamentsTabPage.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MainMenuToggle.h"
#include "game/ui/meta/PersonView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LeagueWindow> leagueWindowType;

void ShowPlayer()
{
    PersonView{.Offset = {1.65f, 1.15f, -3.55f}, .Place = {0.52f, 0.77f}}.ShowPlayer();
}

} // namespace

void LeagueWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Title", &LeagueWindow::_title)("Tabs", &LeagueWindow::_tabs);
    fields.FindByName();
}

LeagueWindow& LeagueWindow::Show()
{
    // Cast to a reference, so a window of another type under this name throws std::bad_cast
    // instead of giving null.
    return dynamic_cast<LeagueWindow&>(UIManager::OpenWindow("LeagueUI", true));
}

LeagueWindow& LeagueWindow::Show(Tab tab)
{
    LeagueWindow& window = Show();
    window._tabs->Select(static_cast<int>(tab));
    return window;
}

LeagueWindow::Tab LeagueWindow::CurrentTab() const
{
    return static_cast<Tab>(_tabs->Selected());
}

void LeagueWindow::MakeRoom()
{
    UIManager::CloseWindow("LeagueUI");
    MainMenuToggle::SetLastWindow("LeagueUI");
    MainMenuToggle::SetKeepLastWindowAtLoadMainScreen(true);
}

void LeagueWindow::OnOpened()
{
    _title->SetText(PlayerDataUtility::GetLocalizedLeagueLevelName(Player().LeagueLevel));
    SelectFirstTab();
    ShowPlayer();
    if (UnsavedMatch::Exists()) {
        Grid::PLC()->Restore(); // what is next follows from his last match
    }
}

void LeagueWindow::OnMenuClickedAgain()
{
    SelectFirstTab();
}

void LeagueWindow::SelectFirstTab()
{
    // Whoever has joined a tournament begins there, anybody else in his league.
    Tab first = PlayerDataUtility::IsJoinedTournament(Player()) ? Tab::Tournaments : Tab::League;
    _tabs->Select(static_cast<int>(first));
}

void LeagueWindow::OnScreenOrientationChanged(bool isPortrait)
{
    ShowPlayer();
}

void LeagueWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    auto* tournaments = Object().GetInChildren<TournamentsTabPage>(); // none while another page is open
    // GoBack tells whether the page has used the press itself, as when it returns from a
    // tournament to the calendar. Only when it has not, or when there is no such page, does the
    // window close.
    if (!tournaments || !tournaments->GoBack()) {
        Close();
    }
}

} // namespace Orvanne::Kestrune
