/*
 * Shows the coach's pages under a title with the name of the present coach, who is also put in
 * view. Introduce sets both, on opening and whenever CoachListItem announces a new choice; a turn
 * of the screen places the person again.
 */
#include "game/ui/coach/CoachWindow.h"

#include "engine/ui/text/Label.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/HintCommands.h"
#include "game/ui/coach/CoachesTabPage.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/PersonView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CoachWindow> coachWindowType;

void ShowCoach()
{
    PersonView{
        .Offset = {0.3f, 1.35f, -2.9f}, .Place = {0.5f, 0.7f}, .SidewaysHeight = 1.4f, .SidewaysPlace = {0.297f, 0.5f}}
        .ShowCoach();
}

} // namespace

void CoachWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Title", &CoachWindow::_title)("Tabs", &CoachWindow::_tabs);
    fields.FindByName();
}

CoachWindow& CoachWindow::Show(Tab tab)
{
    auto& window = UIManager::Open<CoachWindow>(true);
    // The enum's order must match the pages: Training is 0, Challenges 1, Coaches 2. The tab is
    // selected after Open, since OnOpened selects Training by itself.
    window._tabs->Select(static_cast<int>(tab));
    return window;
}

void CoachWindow::OnOpened()
{
    _tabs->Select(static_cast<int>(Tab::Training));
    Introduce();
}

void CoachWindow::Enabled()
{
    Listen(CoachListItem::CoachChosen, &CoachWindow::Introduce);
}

void CoachWindow::Introduce()
{
    auto coach = Commands::TrainingCoach();
    // With no coach chosen, the general title stands there.
    _title->SetText(coach ? coach->LocalizedName() : LocalizationManager::Text("coach.title"));
    ShowCoach();
}

void CoachWindow::OnScreenOrientationChanged(bool isPortrait)
{
    ShowCoach();
}

void CoachWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
