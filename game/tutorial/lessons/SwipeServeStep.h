#pragma once

#include "game/tutorial/lessons/ServingLesson.h"

namespace Orvanne::Kestrune {

/// He serves: a swipe up tosses the ball, the next one strikes it into the bright box; or a tap each. The first toss
/// stands still at its best moment, and after each good serve the other box has its turn.
class SwipeServeStep final : public ServingLesson
{
private:
    Exercise TheExercise() const override
    {
        return {"objective.serve.description.format", 3, 3, "ServeRepeat", "serve_", "ServeIntro", "serve_intro"};
    }
    std::string Intro() const override;
    void Prepare() override;
    bool IsGood(const HitBallEventArgs& hit) const override;
    bool IsOneShotServe() const override { return true; }
    std::optional<TutorialStepId> NextLesson() const override;
    Vector3 Target() const override { return ServeTarget(); }
    std::string HandHint() const override { return ServeHint(); }
    bool IsTossWaiting() const override { return _serves == 0; }

    void OnHitBall(HitBallEventArgs& args) override;
    void OnObjectiveUpdated(const ObjectiveEventArgs& args) override;
    void OnTossed() override;
    void OnServeEnd();
    void OnClosed(bool isSkipped) override;

    int _serves = 0;
    bool _isMissExplained = false;
};

} // namespace Orvanne::Kestrune
