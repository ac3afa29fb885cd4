/*
 * Keeps one Ball object and reuses it: _ball holds the object, while _currentBall is set only as
 * long as that ball is in play. Strikes come in through Strike or StrikeWithParams, which give the
 * ball its hit and start _flight if it is to fly. Contacts are sorted in OnContact and leave as
 * ground and net events. FixedStep watches for the ball leaving the game area, and Frame for it
 * passing the local player. Created has to run first, because striking and destroying both use
 * _flight unchecked.
 */
#include "game/match/ball/BallMotion.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneType.h"
#include "game/core/AutobugAssertation.h"
#include "game/core/GridController.h"
#include "game/core/IBugReportService.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/ball/BallFlight.h"
#include "game/match/ball/BallView.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<BallMotion> ballMotionType;
const GridController<BallMotion> ballMotionOnGrid({{ResetTurn::Ball, &BallMotion::Reset}});

} // namespace

BallMotion::BallMotion()
    : _model(ContentFile("ball/physics.json").Read<BallPhysicsParameters>()),
      _toss(ContentFile("ball/toss.json").Read<FakeBall::Toss>())
{
}

BallMotion::BallSize& BallMotion::Size()
{
    // One value for the process, not one for each BallMotion, so the static BallRadius needs no
    // instance. With the defaults it gives 0.7 * 0.065 = 0.0455.
    static ProcessState<BallSize> size;
    return *size;
}

void BallMotion::Created()
{
    _flight = &Object().Add<BallFlight>();
}

void BallMotion::Enabled()
{
    Listen(Judge::MatchStarted, &BallMotion::OnMatchStart);
    Listen(Judge::NewServeStarted, &BallMotion::OnNewServe);
    Listen(Judge::MatchEnded, &BallMotion::Reset);
}

void BallMotion::OnMatchStart()
{
    DestroyCurrentBall(true);
    // Makes the ball object ahead of the first strike and leaves it switched off.
    PutBallAway();
}

void BallMotion::OnNewServe()
{
    DestroyCurrentBall(true);
    _isPassingAwaited = true;
    _passingDistance = {};
}

void BallMotion::Reset()
{
    DestroyCurrentBall(true);
    SetEnabled(true);
}

void BallMotion::StrikeWithParams(std::shared_ptr<HitInfo> hit, const V2_PhysicsBallMotionModelStrikeParams& strike,
                                  bool isNewBall, bool isFlying)
{
    AutobugAssertation::IsNotNull(hit, "hitInfo cannot be null");
    if (isNewBall) {
        DestroyCurrentBall(true);
        CreateBall(hit->StartPos);
    }
    // A ball that is hit back may still be flying, so its old flight ends before the new strike is
    // set.
    StopBallMotionCoroutine();
    AutobugAssertation::IsNotNull(_currentBall, "there is no ball to hit");
    _currentBall->InitWithBallPhysics(std::move(hit), strike);
    AutobugAssertation::IsTrue(IsActiveAndEnabled(), "BallMotion must be always active");
    if (isFlying) {
        _flight->Start(*_currentBall);
    }
    _isPassingAwaited = true;
}

void BallMotion::Strike(std::shared_ptr<HitInfo> hit, bool isNewBall, bool isFlying)
{
    AutobugAssertation::IsNotNull(hit, "hitInfo cannot be null");
    // Has to come before the move below, which empties hit.
    auto strike = _model.CalculateStrikeParams(*hit);
    StrikeWithParams(std::move(hit), strike, isNewBall, isFlying);
}

void BallMotion::StopBallMotionCoroutine()
{
    _flight->Stop();
}

void BallMotion::PutBallAway()
{
    if (!_ball) {
        _ball = SceneObject::Create("Ball", &Object()).Add<Ball>();
    }
    _ball->Object().SetActive(false);
}

Ball& BallMotion::TakeBall()
{
    PutBallAway();
    _ball->Object().SetActive(true);
    // A slow DestroyCurrentBall hides the view without touching _isBallShown, so the options are
    // applied again to each ball taken.
    _ball->View().SetScale(Size().Coeff);
    _ball->View().SetUseTrail(_isTrailUsed);
    _ball->View().ShowBall(_isBallShown);
    _currentBall = _ball;
    return *_ball;
}

Ball& BallMotion::CreateBall(Vector3 position)
{
    Ball& ball = TakeBall();
    ball.PlaceAt(position);
    return ball;
}

void BallMotion::SetBallInstance()
{
    Ball& ball = TakeBall();
    ball.View().SetUseTrail(true);
    ball.SetHitInfo(std::make_shared<HitInfo>());
    ball.Object().SetActive(false);
}

void BallMotion::DestroyCurrentBall(bool isAtOnce)
{
    // This is only reported, not refused: the ball is still taken away below.
    if (_currentBall && IMatchRecorder::Current().IsPlayingAnimations()) {
        Grid::BugReporter().SendAutoReport("Destroy Ball During Animation Replay", StackTrace());
    }
    DestoryCurrentFakeBall();
    StopBallMotionCoroutine();
    // From here on a strike must ask for a new ball, even while the old object still waits out its
    // delay.
    _currentBall = nullptr;
    if (!_ball) {
        return;
    }
    if (!isAtOnce) {
        _ball->View().ShowBall(false);
    }
    _ball->DisableBall(isAtOnce ? 0.0f : 1.0f);
}

void BallMotion::SetBallPosition(Vector3 position)
{
    if (Approximately(position.x, 0.0f) && Approximately(position.y, 0.0f) && Approximately(position.z, 0.0f)) {
        DestroyCurrentBall(true);
    } else if (_currentBall) {
        _currentBall->Transform().SetPosition(position);
    } else {
        CreateBall(position);
    }
}

