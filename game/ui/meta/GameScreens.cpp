/*
 * Turns what the session asks for into screens and windows, and passes the player's answers back
 * to it. Questions that interrupt loading hide the loading screen and return the task of a
 * TaskSource, which the buttons of the box complete; where loading goes on, its screen comes back
 * first. Errors arrive by event or by call and end in a message box that is dismissed, loads the
 * game again or quits, depending on the code. When a match ends, ShowMatchResult chooses between
 * going straight back to the club, the screen after a replay, the reward of a lesson and the usual
 * result.
 */
#include "game/ui/meta/GameScreens.h"

#include "engine/data/EnumNames.h"
#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "game/core/IBugReportService.h"
#include "game/data/tables/GameConfig.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/ArcadeGamemodeController.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/replay/GameRecorder.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/scene/sound/SoundController.h"
#include "game/session/SessionController.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/AfterMatchScreen.h"
#include "game/ui/match/MatchResultWindow.h"
#include "game/ui/match/MatchScreen.h"
#include "game/ui/match/ReplayTypeDialog.h"
#include "game/ui/meta/AccountScreen.h"
#include "game/ui/meta/AdvertScreens.h"
#include "game/ui/meta/CharacterCreationScreen.h"
#include "game/ui/meta/ConnectionScreens.h"
#include "game/ui/meta/LoadingScreen.h"
#include "game/ui/meta/MainScreen.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/PreMatchScreen.h"
#include "game/ui/meta/RewardWindow.h"
#include "game/ui/options/AccountLinkWindow.h"
#include "game/ui/options/GraphicsTabPage.h"
#include "game/ui/options/PrivacyPolicyWindow.h"
#include "game/ui/options/SelectLanguageWindow.h"
#include "game/ui/player/PlayerWindow.h"
#include "game/ui/shop/HouseOfferWall.h"
#include "services/Browser.h"

