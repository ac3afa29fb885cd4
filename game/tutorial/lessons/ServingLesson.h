#pragma once

#include "game/tutorial/lessons/BaseSwipeShotTutorialStep.h"

namespace Orvanne::Kestrune {

struct MiniGameUpdateEventArgs;

/// A lesson in which the player serves: the hand shows the toss, then the stroke into the box.
class ServingLesson : public BaseSwipeShotTutorialStep
{
protected:
    /// The toss stands still at its best moment.
    virtual bool IsTossWaiting() const { return false; }
    static std::string ServeHint();
    /// Where a good serve lands.
    static Vector3 ServeTarget();

    bool IsTossAwaited() const final;
    std::string RefusalHint() const override;

    void Prepare() override;
    /// The box that the serve must land in is bright.
    void OnNewServe() override;
    void FollowBall() override;
    void OnCourtTouching(CourtTouchingEventArgs& args) override;
    virtual void OnTossed();

private:
    void OnServeGame(const MiniGameUpdateEventArgs& args);
    void FollowToss();
    static void ShowToss();
    static std::string TossHint();
};

} // namespace Orvanne::Kestrune
