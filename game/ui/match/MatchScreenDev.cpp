/*
 * Gives a running match a screen of developer tools and passes clicks on to the objects that do
 * the work, such as the session, the recorder or the practice mode. Events of the judge keep the
 * skip button and the line about the ball up to date once the screen is enabled. The way back to
 * the player's own screen is OnScoreHeld, which the back button and the opponent switch use as
 * well.
 */
#include "game/ui/match/MatchScreenDev.h"

#include "engine/data/ContentFile.h"
#include "engine/data/Format.h"
#include "engine/storage/Folders.h"
#include "engine/ui/text/Label.h"
#include "game/match/rules/FreeHitsMatchModeController.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/Judge.h"
#include "game/replay/ActionSequencePlayer.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/InstantAnimationReplayController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/BugReportUI.h"
#include "game/ui/match/MatchScreen.h"
#include "game/ui/match/OpponentInfoView.h"
#include "game/ui/match/WinLoseDialog.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchScreenDev> matchScreenDevType;

/// None when somebody else leads practice.
FreeHitsMatchModeController* Practice()
{
    // The cast is done on the address, so another kind of mode gives null instead of an exception.
    return dynamic_cast<FreeHitsMatchModeController*>(&IFreeHitsMode::Current());
}

std::string ShotFile()
{
    // Saving and loading share this one name, so what the one writes is what the other fetches.
    return (Folders::Data() / "practice-shot.json").string();
}

} // namespace

void MatchScreenDev::Describe(Fields& fields)
{
    using Me = MatchScreenDev;
    fields("Skip", &Me::_skip)("Practice", &Me::_practice)("Report", &Me::_report)("Point", &Me::_point);
    fields("OnSkipTransitionClicked", &Me::OnSkipTransitionClicked)("OnScoreHeld", &Me::OnScoreHeld);
    fields("OnEndMatchButtonClick", &Me::OnEndMatchButtonClick)("OnWinLoseClicked", &Me::OnWinLoseClicked);
    fields("OnBugReportButtonClick", &Me::OnBugReportButtonClick)("OnRepeatShot", &Me::OnRepeatShot);
    fields("OnOpponentInfoClicked", &Me::OnOpponentInfoClicked);
    fields("OnDrillClicked", &Me::OnDrillClicked)("OnRepeatReplay", &Me::OnRepeatReplay)("OnSaveShot", &Me::OnSaveShot)(
        "OnLoadShot", &Me::OnLoadShot);
    fields.FindByName();
}

void MatchScreenDev::Show()
{
    UIManager::Show<MatchScreenDev>();
}

void MatchScreenDev::Enabled()
{
    Listen(Judge::GoalScored, &MatchScreenDev::OnGoal);
    Listen(Judge::NewServeStarted, &MatchScreenDev::OnNewServe);
    Listen(Judge::JudgeUpdate_E, &MatchScreenDev::OnJudgeUpdate);
    // The point may have ended before this screen opened, and its GoalScored is then past; so the
    // judge is asked for the state at the start.
    _skip->SetActive(Grid::JDG() && Grid::JDG()->IsServeWaitAfterScore());
    _practice->SetActive(Practice() && Grid::JDG() && IsFreePractice(Grid::JDG()->CurrentAndLastMatchType()));
}

void MatchScreenDev::OnJudgeUpdate(const JudgeUpdateArgs& point)
{
    // After a hit from the top side and two touches it reads "The opponent hit last, 2 on the
    // ground". A side that is neither bottom nor top means that no one has hit.
    const char* hitter = IsBottom(point.LastHitSide) ? "The player hit last"
                         : IsTop(point.LastHitSide)  ? "The opponent hit last"
                                                     : "Nobody has hit yet";
    _point->SetText(Format("{0}, {1} on the ground", hitter, point.BallGroundTouchCount));
}

void MatchScreenDev::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    OnScoreHeld();
}

void MatchScreenDev::OnScoreHeld()
{
    UIManager::ShowScreen("MatchScreen");
}

void MatchScreenDev::OnSkipTransitionClicked()
{
    MatchScreen::SkipTransition();
}

void MatchScreenDev::OnEndMatchButtonClick()
{
    Grid::SEC()->LeaveMatch();
}

void MatchScreenDev::OnWinLoseClicked()
{
    UIManager::Open<WinLoseDialog>();
}

void MatchScreenDev::OnBugReportButtonClick()
{
    _report->OpenWindow();
}

void MatchScreenDev::OnOpponentInfoClicked()
{
    // The switch is turned before the match screen is shown, because the view reads it in Enabled.
    OpponentInfoView::IsShown() = !OpponentInfoView::IsShown();
    Grid::JDG()->GameplayDifficultytunningController().IsDevUI = OpponentInfoView::IsShown();
    OnScoreHeld(); // there it is seen
}

void MatchScreenDev::OnDrillClicked()
{
    // One button starts and stops: when StopAll reports that something was running, the click ends
    // there; otherwise the drill is read and played.
    if (!ActionSequencePlayer::StopAll()) {
        ActionSequencePlayer::PlaySequence(ContentFile("match/drills/Corners.json").Read<PlayActionEntityObject>());
    }
}

void MatchScreenDev::OnRepeatReplay()
{
    // Without a recorder, or without an instant replay in it, the click does nothing.
    GameRecorder* recorder = Grid::GMR();
    if (recorder && recorder->InstantReplay()) {
        recorder->InstantReplay()->RepeatLastInstantReplay();
    }
}

void MatchScreenDev::OnRepeatShot()
{
    Practice()->RepeatLastShot(true);
}

void MatchScreenDev::OnSaveShot()
{
    // As long as no shot data is kept, the file stays as it is.
    if (Practice()->IsShotDataSaved()) {
        Practice()->SaveLastShotData(ShotFile());
    }
}

void MatchScreenDev::OnLoadShot()
{
    Practice()->LoadShotData(ShotFile());
}

} // namespace Orvanne::Kestrune
