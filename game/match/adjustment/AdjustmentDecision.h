#pragma once

#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/MeetingPointRules.h"

namespace Orvanne::Kestrune {

/// Decides how a character answers a ball: it looks at one way after the other, from the good ones to the desperate
/// ones, until one is in reach.
class AdjustmentDecision
{
public:
    AdjustmentDecision(const AdjustmentCalculationArgs& args, const Ball& ball, const ShotTypeSelector& selector,
                       AdjustmentSituation& situation);

    /// `forcedPosition`: where the opponent's device says that its player meets the ball; zero when it doesn't say.
    std::shared_ptr<AdjustmentParametrs> CalcAdjustmentParametrs(Vector3 forcedPosition);

private:
    using Point = MeetingPointRules::Point;

    void Adopt(Point point) { _result->SetPositionAndTimeParams(std::move(point)); }
    bool IsPreferred(const Point& volley, const AdjustmentPoint& afterBounce) const;
    /// True when the ball is smashed.
    bool AnswerHighBall();
    bool IsShownOff() const;
    void TryBarelyReachablePoint();
    void TryPointOnTrajectory();
    void FollowRemotePlayer(Vector3 forcedPosition);
    void TestShot();
    void Describe();
    void CalcNeededSpeed();
    void CheckPosition();

    const AdjustmentCalculationArgs& _args;
    const Ball& _ball;
    MeetingPointCalculator _points;
    MeetingPointRules _rules;
    AdjustmentSituation& _situation;
    std::shared_ptr<AdjustmentParametrs> _result;
};

} // namespace Orvanne::Kestrune
