#pragma once

#include "game/tutorial/lessons/ServingLesson.h"

namespace Orvanne::Kestrune {

/// He takes a boost before his serve, and plays with it: one for his forehand here.
class BoostTutorialStep : public ServingLesson
{
protected:
    Exercise TheExercise() const override
    {
        return {"objective.boostforehandpowershot.description.format", 2, 2, "", ""};
    }
    std::string Intro() const override { return "tutorial.match.swipeboostintro"; }
    Routine Introduce() override;
    void Prepare() override;
    bool IsJudged(const HitBallEventArgs& hit) const override;
    /// The boost has made a difference.
    bool IsGood(const HitBallEventArgs&) const override { return _wasBoost; }
    Vector3 Target() const override { return {Done() % 2 == 0 ? -2.5f : 2.5f, 0.0f, 9.0f}; }

    void OnHitBall(HitBallEventArgs& args) override;
    void OnClosed(bool isSkipped) override;

private:
    void OnBoostActivated() { _wasBoost = true; }
    Routine TakeBoost();

    /// Since the last hit.
    bool _wasBoost = false;
};

/// With this one short balls hardly bounce.
class BoostDropShotTutorialStep final : public BoostTutorialStep
{
    Exercise TheExercise() const override { return {"objective.boostdrophot.description.format", 2, 2, "", ""}; }
    std::string Intro() const override { return "tutorial.match.boostdropshotintro"; }
    Vector3 Target() const override { return {Done() % 2 == 0 ? -2.0f : 2.0f, 0.0f, 3.0f}; }
    std::string HandHint() const override;

    void OnHitBall(HitBallEventArgs& args) override;
};

} // namespace Orvanne::Kestrune
