#include "game/ui/meta/MainScreen.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/Loop.h"
#include "game/core/Grid.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/scene/club/ClubPerson.h"
#include "game/scene/club/LeagueBoard.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/LoadingScreen.h"
#include "game/ui/meta/MainMenuToggle.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/PersonView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MainScreen> sceneType;

const IdleOffer lastWindow(IdleTurn::LastWindow, [] {
    auto* screen = dynamic_cast<MainScreen*>(UIScreen::CurrentScreen());
    return screen && screen->OpenTab(MainMenuToggle::LastWindow());
});

} // namespace

void MainScreen::Describe(Fields& fields)
{
    fields("Menu", &MainScreen::_menu)("Discs", &MainScreen::_discs)("Ball", &MainScreen::_ball);
    fields("OnBall", &MainScreen::OnBall);
    fields.FindByName();
}

MainScreen& MainScreen::Show()
{
    if (!MainMenuToggle::TakeKeepLastWindowAtLoadMainScreen()) {
        MainMenuToggle::SetLastWindow("");
    }
    return UIManager::Show<MainScreen>();
}

void MainScreen::Created()
{
    for (const Ref<SceneObject>& group : {_menu, _discs}) {
        for (const auto& entry : group->Children()) {
            if (auto* toggle = entry->Get<MainMenuToggle>()) {
                bool isThere = UIManager::HasWindow(toggle->Window());
                entry->SetActive(isThere);
                if (isThere) {
                    _toggles.emplace_back(toggle);
                }
            }
        }
    }
}

MainMenuToggle* MainScreen::FindMenuToggle(std::string_view window) const
{
    for (const Ref<MainMenuToggle>& toggle : _toggles) {
        if (toggle && toggle->Window() == window) {
            return toggle.Get();
        }
    }
    return nullptr;
}

bool MainScreen::OpenTab(std::string_view window)
{
    MainMenuToggle* toggle = FindMenuToggle(window);
    if (toggle) {
        toggle->OpenAssociatedWindow();
    }
    return toggle != nullptr;
}

void MainScreen::Enabled()
{
    Listen(Screen::Resized_E, &MainScreen::OnResized);
    Listen(ClubPerson::Clicked, &MainScreen::OnPersonClicked);
    Listen(LeagueBoard::LeagueBoardClicked, &MainScreen::OnBall);
}

void MainScreen::OnResized()
{
    if (UIManager::IsAnyWindowOpened()) {
        PersonView::Refresh();
    }
}

void MainScreen::OnBall()
{
    OpenTab("LeagueUI");
}

void MainScreen::OnPersonClicked(ClubPerson& person)
{
    switch (person.Type()) {
    case CharacterTypes::Player: OpenTab("PlayerUI"); return;
    case CharacterTypes::ClubMember: OpenTab("ClubWindow"); return;
    case CharacterTypes::Opponent:
        if (!OpenTab("CoachWindow")) {
            AskForTraining();
        }
    }
}

void MainScreen::AskForTraining()
{
    auto coach = GameData::Instance().Coaches.at(0);
    MessageBox::Show(LocalizationManager::Text(coach->NameKey()), LocalizationManager::Text("coach.training.basic"),
                     MessageBoxButtons::YesNo, [coach] { Grid::SEC()->StartTrainingMatch(coach, TrainingType::Basic); });
}

bool MainScreen::IsIdle()
{
    const SessionController* session = Grid::SEC();
    return session && session->IsGameLoaded() && !session->CurrentMatch() && !Loop::IsQuitting() && !LoadingScreen::IsOpened() &&
           !FullScreenBlocker::IsActive() && !UIManager::IsAnyWindowOpened();
}

void MainScreen::Frame()
{
    // With no window open the ball lies in the menu; an open one has it as its main button.
    _ball->SetActive(!UIManager::IsAnyWindowOpened());
    if (IsIdle()) {
        IdleOffer::OfferNext();
    }
}

void MainScreen::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    MessageBox::Question("window.exit", [] { Loop::Quit(); });
}

} // namespace Orvanne::Kestrune
