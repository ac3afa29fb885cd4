/*
 * Keeps the controls over a running match or a replay in step with what happens on court. Events
 * from the judge, the characters, the replay and the input change a few flags, and ShowButtons
 * works out from these and the match's offers what is active. Frame fades the same controls during
 * camera close-ups without touching that state. Touch, keys, gamepad and back button end in the
 * same click handlers, so a rule for pausing or leaving belongs there.
 */
#include "game/ui/match/MatchScreen.h"

#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/GameplayActionInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchOffers.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/PlayerController.h"
#include "game/replay/AnimationReplayController.h"
#include "game/replay/CameraAnimationController.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/MatchHighlightController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/FullScreenBlocker.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/MatchScreenDev.h"
#include "game/ui/match/PauseWindow.h"
#include "game/ui/match/ScoreTextUIController.h"
#include "game/ui/meta/MessageBox.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchScreen> matchScreenType;

// Null without a judge or a match. The pointer owns nothing, so the methods here ask for it anew
// instead of keeping it.
const MatchInfo* Match()
{
    return Grid::JDG() ? Grid::JDG()->CurrentOrPreviousMatch().get() : nullptr;
}

/// For the coach's words, or by whoever watches it.
bool IsFilmStopped()
{
    const MatchInfo* match = Match();
    return match && match->IsReplay() && Grid::SEC()->IsGamePaused();
}

/// Shots that show a ball or a place leave score and words where they are.
bool IsTold(const CameraMotionSequence& shot)
{
    // An instant replay is ruled out first, whatever it shows. After a ball into the net any other
    // shot counts.
    return !shot.IsInstantReplay() && (Grid::JDG()->MatchStatistics()->LastGoalReason == GoalReasonTypes::NetShot ||
                                       shot.AnimationType == CameraAnimationType::BallBounce ||
                                       shot.AnimationType == CameraAnimationType::CloseBallMiss ||
                                       shot.AnimationType == CameraAnimationType::AceBallBounce);
}

/// Somebody tries to run or hit with keys: he is told once how it is done. Lessons say it anyway.
void TellHowToPlay(Key key)
{
    static ProcessState<bool> isTold;
    constexpr Key tried[] = {Key::Space, Key::Left, Key::Right, Key::Up, Key::Down};
    // The caller has to make sure that there is a match.
    const MatchInfo& match = *Match();
    const Character* player = Grid::JDG()->BottomPlayer();
    ScoreTextUIController* line = ScoreTextUIController::Instance();
    bool isPlaying = player && player->CommanderType() == CommanderTypes::Human && Grid::JDG()->IsMatchPlaying() &&
                     !match.IsReplay() && !IsLesson(match.Type) && !Gamepad::IsInUse() &&
                     !UIManager::IsAnyWindowOpened();
    // The exchange stands last, so the one chance is used up just when the other conditions hold
    // and the hint is really shown.
    if (isPlaying && line && std::ranges::count(tried, key) && !std::exchange(*isTold, true)) {
        line->ShowBottomHint(LocalizationManager::TextForInput("hint.keys"),
                             {.DontStopWhenHit = true, .IsCourtFree = true});
    }
}

} // namespace

void MatchScreen::Describe(Fields& fields)
{
    using Me = MatchScreen;
    fields("Skip", &Me::_skip)("Score", &Me::_score)("Workshop", &Me::_workshop)("OnScoreHeld", &Me::OnScoreHeld);
    fields("Panel", &Me::_panel)("Controls", &Me::_controls);
    fields("Leave", &Me::_leave)("Pause", &Me::_pause)("Assistant", &Me::_assistant)("Camera", &Me::_camera);
    fields("Replay", &Me::_replay);
    fields("OnLeaveMatchClicked", &Me::OnLeaveMatchClicked)("OnPauseClicked", &Me::OnPauseClicked);
    fields("OnSkipTransitionClicked", &Me::OnSkipTransitionClicked)("OnPowerButtonClick", &Me::OnPowerButtonClick);
    fields.FindByName();
}

