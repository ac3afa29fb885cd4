#include "game/ui/meta/MainScreen.h"

#include "engine/runtime/Loop.h"
#include "engine/ui/Button.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MainScreen> sceneType;

} // namespace

void MainScreen::Describe(Fields& fields)
{
    fields("Coach", &MainScreen::_coach)("Player", &MainScreen::_player)("League", &MainScreen::_league);
    fields("Ball", &MainScreen::_ball);
    fields("OnLeague", &MainScreen::OnLeague)("OnPlayer", &MainScreen::OnPlayer)("OnCoach", &MainScreen::OnCoach);
    fields.FindByName();
}

void MainScreen::Enabled()
{
    Listen(UIWindow::WindowOpened, &MainScreen::ShowOpenEntry);
    Listen(UIWindow::WindowClosed, &MainScreen::ShowOpenEntry);
    ShowOpenEntry();
}

void MainScreen::Open(const std::string& window)
{
    if (!UIManager::CloseWindow(window)) {
        UIManager::OpenWindow(window, true);
    }
    ShowOpenEntry();
}

void MainScreen::OnCoach()
{
    ShowOpenEntry();
    auto coach = GameData::Instance().Coaches.at(0);
    MessageBox::Show(LocalizationManager::Text(coach->NameKey()), LocalizationManager::Text("coach.training.basic"),
                     MessageBoxButtons::YesNo, [coach] { Grid::SEC()->StartTrainingMatch(coach, TrainingType::Basic); });
}

void MainScreen::ShowOpenEntry()
{
    _league->SetOnQuietly(UIManager::IsWindowOpened("LeagueUI"));
    _player->SetOnQuietly(UIManager::IsWindowOpened("PlayerUI"));
    _coach->SetOnQuietly(false);
    // With no window open the ball lies in the menu; an open one has it as its main button.
    _ball->SetActive(!_league->IsOn() && !_player->IsOn());
}

void MainScreen::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    MessageBox::Question("window.exit", [] { Loop::Quit(); });
}

} // namespace Orvanne::Kestrune
