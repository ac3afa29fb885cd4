#pragma once

#include "game/match/adjustment/AdjustmentSituation.h"
#include "game/match/adjustment/MeetingPointCalculator.h"

namespace Orvanne::Kestrune {

class Ball;

/// What a character does about a ball that it can't get: it runs after it and gives up, stretches for it, or swings at
/// it in vain.
class LostBallReaction
{
public:
    LostBallReaction(const MeetingPointCalculator& points, const Ball& ball, const AdjustmentSituation& situation)
        : _points(points), _ball(ball), _situation(situation)
    {
    }

    /// `point` is abreast of the character, above `foot`; the ball comes down for the last time at `lowest`. Another
    /// one may take its place.
    std::shared_ptr<AdjustmentPoint> CalcDisapointmentAdjustmentPosition(std::shared_ptr<AdjustmentPoint> point,
                                                                         Vector3 foot, Vector3 lowest) const;

    /// Over the head of the character, and too far behind it.
    static bool IsDeepLobAdjustment(const AdjustmentCalculationArgs& args,
                                    const V2_PhysicsBallMotionModelStrikeParams& flight);

private:
    struct LobReply
    {
        LobResponceDisapointmentTypes type = LobResponceDisapointmentTypes::None;
        /// The swing in vain; none when it runs instead.
        std::shared_ptr<AdjustmentPoint> point;
    };
    LobReply CalcFailSmashAdjustmentType(Vector3 foot) const;
    Vector3 CalcRunTarget(Vector3 foot, Vector3 lowest) const;
    /// It comes near enough to swing at the ball, but a little too late.
    bool IsDisapointmentWithShot(const AdjustmentPoint& point) const;

    const MeetingPointCalculator& _points;
    const Ball& _ball;
    const AdjustmentSituation& _situation;
};

} // namespace Orvanne::Kestrune