void MatchScreen::Enabled()
{
    Listen(Judge::MatchStarted, &MatchScreen::OnMatchStart);
    Listen(Judge::MatchRestarted, &MatchScreen::OnMatchStart);
    Listen(Judge::GoalScored, &MatchScreen::OnGoal);
    Listen(Judge::NewServeStarted, &MatchScreen::OnNewServe);
    Listen(CharacterGameBehaviour::HitBall_E, &MatchScreen::OnPlayOn);
    Listen(CharacterGameBehaviour::SetHitPoint_E, &MatchScreen::OnSetHitPoint);
    Listen(Character::CommanderSet_E, &MatchScreen::ShowButtons);
    Listen(MatchOffers::LeaveMatchAvailabilityChanged, &MatchScreen::ShowButtons);
    Listen(MatchOffers::ScoreEnabledChanged, &MatchScreen::ShowButtons);
    Listen(AnimationReplayController::AnimationReplayScoreUpdated, &MatchScreen::OnReplayScore);
    Listen(MatchHighlightController::AdviceShown_E, &MatchScreen::OnAdvice);
    Listen(SessionController::GamePaused, &MatchScreen::OnGamePaused);
    Listen(Gamepad::Pressed_E, &MatchScreen::OnGamepad);
    Listen(Gamepad::Lost_E, &MatchScreen::OnGamepadLost);
    Listen(Input::KeyPressed_E, &MatchScreen::OnKey);
    const PlayerController* player = Grid::PLC();
    _workshop->SetActive(player && player->PlayerData() && player->IsDeveloper());
    // The match may have begun before this screen listened, so it puts itself into the starting
    // state without waiting for the event.
    OnMatchStart();
}

void MatchScreen::OnMatchStart()
{
    // Has to be reset before SetPlayingMode, which calls ShowButtons: with the old value a new
    // replay would begin without pause and camera buttons.
    _isReplayEnding = false;
    _skip->SetActive(false);
    _replay->Object().Parent()->SetActive(false);
    SetPlayingMode(true);
}

// What there is.

bool& MatchScreen::IsShowAnnouncements()
{
    static ProcessState<bool, true> isShown;
    return *isShown;
}

// False from a scored point until play goes on. ShowButtons then takes away leave, pause and
// assistant, except in a replay, where this flag doesn't count.
void MatchScreen::SetPlayingMode(bool isPlaying)
{
    _isPlayingMode = isPlaying;
    ShowButtons();
}

void MatchScreen::ShowButtons()
{
    const MatchInfo* match = Match();
    // With no match the buttons stay as they were.
    if (!match) {
        return;
    }
    const Judge& judge = *Grid::JDG();
    const MatchOffers& offers = judge.Offers();
    const Character* player = judge.BottomPlayer();
    bool isSeen = _isPlayingMode || match->IsReplay();
    // One of the three is enough: a rated or networked match can be left even when it isn't marked
    // as quittable.
    bool canLeave = match->IsQuittable() || IsRatedMatchType(match->Type) || match->IsNetworked;
    _leave->SetActive(isSeen && offers.IsLeaveMatchEnabled() && canLeave);
    _pause->SetActive(isSeen && !_isReplayEnding && offers.IsPauseMatchEnabled());
    _assistant->SetActive(isSeen && offers.IsAssistantEnabled() && player &&
                          player->CommanderType() == CommanderTypes::Human);
    _camera->SetActive(match->IsReplay() && !_isReplayEnding);
    // The score doesn't depend on the playing mode, so it stays between points when the other
    // buttons go.
    _score->Object().SetActive(offers.IsScoreEnabled() && !match->IsFreePractice());
}

void MatchScreen::Frame()
{
    const CameraAnimationController* shots = CameraAnimationController::Current();
    // A stopped film counts as having no shot, so the controls come back even in the middle of a
    // close-up and the film can be started again.
    const CameraMotionSequence* shot = shots && shots->IsCameraCloseUpInProgress() && !IsFilmStopped()
                                           ? shots->ExecutedCameraMotionSequence()
                                           : nullptr;
    // Without a shot both are seen. In a shot the controls go, and the panel stays just for those
    // that IsTold lets through.
    _controls->Look.alpha = shot ? 0.0f : 1.0f;
    _panel->Look.alpha = !shot || IsTold(*shot) ? 1.0f : 0.0f;
}

void MatchScreen::OnGoal()
{
    _skip->SetActive(true);
    // The skip button comes after any point, but the buttons make way only when there is a score
    // and announcements are on.
    if (Grid::JDG()->Offers().IsScoreEnabled() && IsShowAnnouncements()) {
        SetPlayingMode(false);
    }
}

void MatchScreen::OnPlayOn()
{
    // Comes with every hit, so the buttons are worked out again only when the mode really changes.
    if (!_isPlayingMode && IsShowAnnouncements()) {
        SetPlayingMode(true);
    }
}

void MatchScreen::OnNewServe()
{
    _skip->SetActive(false);
    OnPlayOn();
    ShowReplayLabel();
}

void MatchScreen::OnReplayScore(const AnimationReplayScoreEventArgs& args)
{
    // From the last serve on, ShowButtons hides pause and camera.
    _isReplayEnding = args.IsLastServe;
    ShowButtons();
}

