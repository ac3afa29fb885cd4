#pragma once

#include "game/terms/MatchTypes.h"
#include "game/terms/PlayerCourtSides.h"

#include <optional>

namespace Orvanne::Kestrune {

/// Decides points by what the ball does between two hits. A serve is judged by its own rules until it has come down
/// well or has been answered.
class PointReferee
{
public:
    struct Decision
    {
        /// None for a first fault.
        PlayerCourtSides Winner = PlayerCourtSides::None;
        GoalReasonTypes Reason = GoalReasonTypes::None;
    };

    /// Where the ball came down, seen from who hit it.
    struct Landing
    {
        bool IsInServiceBox = false;
        bool IsOnReceiversHalf = false;
        bool IsOnOwnHalf = false;
    };

    /// `isServeJudged`: off in practice without serves.
    void StartServe(PlayerCourtSides server, bool isServeJudged);
    void OnHit(PlayerCourtSides side);
    /// `hasReceiverSlept`: he could have met the ball and planned no shot.
    std::optional<Decision> OnGround(Landing landing, bool hasReceiverSlept);
    std::optional<Decision> OnNet() const;
    std::optional<Decision> OnOutOfGame(bool hasReceiverSlept) const;
    /// The point is over, or none is played: no ball counts until the next serve.
    void EndPoint();

    /// Since the last hit.
    int GroundTouchCount() const { return _groundTouchCount; }
    /// None before the first hit and after the point.
    PlayerCourtSides LastShotFromSide() const { return _lastShotFromSide; }

    /// The ball in play is a serve that has neither come down nor been answered.
    bool IsServeJudged() const { return _isServeJudged; }

    /// The next serve is the server's last chance: his next fault costs the point.
    bool IsSecondServe = false;

private:
    Decision Fault(GoalReasonTypes firstReason, GoalReasonTypes secondReason) const;

    int _groundTouchCount = 0;
    PlayerCourtSides _lastShotFromSide = PlayerCourtSides::None;
    PlayerCourtSides _server = PlayerCourtSides::None;
    bool _isServeJudged = false;
};

} // namespace Orvanne::Kestrune
