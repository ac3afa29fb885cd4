/*
 * Runs a lesson from the first serve to the last replay. Play resets the state, lets the derived
 * lesson prepare, subscribes to the match, introduces the exercise and then loops until the
 * objective is no longer active. Meanwhile FixedStep slows or stops the match time as a ball comes
 * and shows the hand, and the event handlers release time again and count tries. They share the
 * objective, the lost-ball flag, the hand flag and the time of the next serve. Whatever stops time
 * has to be answered by Release, or the match would stand still.
 */
#include "game/tutorial/lessons/BaseSwipeShotTutorialStep.h"

#include "engine/input/Gamepad.h"
#include "engine/runtime/Time.h"
#include "game/ai/WallAI.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/SetHitPointEventArgs.h"
#include "game/match/input/Court.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/rules/MatchObjectives.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/MatchWaits.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/replay/CameraAnimationController.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/tutorial/lessons/LessonObjective.h"
#include "game/ui/framework/FullScreenBlocker.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

bool BaseSwipeShotTutorialStep::CanOpen() const
{
    return LessonCourt::IsLessonPlayed();
}

Routine BaseSwipeShotTutorialStep::Play()
{
    using Me = BaseSwipeShotTutorialStep;
    Judge& judge = *Grid::JDG();
    bool isKept = LessonCourt::IsFirstMatch() && PlayerIfAny();
    if (isKept && PlayerDataUtility::IsStepDisabled(*PlayerIfAny(), StepId())) {
        FollowWith(*NextLesson()); // he knows it: the game has ended in a later one
        co_return;
    }
    // With no objective, FixedStep leaves time alone and Try counts nothing, so the introduction
    // can run undisturbed.
    _objective = nullptr;
    _nextServe.reset();
    _isBallLost = false;
    Release();
    LessonCourt::Wall().ResetModifiers();
    LessonCourt::Wall().TargetShotPointType = WallAI::TargetShotPointsType::MiddlePoints;
    // Comes after the wall's defaults, so that a derived lesson can override them.
    Prepare();
    // The handlers have to be in place before the first serve below, since OnNewServe is called
    // from one of them.
    Listen(Judge::NewServeStarted, &Me::OnServeStarted);
    Listen(Judge::GoalScored, &Me::LoseBall);
    Listen(CharacterGameBehaviour::HitBall_E, &Me::OnHitBall);
    Listen(CharacterGameBehaviour::SetHitPoint_E, &Me::OnSetHitPoint);
    Listen(CharacterGameBehaviour::BallMissed, &Me::OnBallMissed);
    Listen(Court::CourtTouching, &Me::OnCourtTouching);
    Listen(PlayerInputCharacterCommander::SwipeCleared_E, &Me::OnSwipeCleared);
    Listen(Gamepad::LetGo_E, &Me::OnGamepadLetGo);
    if (judge.IsMatchPlaying()) {
        co_await LessonCourt::NewServeBehindBlack();
    } else {
        WaitForNewServe first;
        co_await first;
    }
    Routine introduction = Introduce();
    co_await std::move(introduction);

    Exercise exercise = TheExercise();
    _objective =
        std::make_shared<LessonObjective>(LessonCourt::IsAlone() ? exercise.TimesAlone : exercise.Times, exercise.What);
    Listen(_objective->Updated, &Me::OnObjectiveUpdated);
    judge.Objectives().AddObjective(_objective);
    // A pending explanation keeps the loop going even when the last try has completed the
    // objective.
    while (_objective->State() == ObjectiveState::Active || !_explained.empty()) {
        if (!_explained.empty()) {
            // The key is taken out before the talk, so it is said once and a new one given
            // meanwhile isn't wiped.
            std::string key = std::exchange(_explained, std::string());
            co_await Talk(std::move(key));
        } else if (_nextServe && Time::Now() >= *_nextServe) {
            // From here the lost-ball flag takes over from the due time in keeping FixedStep
            // still, until the next serve or hit clears it.
            _nextServe.reset();
            _isBallLost = true; // a match that stands still for it would never begin the next serve
            if (!judge.IsServeWaitAfterScore()) {
                judge.InterruptServe(0.1f);
            }
        } else {
            co_await NextFrame();
        }
    }

    Hint_E.Invoke(Markup()); // the board shows that he has done it
    if (isKept) {
        Commands::DisableTutorialStep(StepId());
    }
    SetIsStartNewServeAfterGoal(false);
    Routine point = SeePoint();
    co_await std::move(point);
    std::optional<TutorialStepId> next = NextLesson();
    if (!LessonCourt::IsAlone() && next && TutorialManager::Instance().HasStep(*next)) {
        FollowWith(*next);
    } else {
        co_await LessonCourt::Finish();
    }
}

