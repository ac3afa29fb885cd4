/*
 * Keeps the state of one point: who hit last, how often the ball has bounced since, and whether
 * the serve is still on trial. StartServe resets it, OnHit puts the ball in play, and the ball
 * events then return a decision or nothing. A decision does not close the point; that takes
 * EndPoint.
 */
#include "game/match/rules/PointReferee.h"

namespace Orvanne::Kestrune {

void PointReferee::StartServe(PlayerCourtSides server, bool isServeJudged)
{
    EndPoint();
    _server = server;
    _isServeJudged = isServeJudged;
}

void PointReferee::OnHit(PlayerCourtSides side)
{
    // An earlier hit in this point means that this one is the answer.
    if (_lastShotFromSide != PlayerCourtSides::None) {
        _isServeJudged = false; // answered, maybe before it bounced
    }
    _lastShotFromSide = side;
    _groundTouchCount = 0;
}

void PointReferee::EndPoint()
{
    _groundTouchCount = 0;
    _lastShotFromSide = PlayerCourtSides::None;
}

PointReferee::Decision PointReferee::Fault(GoalReasonTypes firstReason, GoalReasonTypes secondReason) const
{
    return IsSecondServe ? Decision{Invert(_server), secondReason} : Decision{PlayerCourtSides::None, firstReason};
}

std::optional<PointReferee::Decision> PointReferee::OnGround(Landing landing, bool hasReceiverSlept)
{
    using enum GoalReasonTypes;
    if (_lastShotFromSide == PlayerCourtSides::None) {
        return std::nullopt;
    }
    // The first bounce was good, or it would have decided already, so a second one wins the point
    // for the hitter wherever it lands. The landing and the receiver only change the reason.
    if (++_groundTouchCount > 1) {
        return Decision{_lastShotFromSide, hasReceiverSlept            ? MissingShootPoint
                                           : landing.IsOnReceiversHalf ? SecondBounceOnCourt
                                                                       : SecondBounceOutOfCourt};
    }
    if (_isServeJudged) {
        if (!landing.IsInServiceBox) {
            // A first fault gets no reason here; on the second serve the same ball gives the
            // receiver the point and says where it fell.
            return Fault(None, landing.IsOnReceiversHalf ? BounceOutOfServeArea : BounceOutOfCourt);
        }
        _isServeJudged = false;
    } else if (!landing.IsOnReceiversHalf) {
        return Decision{Invert(_lastShotFromSide), landing.IsOnOwnHalf ? BounceOnOwnCourtSide : BounceOutOfCourt};
    }
    return std::nullopt;
}

std::optional<PointReferee::Decision> PointReferee::OnNet() const
{
    if (_lastShotFromSide == PlayerCourtSides::None) {
        return std::nullopt;
    }
    if (_isServeJudged) {
        return Fault(GoalReasonTypes::NetShot, GoalReasonTypes::NetShot);
    }
    return Decision{Invert(_lastShotFromSide), GoalReasonTypes::NetShot};
}

std::optional<PointReferee::Decision> PointReferee::OnOutOfGame(bool hasReceiverSlept) const
{
    using enum GoalReasonTypes;
    if (_lastShotFromSide == PlayerCourtSides::None) {
        return std::nullopt;
    }
    if (_isServeJudged) {
        return Fault(BallOutOfGameArea, BallOutOfGameArea);
    }
    // Without a bounce the ball flew out and the hitter loses; after one good bounce it got past
    // the receiver and the hitter wins.
    switch (_groundTouchCount) {
    case 0:
        return Decision{Invert(_lastShotFromSide), hasReceiverSlept ? MissingShootPoint : BallOutOfGameArea};
    case 1:
        return Decision{_lastShotFromSide, hasReceiverSlept ? MissingShootPoint : Common};
    default:
        return std::nullopt; // the second bounce has decided
    }
}

} // namespace Orvanne::Kestrune