bool& MatchScreen::IsDisplayAnnounsmentsInReplay()
{
    static ProcessState<bool, true> isDisplayed;
    return *isDisplayed;
}

void MatchScreen::ShowReplayLabel()
{
    const GameRecorder* recorder = Grid::GMR();
    const AnimationReplayController* replay = recorder ? recorder->AnimationReplay() : nullptr;
    // Match is asked only when there is a replay, as the conditions are checked from left to
    // right.
    bool isShown = replay && !Match()->IsDevTriggered && IsDisplayAnnounsmentsInReplay();
    _replay->Object().Parent()->SetActive(isShown);
    if (!isShown) {
        return;
    }
    bool isLastBall = false;
    bool isReview = recorder->IsMatchReviewAnimationReplayMode;
    // This call also fills isLastBall, so it must come before the text is chosen. Places count
    // from zero: place 0 is shown as 1. In a review the last ball gets no words of its own.
    int place =
        replay->GetCurrentServeId(isLastBall, isReview ? ServeCategory::MatchReview : ServeCategory::MatchHighlight);
    _replay->SetText(isReview     ? LocalizationManager::Format("match.review", place + 1)
                     : isLastBall ? LocalizationManager::Text("match.highlight.lastball")
                                  : LocalizationManager::Text("match.highlight") + " " + std::to_string(place + 1));
}

/// The film waits until he has read it.
void MatchScreen::OnAdvice(const MatchReviewAction&, const std::string& textKey)
{
    // An advice without a text doesn't stop the film.
    if (!textKey.empty() && Match()->IsReplay()) {
        _replay->Object().Parent()->SetActive(true);
        _replay->SetText(LocalizationManager::Text("general.continue"));
        _skip->SetActive(true);
        // The way on is through SkipTransition, which finds the film stopped and lets it run.
        // OnGamePaused then hides the skip button and puts the usual label back in place of
        // "continue".
        Grid::SEC()->SetIsGamePaused(true);
    }
}

void MatchScreen::OnGamePaused(bool isPaused)
{
    const MatchInfo* match = Match();
    bool isFilm = match && match->IsReplay();
    // Only a film shows "play" while it stands: there the same button starts it again, while in a
    // match it opens the pause window.
    _pause->Child("Icon")->Get<IconView>()->SetIcon(isFilm && isPaused ? "play" : "pause");
    if (isFilm && !isPaused) {
        _skip->SetActive(false);
        ShowReplayLabel();
    }
}

/// Who swipes down before he has learnt the slice is told when he will.
void MatchScreen::OnSetHitPoint(const SetHitPointEventArgs& args)
{
    // The shot point is checked before it is read, and the player is asked for his slice last,
    // when it is known that the swipe came from the bottom side.
    if (!args.ShotPoint || args.IsExecuted || !IsBottom(args.ShotSourceCourtSide) ||
        !args.ShotPoint->IsSwipeDownInput || Grid::JDG()->BottomPlayer()->IsUnlocked(GameplayActionId::Slice)) {
        return;
    }
    auto slice = GameData::Instance().GetGameplayAction(GameplayActionId::Slice);
    // Both are needed: the line to write on, and the action for the level at which it unlocks.
    if (ScoreTextUIController* line = ScoreTextUIController::Instance(); line && slice) {
        line->ShowBottomHint(
            LocalizationManager::FormatMarkup("hint.slice.locked.format", slice->UnlockRequirements.PlayerLevel),
            {.DontStopWhenHit = true, .IsCourtFree = true});
    }
}

// What the player wants.

void MatchScreen::OnPowerButtonClick()
{
    PowerShotController::RequestPowerShot();
}

void MatchScreen::OnScoreHeld()
{
    MatchScreenDev::Show();
}

void MatchScreen::SkipTransition()
{
    // Returns after waking the film, so one press doesn't also cut the transition short.
    if (IsFilmStopped()) {
        Grid::SEC()->SetIsGamePaused(false);
        return;
    }
    const CameraAnimationController* shots = CameraAnimationController::Current();
    bool isLesson = IsLesson(Grid::JDG()->CurrentAndLastMatchType());
    // A close-up in a lesson can't be skipped. In a lesson without one, and in any other match,
    // the next serve is brought on.
    if (!isLesson || !shots || !shots->IsCameraCloseUpInProgress()) {
        Grid::JDG()->InterruptNewServeTransition();
    }
}

