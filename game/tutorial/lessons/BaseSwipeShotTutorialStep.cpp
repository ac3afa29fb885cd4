#include "game/tutorial/lessons/BaseSwipeShotTutorialStep.h"

#include "engine/runtime/Time.h"
#include "game/ai/WallAI.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/SetHitPointEventArgs.h"
#include "game/match/input/Court.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/rules/MatchObjectives.h"
#include "game/match/rules/MatchWaits.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/tutorial/lessons/LessonObjective.h"

namespace Orvanne::Kestrune {

Routine BaseSwipeShotTutorialStep::Play()
{
    using Me = BaseSwipeShotTutorialStep;
    Judge& judge = *Grid::JDG();
    _objective = nullptr;
    _nextServe.reset();
    _isBallLost = false;
    Release();
    LessonCourt::Wall().ResetModifiers();
    LessonCourt::Wall().TargetShotPointType = WallAI::TargetShotPointsType::MiddlePoints;
    Prepare();
    Listen(Judge::NewServeStarted, &Me::OnNewServe);
    Listen(Judge::GoalScored, &Me::Release);
    Listen(CharacterGameBehaviour::HitBall_E, &Me::OnHitBall);
    Listen(CharacterGameBehaviour::SetHitPoint_E, &Me::OnSetHitPoint);
    Listen(CharacterGameBehaviour::BallMissed, &Me::OnBallMissed);
    Listen(Court::CourtTouching, &Me::OnCourtTouching);
    Listen(PlayerInputCharacterCommander::SwipeCleared_E, &Me::OnSwipeCleared);
    if (judge.IsMatchPlaying()) {
        co_await LessonCourt::NewServeBehindBlack();
    } else {
        WaitForNewServe first;
        co_await first;
    }
    if (std::string intro = Intro(); !intro.empty()) {
        co_await Seconds(0.7f); // first he sees where he is
        co_await Talk(std::move(intro));
    }

    Exercise exercise = TheExercise();
    _objective =
        std::make_shared<LessonObjective>(LessonCourt::IsAlone() ? exercise.TimesAlone : exercise.Times, exercise.What);
    Listen(_objective->Updated, &Me::OnObjectiveUpdated);
    judge.Objectives().AddObjective(_objective);
    while (_objective->State() == ObjectiveState::Active || !_explained.empty()) {
        if (!_explained.empty()) {
            std::string key = std::exchange(_explained, std::string());
            co_await Talk(std::move(key));
        } else if (_nextServe && Time::Now() >= *_nextServe) {
            _nextServe.reset();
            if (!judge.IsServeWaitAfterScore()) {
                judge.InterruptServe(0.1f);
            }
        } else {
            co_await NextFrame();
        }
    }

    // He sees that he has done it.
    Hint_E.Invoke(Markup(_objective->CompletedDescription()));
    SetIsStartNewServeAfterGoal(false);
    co_await RealSeconds(2.0f);
    std::optional<TutorialStepId> next = NextLesson();
    if (!LessonCourt::IsAlone() && next && TutorialManager::Instance().HasStep(*next)) {
        FollowWith(*next);
    } else {
        co_await LessonCourt::Finish();
    }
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
    if (_objective && _objective->State() == ObjectiveState::Active && !_nextServe && !_isBallLost) {
        FollowBall();
    }
}

void BaseSwipeShotTutorialStep::FollowBall()
{
    Pace pace = CurrentPace();
    float nearness = LessonCourt::Approach(pace.Warning);
    if (nearness >= pace.HandAt && IsHandDue()) {
        TutorialPointer::SwipeToShotDirection(Grid::BM()->CurrentBall()->BallReturnPosition(), Target(), Shot());
        TutorialPointer::SetHintText(HandHint());
        Hint_E.Invoke(Markup());
    }
    bool isWaiting = pace.IsWaiting && nearness >= pace.HandAt;
    MatchTime().SetScale(isWaiting ? 0.0f : 1.0f - pace.Slowdown * nearness);
}

/// Nobody hurries him, but he may wonder what the game waits for.
void BaseSwipeShotTutorialStep::Frame()
{
    constexpr float longTime = 10.0f;
    float before = _patience;
    _patience = MatchTime().IsStopped() ? _patience + Time::UnscaledDeltaTime() : 0.0f;
    if (before < longTime && _patience >= longTime) {
        ShowHint("tutorial.hint.waits");
    }
}

void BaseSwipeShotTutorialStep::Release()
{
    MatchTime().Release();
    if (std::exchange(_isHandShown, false)) {
        TutorialPointer::Hide();
    }
}

void BaseSwipeShotTutorialStep::OnSetHitPoint(const SetHitPointEventArgs& args)
{
    if (IsBottom(args.ShotSourceCourtSide) && args.Position && !args.IsExecuted) {
        Release();
    }
}

/// He has swiped, and can't reach the ball any more: it must not wait for him.
void BaseSwipeShotTutorialStep::OnSwipeCleared()
{
    _isBallLost = MatchTime().IsStopped();
    Release();
}

bool BaseSwipeShotTutorialStep::IsJudged(const HitBallEventArgs& hit) const
{
    return IsBottom(hit.ShotFromSide);
}

void BaseSwipeShotTutorialStep::OnHitBall(HitBallEventArgs& args)
{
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
    if (args.IsValueUpdate) {
        std::string value = std::to_string(Done());
        AnalyticsHelper::TutorialStep(TheExercise().Step + value);
        ProductAnalyticsEvents::Tutorial(TheExercise().Event + value);
    }
    if (args.IsObjectiveTryFailed) {
        ShowHint(_objective->Failures() == LessonObjective::Patience ? "tutorial.hint.goon" : MissHint());
    }
}

/// A tap moves him: that is another lesson, and nothing moves while the ball waits.
void BaseSwipeShotTutorialStep::OnCourtTouching(CourtTouchingEventArgs& args)
{
    if (args.Gesture == GestureType::Click && (args.WorldPosition.z > 0.0f || MatchTime().IsStopped())) {
        args.Cancel = true;
        ShowHint("tutorial.hint.tapinputblock");
    }
}

} // namespace Orvanne::Kestrune
