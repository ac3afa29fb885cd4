/*
 * Opens a window for one league and fills it straight after opening: the localized name, the name
 * of its arena, or an empty text when the league has none, and the prizes, which a view of their
 * own draws. Back closes the window and is marked as handled.
 */
#include "game/ui/competitions/LeagueLevelWindow.h"

#include "engine/ui/text/Label.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/ui/competitions/LeaguePrizesView.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LeagueLevelWindow> leagueLevelWindowType;

} // namespace

void LeagueLevelWindow::Describe(Fields& fields)
{
    using Me = LeagueLevelWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Arena", &Me::_arena)("Prizes", &Me::_prizes);
    fields.FindByName();
}

void LeagueLevelWindow::Show(const LeagueInfo& league)
{
    auto& window = UIManager::Open<LeagueLevelWindow>();
    window._title->SetText(league.LocalizedName());
    window._arena->SetText(league.Arena ? league.Arena->LocalizedName() : "");
    window._prizes->Show(league);
}

void LeagueLevelWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
