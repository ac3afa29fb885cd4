#include "game/ui/meta/MainScreenDev.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/devtools/FreeFlyCamera.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MainScreen.h"
#include "game/ui/meta/MatchDurationWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MainScreenDev> sceneType;

} // namespace

void MainScreenDev::Describe(Fields& fields)
{
    using Me = MainScreenDev;
    fields("OnFreeHits", &Me::OnFreeHits)("OnMatch", &Me::OnMatch)("OnFly", &Me::OnFly)("Back", &Me::Back);
}

void MainScreenDev::Show()
{
    UIManager::Show<MainScreenDev>();
    UIManager::CloseAllWindows();
}

void MainScreenDev::OnFreeHits()
{
    Grid::SEC()->StartFreeHitsMatch();
}

void MainScreenDev::OnMatch()
{
    const std::shared_ptr<PlayerData>& player = Grid::PLC()->PlayerData();
    auto match = std::make_shared<MatchInfo>();
    match->Type = MatchTypes::Developer;
    match->PlayerData = player;
    match->OpponentData = CharactersManager::CreateCoachData(*player, *GameData::Instance().Coaches.at(0), false);
    match->SetLocation(player->ActualArena());
    MatchDurationWindow::Show(std::move(match));
}

void MainScreenDev::OnFly()
{
    Close();
    FreeFlyCamera::Begin();
}

void MainScreenDev::Back()
{
    MainScreen::Show();
}

void MainScreenDev::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Back();
}

} // namespace Orvanne::Kestrune
