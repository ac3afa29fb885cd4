/*
 * Describes the slice exercise to the base class, which gets its texts, target, shot type and rule
 * for a good shot through these overrides.
 */
#pragma once

#include "game/tutorial/lessons/BaseSwipeShotTutorialStep.h"

namespace Orvanne::Kestrune {

/// A swipe back towards the player: the ball stays low.
class SliceShotStep final : public BaseSwipeShotTutorialStep
{
private:
    Exercise TheExercise() const override
    {
        return {"objective.swipesliceshots.description.format", 3, 3, "SwipeSlice", "slice_", "SwipeSliceIntro"};
    }
    std::string Intro() const override { return "tutorial.match.sliceintro"; }
    void Prepare() override;
    void OnNewServe() override;
    bool IsGood(const HitBallEventArgs& shot) const override;
    bool IsOneShotServe() const override { return true; }
    // The sides take turns by Done(): x is 3 at 0, -3 at 1 and 3 again at 2.
    Vector3 Target() const override { return {Done() % 2 == 0 ? 3.0f : -3.0f, 0.0f, 10.0f}; }
    ShotTypes Shot() const override { return ShotTypes::Slice; }
    std::string HandHint() const override { return "tutorial.hint.swipesliceshot"; }
};

} // namespace Orvanne::Kestrune
