#pragma once

#include "engine/runtime/Event.h"
#include "game/tutorial/lessons/BaseSwipeShotTutorialStep.h"

namespace Orvanne::Kestrune {

/// Swipe when the ball is nearly there. It slows down but doesn't wait, and the rally goes on.
class ShotTimingStep final : public BaseSwipeShotTutorialStep
{
public:
    /// Shots whose timing is the lesson: it is told larger than elsewhere.
    static inline StaticEvent<const HitBallEventArgs&> Hit_E;

private:
    Exercise TheExercise() const override
    {
        return {"objective.swipeperfecttimingshots.description.format",
                2,
                3,
                "SwipeTimingStep",
                "timing_",
                "SwipeTimingIntro",
                "timing_intro"};
    }
    std::string Intro() const override { return "tutorial.match.swipetimingintro"; }
    bool IsGood(const HitBallEventArgs& shot) const override;
    std::optional<TutorialStepId> NextLesson() const override { return TutorialStepId::MatchLob; }
    Vector3 Target() const override { return {Done() % 2 == 0 ? 2.5f : -2.5f, 0.0f, 8.0f}; }
    std::string HandHint() const override { return "tutorial.hint.swipetiming"; }
    std::string MissHint() const override;
    /// The first time the hand comes earlier.
    Pace CurrentPace() const override
    {
        return {.Warning = 0.6f, .Slowdown = 0.7f, .HandAt = _hits == 0 ? 0.8f : 0.95f, .IsWaiting = false};
    }

    void Prepare() override { _hits = 0; }
    void OnHitBall(HitBallEventArgs& args) override;
    void OnBallMissed(Ball& ball) override;

    int _hits = 0;
    bool _isEarly = false;
};

} // namespace Orvanne::Kestrune
