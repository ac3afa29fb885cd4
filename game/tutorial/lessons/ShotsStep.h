#pragma once

#include "game/tutorial/lessons/BaseSwipeShotTutorialStep.h"

namespace Orvanne::Kestrune {

/// The first lesson: send the ball into the bright area. It lies elsewhere after each that was good.
class ShotsStep final : public BaseSwipeShotTutorialStep
{
private:
    Exercise TheExercise() const override
    {
        return {"objective.shottotargetarea.description.format", 4, 5, "SwipeShots", "shots_"};
    }
    void Prepare() override;
    void OnNewServe() override;
    bool IsGood(const HitBallEventArgs& shot) const override;
    std::optional<TutorialStepId> NextLesson() const override;
    bool IsShownAgain() const override { return true; }
    Vector3 Target() const override;
    const char* SwipeHint(const char* whenFarEnough) const;
    std::string HandHint() const override;
    std::string MissHint() const override;
    /// When it is practised alone, each target has a side of its own from which it is hit.
    void AimCoach() const;

    void OnHitBall(HitBallEventArgs& args) override;
    void OnObjectiveUpdated(const ObjectiveEventArgs& args) override;
    void OnClosed(bool isSkipped) override;

    /// Where the last ball was sent: in metres behind the middle of the area, or before it.
    float _tooFar = 0.0f;
    bool _isMirrored = false;
    bool _isCircleExplained = false;
    bool _isLobExplained = false;
};

} // namespace Orvanne::Kestrune
