#include "game/ui/meta/GameScreens.h"

#include "engine/data/EnumNames.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "game/data/tables/GameConfig.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/replay/GameRecorder.h"
#include "game/session/SessionController.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/MatchResultWindow.h"
#include "game/ui/match/MatchScreen.h"
#include "game/ui/match/ReplayTypeDialog.h"
#include "game/ui/meta/CharacterCreationScreen.h"
#include "game/ui/meta/CoachHints.h"
#include "game/ui/meta/LoadingScreen.h"
#include "game/ui/meta/MainScreen.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/PreMatchScreen.h"
#include "game/ui/options/AccountLinkWindow.h"
#include "game/ui/options/GraphicsTabPage.h"
#include "game/ui/options/PrivacyPolicyWindow.h"
#include "game/ui/options/SelectLanguageWindow.h"
#include "services/Browser.h"

namespace Orvanne::Kestrune {

namespace {

Routine ReturnAfterTheLastPoint(MatchEndEventArgs result)
{
    // Who has won is seen on the court first.
    co_await Seconds(0.9f);
    MatchResultWindow::Show(result);
}

} // namespace

GameScreens::GameScreens()
    : _errors(UIManager::ErrorShown_E.Add([this](ErrorCode code, const std::string& message) { ShowError(code, message); })),
      _exit(UIManager::Exit_E.Add([] { MessageBox::Question("window.exit", [] { Loop::Quit(); }); })),
      _recordings(PlayerController::PlayerDataInitialized.Add([](const std::shared_ptr<PlayerData>& player) {
          GameRecorder::RecorderFormat().Mode = GraphicsTabPage::RecordingOf(*player);
      })),
      _purchases(SessionController::OnSessionLoaded.Add([] { Purchases::FinishOldOnes(); }))
{
    IHintSteps::SetCurrent(std::make_shared<CoachHints>());
}

void GameScreens::ShowLoading(std::string_view operation)
{
    UIManager::ClosePUI(true);
    LoadingScreen::Show();
    LoadingScreen::SetOperationName(LocalizationManager::Text(operation));
}

void GameScreens::HideLoading()
{
    LoadingScreen::Hide();
}

Task<> GameScreens::AskForLanguage()
{
    return SelectLanguageWindow::ShouldShow() ? SelectLanguageWindow::ShowAsync() : CompletedTask<void>();
}

Task<> GameScreens::AskForPrivacy()
{
    return PrivacyPolicyWindow::ShouldShow() ? PrivacyPolicyWindow::ShowAsync() : CompletedTask<void>();
}

Task<ReplayTypeDialogResult> GameScreens::AskForReplay(std::shared_ptr<Record> record)
{
    return ReplayTypeDialog::ShowAsync(CompletedTask<std::shared_ptr<Record>>(std::move(record)));
}

Task<AccountLinkResult> GameScreens::AskForAccount(std::string cloudName, std::string localName)
{
    return AccountLinkWindow::Choose("icloudsave", cloudName, localName);
}

Task<bool> GameScreens::AskToLink(std::string userName)
{
    TaskSource<bool> answer;
    auto end = [answer](bool isYes) {
        LoadingScreen::Show();
        answer.TrySetResult(isYes);
    };
    LoadingScreen::Hide();
    MessageBox::Show(LocalizationManager::Text("options.account.header"),
                     LocalizationManager::Format("accountlink.new.account.google", userName), MessageBoxButtons::YesNo,
                     [end] { end(true); }, [end] { end(false); });
    return answer.Task();
}

Task<AccountLinkResult> GameScreens::AskForLinkedAccount(std::string authType, std::string linkedName, std::string currentName)
{
    return AccountLinkWindow::Choose(authType, linkedName, currentName);
}

void GameScreens::ShowCharacterCreation()
{
    UIManager::Show<CharacterCreationScreen>();
}

void GameScreens::ShowMainScreen()
{
    MainScreen::Show();
}

bool GameScreens::IsMainScreenShown() const
{
    return dynamic_cast<MainScreen*>(UIScreen::CurrentScreen()) != nullptr;
}

void GameScreens::ShowError(ErrorCode code, const std::string& message)
{
    EngineLog::Warning("[Session] " + EnumName(code) + ": " + message);
    FullScreenBlocker::DisposeAll();
    if (code == ErrorCode::UpdateRequired) {
        MessageBox::Show(LocalizationManager::Text(code), LocalizationManager::Text("updaterequired.android"),
                         MessageBoxButtons::Ok, [] {
                             Browser::Current().Open(GameConfig::TheLinks().StoreUrl);
                             Loop::Quit();
                         });
        return;
    }
    MessageBox::Show(LocalizationManager::Text(code), LocalizationManager::GetErrorDescription(code), MessageBoxButtons::Ok);
}

void GameScreens::ShowLoadingError(ErrorCode code, const std::string& message)
{
    EngineLog::Warning("[Session] " + EnumName(code) + ": " + message);
    FullScreenBlocker::DisposeAll();
    LoadingScreen::Hide();
    MessageBox::Show(LocalizationManager::Text(code), LocalizationManager::GetErrorDescription(code),
                     MessageBoxButtons::Retry, [] { Grid::SEC()->ReloadGame(); });
}

Task<> GameScreens::ShowPreMatch(const std::shared_ptr<MatchInfo>& match)
{
    return UIManager::Show<PreMatchScreen>().Introduce(match);
}

void GameScreens::ShowMatch(const std::shared_ptr<MatchInfo>&)
{
    UIManager::CloseAllWindows();
    UIManager::Show<MatchScreen>();
}

void GameScreens::ShowMatchResult(const MatchEndEventArgs& result)
{
    bool isLeftUnplayed = result.MatchType() == MatchTypes::Training && result.IsForceStop && result.Score.BottomPlayerScore() == 0;
    if (result.IsReplay() || IsFreePractice(result.MatchType()) || isLeftUnplayed) {
        Grid::SEC()->ReturnToClub();
        return;
    }
    RoutineRunner::StartRoutine(ReturnAfterTheLastPoint(result));
}

} // namespace Orvanne::Kestrune