namespace Orvanne::Kestrune {

namespace {

/// The court is the player's now: the officials have gone.
void LeaveCourtToPlayer()
{
    if (EnviromentController* place = Grid::ENV()) {
        place->SwitchToClubView();
    }
}

/// Who goes while a match loads may have waited too long for it.
void ReportLostPatience()
{
    // In seconds, and the limit itself counts: 30.0 is reported, 29.9 is not.
    constexpr float patience = 30.0f;
    float seconds = LoadingScreen::ActiveTime();
    // Loading before the game itself has been loaded is left out, whatever time it took.
    if (Grid::SEC() && Grid::SEC()->IsGameLoaded() && seconds >= patience) {
        Grid::BugReporter().SendAutoReport("AppPauseAppQuit_OnSplash_Over30s", Format("time is {0}", seconds));
    }
}

// Takes the result by value, because the routine runs on after ShowMatchResult has returned and a
// reference could dangle by then.
Routine ReturnAfterTheLastPoint(MatchEndEventArgs result)
{
    // Who has won is seen on the court first.
    co_await Seconds(0.9f);
    LeaveCourtToPlayer();
    MatchResultWindow::Show(result);
}

// Waits for the match to be saved and passes on the reward from the answer. Without a saving task
// the reward is empty. The boost cards are handed to PlayerWindow before the reward is returned.
Task<RewardData> RewardOf(std::optional<Task<SaveMatchResponse>> saving)
{
    if (!saving) {
        co_return RewardData();
    }
    SaveMatchResponse saved = co_await *saving;
    PlayerWindow::ShowNextTime(saved.Reward.BoostCards);
    co_return saved.Reward;
}

/// Nobody has won a lesson: what counts is what it was good for.
Routine ShowLessonResult(MatchEndEventArgs result)
{
    LeaveCourtToPlayer();
    UIScreen::CurrentScreen()->Close();
    // This is tested before the forced stop, so a lesson of type Common gets the tutorial title
    // even when it was broken off; only other lessons are called failed or completed.
    bool isFirstMatch = result.MatchInfo->TutorialType == TutorialType::Common;
    const char* title = isFirstMatch         ? "match.result.tutorial"
                        : result.IsForceStop ? "match.result.challenge.failed"
                                             : "match.result.challenge.completed";
    // The window is given the task and not a finished reward, so this routine does not wait for
    // the save itself.
    UIWindow& window = RewardWindow::Claim(LocalizationManager::Text(title), RewardOf(Grid::SEC()->MatchSaving()));
    // The window is asked through this reference until it says that it is closed, so it must still
    // exist at that moment. The club comes only afterwards.
    while (window.IsOpened()) {
        co_await NextFrame();
    }
    Grid::SEC()->ReturnToClub();
}

} // namespace

// Only the handler of errors captures this object; the others work through statics and Grid. Each
// match event builds its own ArcadeGamemodeController, so nothing kept in the fields of one at the
// start of a match is there for the one at its end.
GameScreens::GameScreens()
    : _errors(UIManager::ErrorShown_E.Add(
          [this](ErrorCode code, const std::string& message) { ShowError(code, message); })),
      _exit(UIManager::Exit_E.Add([] { MessageBox::Question("window.exit", [] { Loop::Quit(); }); })),
      _recordings(PlayerController::PlayerDataInitialized.Add([](const std::shared_ptr<PlayerData>& player) {
          GameRecorder::RecorderFormat().Mode = GraphicsTabPage::RecordingOf(*player);
      })),
      _slowLoading(LoadingScreen::OnActiveTimeout.Add([](float seconds) {
          // Names the step that was passed, not the exact time: 45 seconds are reported as 30, and
          // 60 or more as 60.
          int limit = seconds < 60.0f ? 30 : 60;
          Grid::BugReporter().SendAutoReport("Splash is active more than " + std::to_string(limit) + " seconds",
                                             Grid::SEC()->LoadStage());
      })),
      _leftWhileLoading(Loop::Paused_E.Add([](bool isPaused) { isPaused ? ReportLostPatience() : void(); })),
      _quitWhileLoading(Loop::Quitting_E.Add(ReportLostPatience)),
      _purchases(SessionController::OnSessionLoaded.Add([] { Purchases::FinishOldOnes(); })),
      _matchBegins(Judge::MatchStarted.Add(
          [](const MatchStartEventArgs& args) { ArcadeGamemodeController().OnMatchEnter(args.Matchtype()); })),
      _matchEnds(Judge::MatchEnded.Add([](const MatchEndEventArgs&) { ArcadeGamemodeController().OnMatchExit(); }))
{
    IAdvertScreens::SetCurrent(std::make_shared<AdvertScreens>());
    IOfferWallService::SetCurrent(std::make_shared<HouseOfferWall>());
}

void GameScreens::ShowLoading(std::string_view operation)
{
    UIManager::ClosePUI(true);
    LoadingScreen::Show();
    // A session must exist by now; a current match need not.
    auto match = Grid::SEC()->CurrentMatch();
    // A rated match that has not started means that an opponent is still being sought, and this
    // text then replaces the operation that was passed in.
    bool isSeeking = match && IsRatedMatchType(match->Type) && !match->IsStarted;
    LoadingScreen::SetOperationName(isSeeking ? "loading.opponentsearch" : std::string(operation));
}

void GameScreens::HideLoading()
{
    LoadingScreen::Hide();
}

Task<> GameScreens::TellOfWeakDevice()
{
    // He has ticked the box on an earlier occasion: the task is already done, and the loading
    // screen stays untouched.
    if (GraphicsController::DisablePerformanceWarning()) {
        return CompletedTask<void>();
    }
    // The lambdas outlive this call and hold copies of the source, so the code relies on all
    // copies completing the same task.
    TaskSource<> read;
    auto goOn = [read] {
        // The box is looked up by name when the answer comes, as it does not exist yet when this
        // lambda is made. Its tick is stored only on this path; who quits instead will be warned
        // again.
        auto& box = dynamic_cast<MessageBox&>(*UIManager::GetWindow("MessageBox"));
        GraphicsController::SetDisablePerformanceWarning(box.IsDontDisplayAgainSet());
        // Shown before the result is set, since setting it may let the waiting code run on.
        LoadingScreen::Show();
        read.TrySetResult();
    };
    // The task is completed here too, so whoever waits for it is not left hanging while the
    // program ends. The result does not tell him which button it was.
    auto quit = [read] {
        Loop::Quit();
        read.TrySetResult();
    };
    LoadingScreen::Hide();
    MessageBox& box = MessageBox::Show(LocalizationManager::Text("window.performance.weakdevicetitle"),
                                       LocalizationManager::Text("window.perfomance.weakdevice"),
                                       MessageBoxButtons::OkCancel | MessageBoxButtons::DontDisplayAgain, goOn, nullptr,
                                       false, nullptr, quit);
    box.SetAnswer(LocalizationManager::Text("general.continue"));
    box.SetOtherAnswer(LocalizationManager::Text("window.exit.yes"));
    return read.Task();
}

Task<> GameScreens::TellOfWrongPassword()
{
    TaskSource<> read;
    LoadingScreen::Hide();
    MessageBox::Message("wrongpassword", [read] {
        LoadingScreen::Show();
        read.TrySetResult();
    });
    return read.Task();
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
    // The record is already here, but the dialog expects a task, so it gets one that is finished.
    return ReplayTypeDialog::ShowAsync(CompletedTask<std::shared_ptr<Record>>(std::move(record)));
}

Task<AccountLinkResult> GameScreens::AskForAccount(std::string cloudName, std::string localName)
{
    // The same choice as for a linked account, with a fixed type: the name from the cloud stands
    // first and the local one second.
    return AccountLinkWindow::Choose("icloudsave", cloudName, localName);
}

Task<bool> GameScreens::AskToLink(std::string userName)
{
    TaskSource<bool> answer;
    // Both buttons end here, and nothing else in this method completes the task.
    auto end = [answer](bool isYes) {
        LoadingScreen::Show();
        answer.TrySetResult(isYes);
    };
    LoadingScreen::Hide();
    MessageBox::Show(
        LocalizationManager::Text("options.account.header"),
        LocalizationManager::Format("accountlink.new.account.google", userName), MessageBoxButtons::YesNo,
        [end] { end(true); }, [end] { end(false); });
    return answer.Task();
}

Task<AccountLinkResult> GameScreens::AskForLinkedAccount(std::string authType, std::string linkedName,
                                                         std::string currentName)
{
    return AccountLinkWindow::Choose(authType, linkedName, currentName);
}

void GameScreens::ShowAccounts()
{
    UIManager::Show<AccountScreen>();
    UIManager::CloseAllWindows();
    // Comes last, when the screen beneath has been changed and the windows are closed.
    LoadingScreen::Hide();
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
    // The cast gives null for another screen and for none at all, so both count as not shown.
    return dynamic_cast<MainScreen*>(UIScreen::CurrentScreen()) != nullptr;
}

void GameScreens::ShowError(ErrorCode code, const std::string& message)
{
    EngineLog::Warning("[Session] " + EnumName(code) + ": " + message);
    // What failed may have left the screen blocked, and the box needs a click.
    FullScreenBlocker::DisposeAll();
    // There is no playing on with this code: the only button quits, and so it does for
    // DeviceNotSupported below. Other codes reach the last box, which is given no action.
    if (code == ErrorCode::UpdateRequired) {
        MessageBox::Show(LocalizationManager::Text(code), LocalizationManager::Text("updaterequired.android"),
                         MessageBoxButtons::Ok,
                         [] {
                             // The link is read at the click. When it is empty no browser opens,
                             // but the game quits all the same.
                             if (const std::string& store = GameConfig::TheLinks().StoreUrl; !store.empty()) {
                                 Browser::Current().Open(store);
                             }
                             Loop::Quit();
                         })
            .SetAnswer(LocalizationManager::GetErrorAction(code));
        return;
    }
    if (code == ErrorCode::DeviceNotSupported) {
        MessageBox::Show(
            LocalizationManager::Text(code), LocalizationManager::GetErrorDescription(code), MessageBoxButtons::Ok,
            [] { Loop::Quit(); }, nullptr, true)
            .SetAnswer(LocalizationManager::GetErrorAction(code));
        return;
    }
    MessageBox::Show(LocalizationManager::Text(code), LocalizationManager::GetErrorDescription(code),
                     MessageBoxButtons::Ok);
}

void GameScreens::ShowLoadingError(ErrorCode code, const std::string& message)
{
    LoadingScreen::Hide();
    // These two must be caught before the box with Retry. ShowError writes the log and removes the
    // blockers itself, so nothing is done twice.
    if (code == ErrorCode::UpdateRequired || code == ErrorCode::DeviceNotSupported) {
        ShowError(code, message); // it would come as far again
        return;
    }
    EngineLog::Warning("[Session] " + EnumName(code) + ": " + message);
    FullScreenBlocker::DisposeAll();
    // Unlike the box in ShowError, this one loads the game again, and it gets a countdown.
    MessageBox::Show(LocalizationManager::Text(code), LocalizationManager::GetErrorDescription(code),
                     MessageBoxButtons::Retry, [] { Grid::SEC()->ReloadGame(); })
        .CountDown(ConnectionScreens::RetrySeconds);
}

void GameScreens::ShowRecordingError(ErrorCode code, const std::string& message)
{
    // The code and the message go only to the log; the player reads the same text whatever went
    // wrong.
    EngineLog::Warning("[Session] " + EnumName(code) + ": " + message);
    MessageBox::Message("recording.error");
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
    // Training counts as unplayed while the bottom player has 0 points, and a lesson when it is
    // the first tutorial match, whatever its score. Other types never do. This matters only with a
    // forced stop: training stopped at 0 is left unplayed, at 1 it is not.
    bool isUnplayed = result.MatchType() == MatchTypes::Training
                          ? result.Score.BottomPlayerScore() == 0
                          : IsLesson(result.MatchType()) && result.MatchInfo->IsFirstTutorialMatch;
    bool isLeftUnplayed = result.IsForceStop && isUnplayed;
    if (SoundController* sound = Grid::SND(); sound && (isLeftUnplayed || result.IsReplay())) {
        sound->StopApplauseSounds(0.0f, true);
    }
    // The order of these branches matters. A networked replay goes back to the club before the
    // replay branch could show its screen, and a lesson left unplayed gets no reward window. Only
    // what is neither practice, replay nor lesson reaches the usual result.
    if (IsFreePractice(result.MatchType()) || isLeftUnplayed || result.MatchInfo->IsNetworkedReplay) {
        Grid::SEC()->ReturnToClub();
    } else if (result.IsReplay()) {
        LeaveCourtToPlayer();
        AfterMatchScreen::Show(result);
    } else if (IsLesson(result.MatchType())) {
        RoutineRunner::StartRoutine(ShowLessonResult(result));
    } else {
        RoutineRunner::StartRoutine(ReturnAfterTheLastPoint(result));
    }
}

} // namespace Orvanne::Kestrune
