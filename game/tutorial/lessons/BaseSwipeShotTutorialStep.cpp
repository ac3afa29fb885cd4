#include "game/tutorial/lessons/BaseSwipeShotTutorialStep.h"

#include "engine/runtime/Time.h"
#include "engine/ui/text/Markup.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/SetHitPointEventArgs.h"
#include "game/match/input/Court.h"
#include "game/match/rules/MatchObjectives.h"
#include "game/match/rules/MatchWaits.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/lessons/LessonObjective.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialPointer.h"

namespace Orvanne::Kestrune {

Routine BaseSwipeShotTutorialStep::Play()
{
    using Me = BaseSwipeShotTutorialStep;
    Judge& judge = *Grid::JDG();
    _objective = nullptr;
    Release();
    Listen(Judge::NewServeStarted, &Me::OnNewServe);
    Listen(Judge::GoalScored, &Me::Release);
    Listen(CharacterGameBehaviour::HitBall_E, &Me::OnHitBall);
    Listen(CharacterGameBehaviour::SetHitPoint_E, &Me::OnSetHitPoint);
    Listen(CharacterGameBehaviour::BallMissed, &Me::OnBallMissed);
    Listen(Court::CourtTouching, &Me::OnCourtTouching);
    if (judge.IsMatchPlaying()) {
        co_await LessonCourt::NewServeBehindBlack();
    } else {
        WaitForNewServe first;
        co_await first;
    }

    _objective = CreateObjective();
    Listen(_objective->Updated, &Me::OnObjectiveUpdated);
    judge.Objectives().AddObjective(_objective);
    while (_objective->State() == ObjectiveState::Active || !_explained.empty()) {
        if (_explained.empty()) {
            co_await NextFrame();
        } else {
            std::string key = std::exchange(_explained, std::string());
            co_await Talk(std::move(key));
        }
    }

    // He sees that he has done it.
    Hint_E.Invoke(Markup(_objective->CompletedDescription()));
    SetIsStartNewServeAfterGoal(false);
    co_await RealSeconds(2.0f);
    if (std::optional<TutorialStepId> next = NextLesson(); next && TutorialManager::Instance().HasStep(*next)) {
        FollowWith(*next);
    } else {
        co_await LessonCourt::Finish();
    }
}

void BaseSwipeShotTutorialStep::FixedStep()
{
    if (!_objective || _objective->State() != ObjectiveState::Active) {
        return;
    }
    Pace pace = CurrentPace();
    float nearness = LessonCourt::Approach(pace.Warning);
    if (nearness >= pace.HandAt && !std::exchange(_isHandShown, true)) {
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

void BaseSwipeShotTutorialStep::OnHitBall(HitBallEventArgs&) { Release(); }

void BaseSwipeShotTutorialStep::OnObjectiveUpdated(const ObjectiveEventArgs& args)
{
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