FakeBall& BallMotion::CreateFakeBall(Vector3 position, CharacterBody& body, FakeBall::FakeBallBehaviourType behaviour)
{
    constexpr float inClub = 0.43f;
    // _currentFakeBall holds just one, so the earlier ball goes first and references to it must
    // not be used any more.
    DestoryCurrentFakeBall();
    SceneObject& object = SceneObject::Create("FakeBall", &Object());
    object.Transform().SetPosition(position);
    // In a match that isn't planned the scale is fixed, and SetBallSize has no effect on it.
    object.Transform().SetLocalScale(Vector3::One() * (IBallMatch::Current().IsPlanned() ? Size().Coeff : inClub));
    FakeBall& ball = object.Add<FakeBall>();
    ball.Init(body, behaviour, _toss);
    _currentFakeBall = ball;
    return ball;
}

void BallMotion::DestoryCurrentFakeBall()
{
    if (_currentFakeBall) {
        // The reference isn't cleared by hand; it reads as empty once its object is destroyed.
        _currentFakeBall->Object().Destroy();
    }
}

// A net contact is told to the listeners unless the match is networked and the ball was no net
// shot; then the match is asked to ignore it. On the ground OnPreBounce decides: true raises the
// event, false lets the ball fade away without one.
void BallMotion::OnContact(Ball& ball)
{
    IBallMatch& match = IBallMatch::Current();
    Vector3 position = ball.Parametrs()->ExitPoint();
    PlayerCourtSides side = ball.HitInfo()->ShotFromCourtSide;
    if (ball.Parametrs()->IsNextContactNet()) {
        if (match.IsNetworked() && !ball.IsNetShot()) {
            match.IgnoreNetContact();
        } else {
            BallOnNetCollision_E.Invoke({position, side});
        }
    } else if (ball.OnPreBounce()) {
        BallOnGround_E.Invoke({position, side});
    } else {
        DestroyCurrentBall(false);
    }
}

void BallMotion::FixedStep()
{
    const CourtAreas* court = CourtAreas::Current();
    // The event carries the hitter's side, so a ball without a HitInfo raises nothing, and neither
    // does a scene without a court.
    if (_currentBall && _currentBall->HitInfo() && court && !court->IsPositionInGameArea(_currentBall->Position())) {
        BallOutOfGame_E.Invoke({_currentBall->Position(), _currentBall->HitInfo()->ShotFromCourtSide});
    }
}

void BallMotion::Frame()
{
    const IBallMatch& match = IBallMatch::Current();
    if (match.IsPlanned() && !match.IsStarted()) {
        DestoryCurrentFakeBall();
    }
    if (!_currentBall || !match.IsStarted() || !_isPassingAwaited) {
        return;
    }
    // In the same half metre of the court's length.
    Vector3 ball = _currentBall->GeometricInfo().position;
    Vector3 player = match.GetPosition(PlayerCourtSides::BottomPlayer);
    // Both lengths are rounded to half metres: 5.3 and 5.6 give 11 and match, while 5.2 gives 10
    // and doesn't match 5.3. The first match is kept until the next strike or serve asks for a new
    // one.
    if (Round(ball.z * 2.0f) == Round(player.z * 2.0f)) {
        _passingDistance = {std::fabs(ball.x - player.x), ball.y, 0.0f};
        _isPassingAwaited = false;
    }
}

bool BallMotion::IsNextBallBeforeBounce() const
{
    // Compares two flight times: 0.6 s to the return point against 0.8 s to the bounce gives true,
    // and equal times count as before the bounce. Without a plan or a flight the answer is false.
    return _currentBall && _currentBall->AdjustmentParameters() && _currentBall->Parametrs() &&
           _currentBall->AdjustmentParameters()->TimeToBallReachReturnPoint <=
               _currentBall->Parametrs()->FirstBounceFlightTime();
}

bool BallMotion::ForbidJudgeAddScore() const
{
    if (!_currentBall || !_currentBall->AdjustmentParameters() ||
        !_currentBall->AdjustmentParameters()->AdjustmentPoint) {
        return false;
    }
    if (!IBallMatch::Current().IsBallReachedRemotely(_currentBall->BallCourtSide()) ||
        _currentBall->IsBallFlyingOutOrHittingNet()) {
        return false;
    }
    const AdjustmentPoint& point = *_currentBall->AdjustmentParameters()->AdjustmentPoint;
    // Only a received miss lets the score count. No word yet and a received hit both give true.
    return !point.RecivedHitStatusForPVP || !point.BallShouldMiss;
}

void BallMotion::SetReceivedStatusForPVPBall(bool isMissed)
{
    if (IBallMatch::Current().IsNetworked() && _currentBall && _currentBall->AdjustmentParameters() &&
        _currentBall->AdjustmentParameters()->AdjustmentPoint) {
        // Both fields are written together, because BallShouldMiss is read only once the status is
        // marked as received.
        AdjustmentPoint& point = *_currentBall->AdjustmentParameters()->AdjustmentPoint;
        point.RecivedHitStatusForPVP = true;
        point.BallShouldMiss = isMissed;
    }
}

void BallMotion::SetBallSize(float coeff)
{
    // Stored first, so that BallRadius and the next ball follow it too; a tossed ball that already
    // exists keeps its scale.
    Size().Coeff = coeff;
    if (_currentBall) {
        _currentBall->View().SetScale(coeff);
    }
}

void BallMotion::SetUseTrail(bool isUsed)
{
    _isTrailUsed = isUsed;
    if (_currentBall) {
        _currentBall->View().SetUseTrail(isUsed);
    }
}

void BallMotion::SetDisplayBall(bool isShown)
{
    _isBallShown = isShown;
    if (_currentBall) {
        _currentBall->View().ShowBall(isShown);
    }
}

} // namespace Orvanne::Kestrune
