/*
 * Holds the club's tabs: the player's clan or the way to one, the search and the top table.
 * ShowPage loads the page of a chosen tab and remembers for which clan that was done.
 * OnClanChanged compares against this, and on a real change closes the pages lying above, goes
 * back to the first tab and, if the new clan's club is of another type, leaves for it.
 */
#include "game/ui/social/ClubWindow.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Clans.h"
#include "game/data/tables/LocationInfo.h"
#include "game/player/PlayerController.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MainMenuToggle.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/social/ClanSearchPage.h"
#include "game/ui/social/MyClanPage.h"
#include "game/ui/social/NoClanPage.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ClubWindow> clubWindowType;

// These values are the tab numbers that Select and ShowPage work with, so their order must match
// the tabs. Courts has no branch in ShowPage, which loads nothing for it.
enum ClubTab
{
    Clan,
    Search,
    Top,
    Courts
};

} // namespace

void ClubWindow::Describe(Fields& fields)
{
    using Me = ClubWindow;
    UIWindow::Describe(fields);
    fields("Tabs", &Me::_tabs)("NoClan", &Me::_noClanPage)("MyClan", &Me::_myClanPage);
    fields("Search", &Me::_searchPage)("Top", &Me::_topPage)("ShowPage", &Me::ShowPage)("SearchClan", &Me::SearchClan);
    fields.FindByName();
}

void ClubWindow::Enabled()
{
    Listen(PlayerController::ClanChanged, &ClubWindow::OnClanChanged);
}

void ClubWindow::OnOpened()
{
    _tabs->Select(Clan);
    ShowPage(Clan);
    ShowMate();
}

void ClubWindow::ShowMate()
{
    std::vector<ClubPerson*> mates = ClubPeople::Members();
    // The first clan mate present is shown, or the player himself when there is none.
    PersonView{.Offset = {1.65f, 1.15f, -3.55f}, .Place = {0.52f, 0.77f}}.Show(mates.empty() ? ClubPeople::Player()
                                                                                             : mates.front());
}

void ClubWindow::OnClosed()
{
    ClosePages();
}

void ClubWindow::ClosePages()
{
    // These are windows of their own, so they don't go with this one and are closed by name.
    for (const char* page : {"ClanInfoPage", "CreateClanPage", "ClanSettingsPage"}) {
        UIManager::CloseWindow(page);
    }
}

void ClubWindow::ShowPage(int tab)
{
    const PlayerData& player = Player();
    // Noted at each showing, for OnClanChanged to tell a change of clan from a change within it.
    _clanId = player.Clan.ClanId;
    bool isMember = PlayerDataUtility::IsClanMember(player);
    // Set whatever the tab, so exactly one of the two is active when the player turns to the first
    // one.
    _myClanPage->Object().SetActive(isMember);
    _noClanPage->Object().SetActive(!isMember);
    if (tab == Search) {
        _searchPage->Show();
    } else if (tab == Top) {
        _topPage->Show();
    } else if (tab == Clan && isMember) {
        _myClanPage->Show();
    } else if (tab == Clan) {
        _noClanPage->Show();
    }
}

void ClubWindow::SearchClan()
{
    _tabs->Select(Search);
}

void ClubWindow::OnClanChanged(const ClanInfo* clan)
{
    if (IsOpened()) {
        ShowMate(); // others stand there now
    }
    // Into another clan, or out of his: his mates may change without that.
    if (IsOpened() && _clanId != (clan ? clan->Id : "")) {
        // What lies above may speak of the former clan. Leaving counts as a change too: no clan
        // compares as an empty id, which differs from the one noted.
        ClosePages();
        _tabs->Select(Clan);
        // This also notes the new id, so another notice about the same clan doesn't throw the
        // player back to the first tab.
        ShowPage(Clan);
        // Without a scene controller there is no club to leave. A new clan whose arena has the
        // same type needs no move either.
        if (Grid::ENV() && Grid::ENV()->CurrentClubType() != Player().ActualArena()->Type) {
            Move();
        }
    }
}

/// His club stands elsewhere now. There he finds the window open again.
void ClubWindow::Move()
{
    UIManager::CloseWindow(Name());
    // Both notes must be made before the return to the club begins, since they decide what the
    // main screen opens when it loads.
    MainMenuToggle::SetLastWindow(Name());
    MainMenuToggle::SetKeepLastWindowAtLoadMainScreen(true);
    Grid::SEC()->ReturnToClub();
}

void ClubWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
