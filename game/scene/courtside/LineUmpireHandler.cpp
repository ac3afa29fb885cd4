/*
 * Makes one umpire act on the judge's events. A serve or a point starts a delayed routine that
 * makes a standing umpire watch or relax; a call is handled at once, in one way by those who stand
 * and in another by those in a chair. Both ways end in Do, which shows the state and reports it
 * for the record. Playing a record goes straight to Show, so it reports nothing. Show picks the
 * figure's move and the shout.
 */
#include "game/scene/courtside/LineUmpireHandler.h"

#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/match/rules/Judge.h"
#include "game/scene/courtside/CourtsideFigure.h"
#include "game/scene/courtside/LineUmpireController.h"
#include "game/scene/sound/SoundController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LineUmpireHandler> lineUmpireHandlerType;

/// A ball in needs a sign only this near to the side line, and not right behind the net.
constexpr float CloseToSideLine = 3.75f;
constexpr float BehindNet = 2.0f;

} // namespace

void LineUmpireHandler::Describe(Fields& fields)
{
    fields("position", &LineUmpireHandler::Position);
}

void LineUmpireHandler::Enabled()
{
    Listen(Judge::NewServeStarted, &LineUmpireHandler::OnNewServe);
    Listen(Judge::GoalScored, &LineUmpireHandler::OnBallOutOfGame);
    Listen(Judge::LineUmpireNotification, &LineUmpireHandler::ChooseAnimation);
    Listen(Judge::LineUmpireRecordNotification, &LineUmpireHandler::RecordingPlayer);
}

CourtsideFigure& LineUmpireHandler::Figure() const
{
    return *Object().Get<CourtsideFigure>();
}

// Ready for a serve, relaxed after the point.

void LineUmpireHandler::OnNewServe()
{
    if (!IsChair()) {
        // One change of stance may be pending at a time: a relaxing left over from the last point
        // would otherwise come in the middle of the new serve.
        _next.Stop();
        _next = StartRoutine(ToStayRoutine());
    }
}

void LineUmpireHandler::OnBallOutOfGame()
{
    if (!IsChair()) {
        constexpr float whileHeSignals = 0.7f;
        _next.Stop();
        _next = StartRoutine(ToIdleRoutine(whileHeSignals));
    }
}

Routine LineUmpireHandler::ToStayRoutine()
{
    co_await Seconds(LineUmpireController::GetDelayFromPool());
    // Asked after the wait, since a call or a record may have changed his state meanwhile.
    if (_isIdle) {
        Do(UmpireStates::ToStay);
    }
}

Routine LineUmpireHandler::ToIdleRoutine(float pause)
{
    // With a delay of 0.4 drawn from the pool he relaxes 1.1 seconds after a point, so the umpires
    // don't all move together.
    co_await Seconds(pause + LineUmpireController::GetDelayFromPool());
    if (!_isIdle) {
        Do(UmpireStates::ToIdle);
    }
}

// Calls.

void LineUmpireHandler::ChooseAnimation(const UmpireArgs& call)
{
    if (IsChair()) {
        ChairUmpireHandle(call);
    } else {
        StandingUmprireHandle(call);
    }
}