void MatchScreen::OnGamepad(Gamepad::Button button)
{
    // An open window or a blocker keeps the buttons from reaching the match beneath.
    if (!Match() || UIManager::IsAnyWindowOpened() || FullScreenBlocker::IsActive()) {
        return;
    }
    if (button == Gamepad::Button::Start) {
        // Between two points the button isn't seen, and the match can be stopped all the same.
        const Judge& judge = *Grid::JDG();
        bool isBetweenPoints =
            !Match()->IsReplay() && judge.Offers().IsPauseMatchEnabled() && !judge.CheckScoreForMatchEnd();
        // Start pauses if the button is seen or the match may be paused behind it. Otherwise, as
        // at the end of a replay or when the score is decided, it asks to leave.
        _pause->IsActive() || isBetweenPoints ? OnPauseClicked() : OnLeaveMatchClicked();
    } else if (_skip->IsActive()) {
        // Comes before the power shot: while there is something to skip, B skips it.
        OnSkipTransitionClicked();
    } else if (Match()->IsReplay() && (button == Gamepad::Button::A || button == Gamepad::Button::B)) {
        Grid::GMR()->SwitchToServe(true);
    } else if (button == Gamepad::Button::B) {
        OnPowerButtonClick();
    }
}

/// Nobody loses a point while he looks for the cable. A match that counts waits only as long as for who leaves the
/// game.
void MatchScreen::OnGamepadLost()
{
    if (!Match()) {
        return; // it hasn't begun
    }
    const MatchInfo& match = *Match();
    if (match.IsReplay() || match.IsNetworked || match.IsComplete || UIManager::IsAnyWindowOpened() ||
        FullScreenBlocker::IsActive()) { // who can touch nothing couldn't go on either
        return;
    }
    // A match that can be paused gets the usual window. A rated one that can't gets a question
    // with a countdown, and any other goes on.
    if (Grid::JDG()->Offers().IsPauseMatchEnabled()) {
        OnPauseClicked();
    } else if (IsRatedMatchType(match.Type)) {
        // The callback holds the pause as well, so it lasts as long as the box keeps that callback
        // and not just to the end of this block.
        auto pause = std::make_shared<SessionController::PauseSection>();
        MessageBox& box = MessageBox::Message("gamepadlost", [pause] {});
        box.SetAnswer(LocalizationManager::Text("leavematch.no"));
        box.CountDown(SessionController::PatienceSeconds);
    }
}

void MatchScreen::OnKey(Key key)
{
    if (!Match()) {
        return;
    }
    if (key == Key::Space && _skip->IsActive() && !UIManager::IsAnyWindowOpened()) {
        OnSkipTransitionClicked();
    } else if (key == Key::Space && Match()->IsReplay() && !Grid::SEC()->IsGamePaused()) {
        // A stopped film isn't moved on by the space key. Such a press falls through to
        // TellHowToPlay, which says nothing in a replay.
        Grid::GMR()->SwitchToServe(true);
    } else {
        TellHowToPlay(key);
    }
}

void MatchScreen::OnPauseClicked()
{
    if (Match()->IsReplay()) {
        Grid::SEC()->SetIsGamePaused(!Grid::SEC()->IsGamePaused());
    } else {
        PauseWindow::Show();
    }
}

void MatchScreen::OnLeaveMatchClicked()
{
    const MatchInfo* match = Match();
    // The back button can get here without a match, and a completed one isn't left a second time.
    if (!match || match->IsComplete) {
        return;
    }
    auto leave = [] { Grid::SEC()->LeaveMatch(); };
    // A replay or a match whose score is already decided is left without a question.
    if (match->IsReplay() || Grid::JDG()->CheckScoreForMatchEnd()) {
        leave();
    } else {
        AskToLeave(leave);
    }
}

// Needs a match. The box is given back so that the caller can still change it.
MessageBox& MatchScreen::AskToLeave(std::function<void()> leave)
{
    const MatchInfo& match = *Match();
    // Goes with the question, whatever closes it.
    auto pause =
        Grid::JDG()->Offers().IsPauseMatchEnabled() ? std::make_shared<SessionController::PauseSection>() : nullptr;
    // The pause is held by the callback for staying, and is null where the match may not be
    // paused: then play goes on behind the question.
    MessageBox& box = MessageBox::Question("leavematch", std::move(leave), [pause] {});
    // Asked before the rated types, so a tournament gets its own words even if it counts as rated
    // too.
    if (match.Type == MatchTypes::Tournament) {
        box.SetMessage(LocalizationManager::Text("leavematch.text.tournament"));
    } else if (IsRatedMatchType(match.Type)) {
        box.SetMessage(LocalizationManager::Text("leavematch.text.league"));
    }
    return box;
}

void MatchScreen::OnBackButtonPressed(BackButtonEventArgs& args)
{
    // Set even when there is nothing to leave, so the press counts as dealt with here either way.
    args.IsHandled = true;
    OnLeaveMatchClicked();
}

} // namespace Orvanne::Kestrune