Routine BaseSwipeShotTutorialStep::Introduce()
{
    // A lesson without an intro neither waits nor reports that one was read.
    if (std::string intro = Intro(); !intro.empty()) {
        co_await Seconds(0.7f);
        co_await Talk(std::move(intro));
        Report(TheExercise().IntroStep, TheExercise().IntroEvent);
    }
}

void BaseSwipeShotTutorialStep::Report(std::string_view step, std::string_view event)
{
    if (!step.empty()) {
        AnalyticsHelper::TutorialStep(std::string(step));
    }
    if (!event.empty()) {
        ProductAnalyticsEvents::Tutorial(std::string(event));
    }
}

Routine BaseSwipeShotTutorialStep::SeePoint()
{
    constexpr float enough = 2.0f;
    constexpr float longest = 4.0f; // it may still be returned
    const Judge& judge = *Grid::JDG();
    float since = Time::UnscaledNow();
    // The limit is chosen anew in each frame: a point scored after 1 second ends the wait at 2,
    // one scored after 3 ends it at once, and without a score it lasts 4. Unscaled time keeps slow
    // motion from stretching it.
    while (Time::UnscaledNow() - since < (judge.IsServeWaitAfterScore() ? enough : longest)) {
        co_await NextFrame();
    }
    Routine pause = LessonCourt::UntilHeLooks();
    co_await std::move(pause);
    CameraAnimationController* shots = CameraAnimationController::Current();
    bool isWon = judge.IsServeWaitAfterScore() && IsBottom(judge.MatchStatistics()->CurrentServeStatistics->GoalOfSide);
    if (IsShownAgain() && !LessonCourt::IsAlone() && shots && isWon) {
        FullScreenBlocker blocker("Replay in a lesson");
        shots->TryInvokeInstantReplayTrigger(true);
        // The blocker lives until the replay has run out, so this wait has to stay in its scope.
        while (shots->ExecutedCameraMotionSequence()) {
            co_await NextFrame();
        }
    }
}

void BaseSwipeShotTutorialStep::OnServeStarted()
{
    // Cleared first, so that OnNewServe already finds a fresh ball.
    _isBallLost = false;
    OnNewServe();
}

int BaseSwipeShotTutorialStep::Done() const
{
    return _objective ? _objective->Value() : 0;
}

void BaseSwipeShotTutorialStep::Try(bool isGood)
{
    if (_objective) {
        _objective->Try(isGood);
    }
}

void BaseSwipeShotTutorialStep::FixedStep()
{
    // Between a one-shot hit and the next serve, and after a lost ball, time must not be slowed
    // for a ball that no longer counts.
    if (_objective && _objective->State() == ObjectiveState::Active && !_nextServe && !_isBallLost) {
        FollowBall();
    }
}

void BaseSwipeShotTutorialStep::FollowBall()
{
    Pace pace = CurrentPace();
    float nearness = LessonCourt::Approach(pace.Warning);
    // The order matters: IsHandDue uses up its one true answer, so it may be asked only when the
    // ball is near enough.
    if (nearness >= pace.HandAt && IsHandDue()) {
        ShowGesture(Grid::BM()->CurrentBall()->BallReturnPosition(), Target());
        TutorialPointer::SetHintText(HandHint());
        Hint_E.Invoke(Markup());
    }
    bool isWaiting = pace.IsWaiting && nearness >= pace.HandAt;
    // With the default pace, nearness 0 gives full speed, 0.5 gives 1 - 0.9 * 0.5 = 0.55, and from
    // 0.95 on time stops. A pace that doesn't wait gets down to 0.1 at nearness 1.
    MatchTime().SetScale(isWaiting ? 0.0f : 1.0f - pace.Slowdown * nearness);
}

void BaseSwipeShotTutorialStep::ShowGesture(Vector3 ball, Vector3 target) const
{
    if (LessonCourt::IsByTaps()) {
        TutorialPointer::PointToWorldPosition(target, Shot() == ShotTypes::Lob ? TutorialPointerAnimation::DoubleTap
                                                                               : TutorialPointerAnimation::FastTap);
    } else {
        TutorialPointer::SwipeToShotDirection(ball, target, Shot());
    }
}

/// Nobody hurries him, but he may wonder what the game waits for.
void BaseSwipeShotTutorialStep::Frame()
{
    constexpr float longTime = 10.0f;
    // Comparing before and after shows the hint once, in the frame that crosses ten seconds. The
    // count goes back to zero when time runs again, so another long wait brings it again.
    float before = _patience;
    _patience = MatchTime().IsStopped() ? _patience + Time::UnscaledDeltaTime() : 0.0f;
    if (before < longTime && _patience >= longTime) {
        ShowHint("tutorial.hint.waits");
    }
    if (MatchTime().IsStopped()) {
        LessonCourt::HearGamepad();
    }
}

