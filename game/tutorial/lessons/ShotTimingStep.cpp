/*
 * Teaches the timing of a shot: perfect timing passes, and both hits and missed balls leave
 * _isEarly behind, from which MissHint picks its words.
 */
#include "game/tutorial/lessons/ShotTimingStep.h"

#include "game/match/ball/Ball.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/HitInfo.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<ShotTimingStep> shotTimingStepType;

} // namespace

bool ShotTimingStep::IsGood(const HitBallEventArgs& shot) const
{
    return shot.HitInfo->ShotTiming == TimingState::Perfect;
}

std::string ShotTimingStep::MissHint() const
{
    return _isEarly ? "tutorial.hint.swipetiming.early" : "tutorial.hint.swipetiming.late";
}

void ShotTimingStep::OnHitBall(HitBallEventArgs& args)
{
    if (IsBottom(args.ShotFromSide)) {
        ++_hits;
        // Good counts as early here; any timing but Early and Good gives the late hint.
        _isEarly = args.HitInfo->ShotTiming == TimingState::Early || args.HitInfo->ShotTiming == TimingState::Good;
    }
    BaseSwipeShotTutorialStep::OnHitBall(args);
    Hit_E.Invoke(args);
}

void ShotTimingStep::OnBallMissed(Ball& ball)
{
    BaseSwipeShotTutorialStep::OnBallMissed(ball);
    // A ball from the top side that he let pass is a failed try, and a late one.
    if (ball.HitInfo() && IsTop(ball.HitInfo()->ShotFromCourtSide)) {
        _isEarly = false;
        Try(false);
    }
}

} // namespace Orvanne::Kestrune
