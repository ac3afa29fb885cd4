/*
 * Gives developers a screen of their own in place of the club: matches, a camera flight, the last
 * recording and two switches. Matches against the coach are filled in by InviteCoach and reach the
 * session either directly or through MatchDurationWindow, which asks for their length first. The
 * switches own no state: Enabled reads it from BackendManager and RecordReplayLookController, and
 * the handlers write it back there. Both ways back, the button and the key, end in Back, which
 * shows the club again.
 */
#include "game/ui/meta/MainScreenDev.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IBackend.h"
#include "game/cameras/FreeFlyCamera.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/Global.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/ESportsMatchInfo.h"
#include "game/player/PlayerController.h"
#include "game/replay/RecordReplayLookController.h"
#include "game/session/SessionController.h"
#include "game/ui/competitions/LeaderboardTabPage.h"
#include "game/ui/framework/FullScreenBlocker.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MainScreen.h"
#include "game/ui/meta/MatchDurationWindow.h"

#include <algorithm>
#include <thread>

namespace Orvanne::Kestrune {

namespace {

const SceneType<MainScreenDev> sceneType;

/// What agents know and did lies among the same files.
bool IsRecording(const FileInfo& file)
{
    // A name with either mark is left out, so only one that has neither counts as a recording.
    return file.FileName.find("_ac_") == file.FileName.npos && file.FileName.find("Player_") == file.FileName.npos;
}

// The player meets the first coach of the table in the arena he has now, so the table needs at
// least one coach. Type and limits are left to the caller.
void InviteCoach(MatchInfo& match)
{
    const std::shared_ptr<PlayerData>& player = Grid::PLC()->PlayerData();
    match.PlayerData = player;
    match.OpponentData = CharactersManager::CreateCoachData(*player, *GameData::Instance().Coaches.at(0), false);
    match.SetLocation(player->ActualArena());
}

} // namespace

void MainScreenDev::Describe(Fields& fields)
{
    using Me = MainScreenDev;
    fields("OnFreeHits", &Me::OnFreeHits)("OnMatch", &Me::OnMatch)("OnFastTest", &Me::OnFastTest);
    fields("OnRace", &Me::OnRace)("OnFly", &Me::OnFly)("OnHourlyTable", &Me::OnHourlyTable);
    fields("Back", &Me::Back)("OnLastRecording", &Me::OnLastRecording)("ReplayLook", &Me::_replayLook);
    fields("InfoTable", &Me::_infoTable)("IgnoreFirstAttempt", &Me::_ignoreFirstAttempt);
    fields.FindByName();
}

void MainScreenDev::Show()
{
    UIManager::Show<MainScreenDev>();
    UIManager::CloseAllWindows();
}

void MainScreenDev::Enabled()
{
    UIScreen::Enabled();
    _infoTable->SetText(InfoTable());
    // Both switches take the stored state before their handlers listen, so showing it isn't
    // mistaken for a change.
    _ignoreFirstAttempt->SetOnQuietly(BackendManager::IgnoresFirstAttempt());
    Listen(_ignoreFirstAttempt->Changed, &MainScreenDev::OnIgnoreFirstAttemptToggled);
    _replayLook->SetOnQuietly(RecordReplayLookController::Instance().IsModifyRecordLook);
    Listen(_replayLook->Changed, &MainScreenDev::OnReplayLookToggled);
}

std::string MainScreenDev::InfoTable()
{
    const ServerInfo& server = *BackendManager::GetServerInfo(BackendManager::CurrentServerId());
    // The number of cores may read 0: hardware_concurrency returns that when it can't find out.
    return Format(
        "Config ver.: {0}\nServerName: {1}\nServerURL: {2}\nConfigURL: {3}\nSecondaryConfigUrl: {4}\nCores: {5}",
        Global::VERSION, server.Name, server.ServerURL, server.ConfigURL(), server.SecondaryConfigUrl(),
        std::thread::hardware_concurrency());
}

void MainScreenDev::OnHourlyTable()
{
    Back();
    LeaderboardTabPage::ShowDevUI();
}

void MainScreenDev::OnFreeHits()
{
    Grid::SEC()->StartFreeHitsMatch();
}

void MainScreenDev::OnMatch()
{
    auto match = std::make_shared<MatchInfo>();
    match->Type = MatchTypes::Developer;
    InviteCoach(*match);
    // The window fills in sets and games and then starts the match. The race has its limit already
    // and goes to the session without it.
    MatchDurationWindow::Show(std::move(match));
}

void MainScreenDev::OnFastTest()
{
    Grid::SEC()->StartFastTestMatch();
}

void MainScreenDev::OnRace()
{
    auto match = std::make_shared<ESportsMatchInfo>();
    match->TimeLimit = 15.0f;
    match->BannerText = "Race";
    InviteCoach(*match);
    Grid::SEC()->StartMatch(std::move(match));
}

void MainScreenDev::OnFly()
{
    Close();
    // The callback leads to the club, not back to this screen.
    FreeFlyCamera::Begin([] { MainScreen::Show(); });
}

void MainScreenDev::OnLastRecording()
{
    Grid::SEC()->StartRoutine(LoadLastRecording());
}

Routine MainScreenDev::LoadLastRecording()
{
    // Lives in the routine across the wait, so it is destroyed at the early co_return as well as
    // at the normal end.
    FullScreenBlocker blocker("Load last recording");
    GetGameFilesRequest question;
    question.Name = Grid::PLC()->PlayerData()->Name;
    question.Limit = 20;
    auto asking = Grid::Backend().SendRequest<GetGameFilesRequest::Response>(question);
    co_await asking;
    if (asking->ErrorCode() != ErrorCode::NoError) {
        co_return;
    }
    std::vector<FileInfo> files = asking->Response().Data;
    // The first recording in the order of the answer is taken; nothing is sorted here. Without
    // one, no replay starts.
    auto last = std::ranges::find_if(files, IsRecording);
    if (last != files.end()) {
        Grid::SEC()->WatchReplay(last->Url);
    }
}

void MainScreenDev::OnIgnoreFirstAttemptToggled(bool isOn)
{
    BackendManager::SetIgnoresFirstAttempt(isOn);
}

void MainScreenDev::OnReplayLookToggled(bool isOn)
{
    const PlayerData& player = *Grid::PLC()->PlayerData();
    // The whole setting is replaced, whichever way the switch goes, with the look and arena he has
    // at that moment.
    RecordReplayLookController::Instance() = {
        .IsModifyRecordLook = isOn, .BottomLook = player.PlayerCharacterParams, .Club = player.ActualArena()};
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