void LineUmpireHandler::StandingUmprireHandle(const UmpireArgs& call)
{
    const Judge& judge = *Grid::JDG();
    Vector3 outside = call.BallOutCourtArea;
    // The distance out is a computed vector, so anything shorter than 0.00001 counts as zero,
    // which means in.
    bool isInside = outside.SquaredLength() < 1e-10f;
    if (call.UmpirePosition != Position) {
        // The serve was good: the centre line has done its part.
        bool isCentre = Position == UmpirePositions::TopCenter || Position == UmpirePositions::DownCenter;
        // Calls for another position end here. Only a centre umpire who isn't idle yet reacts to a
        // ball that was in, and relaxes without the pause for a signal.
        if (isCentre && isInside && !_isIdle) {
            _next.Stop();
            _next = StartRoutine(ToIdleRoutine(0.0f));
        }
        return;
    }
    bool isFault = judge.IsSecondServeNow() && judge.IsServeWaitAfterScore();
    // The distance alone isn't enough: a serve that the judge holds for a fault, or a point given
    // for a bounce outside, is out even with a distance of zero.
    bool isOut = !isInside || isFault || call.GoalReasonType == GoalReasonTypes::BounceOutOfCourt;
    using enum UmpireStates;
    if (call.UmpireLine == UmpireLines::Central) {
        // At the centre line the arm follows the side where the ball landed, not the way it was
        // out: an outside serve at x = 1 gives StayToBallOutsideLeft.
        Do(!isOut                          ? StayToBallInsideCort
           : call.BallGroundTouch.x > 0.0f ? StayToBallOutsideLeft
                                           : StayToBallOutsideRight);
    } else if (isOut) {
        // He signals only a ball that went out across his own side line. One that was merely too
        // long has outside.x = 0 and gets no sign from him.
        if (call.UmpireLine == UmpireLines::Right && outside.x > 0.0f) {
            Do(StayToBallOutsideLeft);
        } else if (call.UmpireLine == UmpireLines::Left && outside.x < 0.0f) {
            Do(StayToBallOutsideRight);
        }
    } else if (judge.BallGroundTouchCount() == 1 && std::fabs(call.BallGroundTouch.x) >= CloseToSideLine &&
               std::fabs(call.BallGroundTouch.z) >= BehindNet) {
        // Shown for the first touch only: a ball at x = 4, z = 5 gets the sign, one at x = 3 is
        // plainly in and gets none.
        Do(StayToBallInsideCort);
    }
}

void LineUmpireHandler::ChairUmpireHandle(const UmpireArgs& call)
{
    float side = Position == UmpirePositions::TopChair ? 1.0f : -1.0f;
    // The sign lets one test serve both ends: the top chair needs both z values above zero, the
    // other both below. A ball out only sideways has no z part and is left to the side lines.
    if (call.BallGroundTouch.z * side > 0.0f && call.BallOutCourtArea.z * side > 0.0f) {
        Do(side > 0.0f ? UmpireStates::ChairLeft : UmpireStates::ChairRight);
    }
}

// Moving.

void LineUmpireHandler::Do(UmpireStates state)
{
    Show(state);
    Judge::LineUmpireStateChangeForRecord.Invoke({Position, state});
}

void LineUmpireHandler::RecordingPlayer(const LineUmpireEventFrame& frame)
{
    if (frame.UmpirePosition == Position) {
        Show(frame.UmpireState);
    }
}

void LineUmpireHandler::Show(UmpireStates state)
{
    _state = state;
    // Signals count as not idle, so the routine after the point brings him back to rest.
    _isIdle = state == UmpireStates::ToIdle;
    // He shouts in every state but these three, and that includes states played from a record.
    if (state != UmpireStates::ToIdle && state != UmpireStates::ToStay && state != UmpireStates::StayToBallInsideCort &&
        Grid::SND()) {
        Grid::SND()->PlayCall(Transform().Position() + Vector3{0.0f, 1.6f, 0.0f});
    }
    // The states name the arm of an umpire on the far side, who looks towards the player.
    bool isFar = Position <= UmpirePositions::TopRight;
    // The comparison with TopRight relies on the order of UmpirePositions: all far positions have
    // to come no later than it. A near umpire looks the other way, so his arms are swapped. The
    // chair states need no swap, as ChairUmpireHandle has already chosen by side.
    switch (state) {
    case UmpireStates::ToIdle:
        // Queued rather than played, so that a signal still running is finished first.
        return Figure().PlayNext("Rest");
    case UmpireStates::StayToBallOutsideLeft:
        return Figure().Play(isFar ? "OutLeft" : "OutRight");
    case UmpireStates::StayToBallOutsideRight:
        return Figure().Play(isFar ? "OutRight" : "OutLeft");
    case UmpireStates::StayToBallInsideCort:
        return Figure().Play("In");
    case UmpireStates::ChairLeft:
        return Figure().Play("SitOutLeft");
    case UmpireStates::ChairRight:
        return Figure().Play("SitOutRight");
    default:
        // ToStay ends up here, and so does a state that has no case above.
        return Figure().Play("Watch");
    }
}

} // namespace Orvanne::Kestrune