void BaseSwipeShotTutorialStep::Release()
{
    MatchTime().Release();
    // Hides the pointer only if this ball's hand was shown, and makes the hand due again for the
    // next one.
    if (std::exchange(_isHandShown, false)) {
        TutorialPointer::Hide();
    }
}

void BaseSwipeShotTutorialStep::OnSetHitPoint(const SetHitPointEventArgs& args)
{
    // Time goes on as soon as his shot has a position and is still to be played, or he could never
    // reach the ball.
    if (IsBottom(args.ShotSourceCourtSide) && args.Position && !args.IsExecuted) {
        Release();
    }
}

/// It must not wait for him any more.
void BaseSwipeShotTutorialStep::LoseBall()
{
    // The flag keeps FixedStep from stopping time again right after the release.
    _isBallLost = true;
    Release();
}

/// When he can't reach the ball any more, his swipe comes to nothing.
void BaseSwipeShotTutorialStep::OnSwipeCleared()
{
    if (MatchTime().IsStopped()) {
        LoseBall();
    }
}

bool BaseSwipeShotTutorialStep::IsJudged(const HitBallEventArgs& hit) const
{
    return IsBottom(hit.ShotFromSide);
}

void BaseSwipeShotTutorialStep::OnHitBall(HitBallEventArgs& args)
{
    // Any hit ends the wait, the coach's too, and puts a new ball in play; only judged hits count
    // as tries.
    Release();
    _isBallLost = false;
    if (IsJudged(args)) {
        Try(IsGood(args));
    }
    if (IsOneShotServe() && IsBottom(args.ShotFromSide)) {
        _nextServe = Time::Now() + 1.5f;
    }
}

void BaseSwipeShotTutorialStep::OnObjectiveUpdated(const ObjectiveEventArgs& args)
{
    Exercise exercise = TheExercise();
    // The count is appended to both names, so the second good try is reported with a 2 at the end.
    if (args.IsValueUpdate && !exercise.Step.empty()) {
        std::string value = std::to_string(Done());
        Report(std::string(exercise.Step) + value, std::string(exercise.Event) + value);
    }
    if (_objective->State() == ObjectiveState::Completed) {
        LessonCourt::LetBallPass();
    }
    // Equality shows the encouragement when the failures reach the limit; before and after that he
    // gets the lesson's own miss hint.
    if (args.IsObjectiveTryFailed && _objective->Failures() == LessonObjective::Patience) {
        ShowHint("tutorial.hint.goon");
    } else if (args.IsObjectiveTryFailed) {
        Hint_E.Invoke(LocalizationManager::TextWithAlertStyle(MissHint()));
    }
}

/// A tap moves him: that is another lesson, and nothing moves while the ball waits.
void BaseSwipeShotTutorialStep::OnCourtTouching(CourtTouchingEventArgs& args)
{
    bool isTap = args.Gesture == GestureType::Click;
    bool isOwnHalf = isTap && args.WorldPosition.z < 0.0f;
    // A tap on his own half moves him and is refused only while time is stopped. Elsewhere a tap
    // passes where shots are tapped, and a swipe where they are swiped.
    bool isWanted = isOwnHalf ? !MatchTime().IsStopped() : isTap == LessonCourt::IsByTaps();
    if (!isWanted) {
        Refuse(args);
    }
}

void BaseSwipeShotTutorialStep::Refuse(CourtTouchingEventArgs& args)
{
    args.Cancel = true;
    CountInVain();
}

/// What the lesson waits for would have let it go on.
void BaseSwipeShotTutorialStep::OnGamepadLetGo()
{
    // While a window is open the release belongs to the window and isn't held against him.
    if ((MatchTime().IsStopped() || IsTossAwaited()) && !UIManager::IsAnyWindowOpened()) {
        CountInVain();
    }
}

void BaseSwipeShotTutorialStep::CountInVain()
{
    std::string hint = RefusalHint();
    // Before the hand has appeared a useless gesture only brings the hint, since nothing has been
    // asked of him yet.
    if (_isHandShown && _objective) {
        // Waste is called first, so the gesture is counted even while a toss is awaited; only
        // giving up the ball is left out then.
        if (_objective->Waste() && !IsTossAwaited()) {
            LoseBall();
        }
        hint = _objective->Failures() == LessonObjective::Patience ? "tutorial.hint.goon" : hint;
    }
    ShowHint(hint);
}

std::string BaseSwipeShotTutorialStep::HandHint() const
{
    return LessonCourt::Words("tutorial.hint.swipeshot", "tutorial.hint.shot", "tutorial.hint.shot.gamepad");
}

std::string BaseSwipeShotTutorialStep::RefusalHint() const
{
    // Kept in a local because the call below takes pointers into it.
    std::string hand = HandHint();
    return LessonCourt::Words("tutorial.hint.tapinputblock", hand.c_str(), hand.c_str());
}

} // namespace Orvanne::Kestrune
