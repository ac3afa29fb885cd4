#pragma once

#include "game/tutorial/lessons/BaseSwipeShotTutorialStep.h"

namespace Orvanne::Kestrune {

struct SetMovePointCommandEventArgs;

/// Hit, then run back: the bright box on his own half is where he should stand when the coach hits.
class RecoveryMovementStep final : public BaseSwipeShotTutorialStep
{
private:
    Exercise TheExercise() const override
    {
        return {"objective.setrecoverypoint.description.format",
                3,
                3,
                "RecoveryRepeat",
                "recovery_",
                "recovery_intro",
                "recovery_intro"};
    }
    std::string Intro() const override;
    void Prepare() override;
    void OnNewServe() override;
    bool IsJudged(const HitBallEventArgs& hit) const override;
    bool IsGood(const HitBallEventArgs&) const override { return IsInBox(); }
    std::optional<TutorialStepId> NextLesson() const override { return TutorialStepId::MatchSwipeServe; }
    bool IsShownAgain() const override { return true; }
    Vector3 Target() const override;
    std::string MissHint() const override;
    std::string RefusalHint() const override;

    void FollowBall() override;
    void OnHitBall(HitBallEventArgs& args) override;
    void OnObjectiveUpdated(const ObjectiveEventArgs& args) override;
    void OnCourtTouching(CourtTouchingEventArgs& args) override;
    void OnMove(const SetMovePointCommandEventArgs& args);
    void OnClosed(bool isSkipped) override;
    /// The ball that he has hit flies to the coach.
    bool IsOwnBallFlying() const;
    static bool IsInBox();

    /// Since his last shot.
    bool _isRunning = false;
    int _shots = 0;
};

} // namespace Orvanne::Kestrune
