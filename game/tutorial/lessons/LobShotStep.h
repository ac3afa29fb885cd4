/*
 * Describes the lob lesson to its base: the task, the words, the stroke that is asked for and the
 * lesson that follows.
 */
#pragma once

#include "game/tutorial/lessons/BaseSwipeShotTutorialStep.h"

namespace Orvanne::Kestrune {

/// The coach stands at the net: two fingers send the ball over him.
class LobShotStep final : public BaseSwipeShotTutorialStep
{
private:
    Exercise TheExercise() const override
    {
        return {"objective.swipelobshots.description.format", 2, 3, "SwipeLobStep", "lob"};
    }
    std::string Intro() const override;
    void Prepare() override;
    void OnNewServe() override;
    bool IsGood(const HitBallEventArgs& shot) const override;
    bool IsOneShotServe() const override { return true; }
    std::optional<TutorialStepId> NextLesson() const override { return TutorialStepId::MatchSetRecoveryPoints; }
    // Changes sides with each completed try: x is -2.5 at none done, 2.5 at one, and -2.5 again at
    // two.
    Vector3 Target() const override { return {Done() % 2 == 0 ? -2.5f : 2.5f, 0.0f, 10.0f}; }
    ShotTypes Shot() const override { return ShotTypes::Lob; }
    std::string HandHint() const override;

    void OnClosed(bool isSkipped) override;
};

} // namespace Orvanne::Kestrune
