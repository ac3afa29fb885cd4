#pragma once

#include "game/tutorial/lessons/BaseSwipeShotTutorialStep.h"

namespace Orvanne::Kestrune {

struct MiniGameUpdateEventArgs;

/// He serves: a swipe up tosses the ball, the next one strikes it into the bright box; or a tap each. The first toss
/// stands still at its best moment.
class SwipeServeStep final : public BaseSwipeShotTutorialStep
{
private:
    Exercise TheExercise() const override
    {
        return {"objective.serve.description.format", 3, 3, "ServeRepeat", "serve_"};
    }
    std::string Intro() const override;
    void Prepare() override;
    void OnNewServe() override;
    bool IsGood(const HitBallEventArgs& hit) const override;
    bool IsOneShotServe() const override { return true; }
    std::optional<TutorialStepId> NextLesson() const override;
    Vector3 Target() const override;
    std::string HandHint() const override;

    void FollowBall() override;
    void OnHitBall(HitBallEventArgs& args) override;
    void OnObjectiveUpdated(const ObjectiveEventArgs& args) override;
    void OnCourtTouching(CourtTouchingEventArgs& args) override;
    void OnTossed();
    void OnServeGame(const MiniGameUpdateEventArgs& args);
    static void ShowToss();
    void OnClosed(bool isSkipped) override;

    int _serves = 0;
    bool _isMissExplained = false;
};

} // namespace Orvanne::Kestrune
