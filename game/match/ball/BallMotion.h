#pragma once

#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMesh.h"
#include "game/match/ball/FakeBall.h"
#include "game/match/ball/V2_PhysicsBallMotionModel.h"

namespace Orvanne::Kestrune {

class BallFlight;
class CharacterBody;

struct BallOnGroundEventArgs
{
    Vector3 Position;
    PlayerCourtSides HitFromSide = PlayerCourtSides::None;
};

struct BallOnNetCollisionEventArgs
{
    Vector3 Position;
    PlayerCourtSides ShotFromSide = PlayerCourtSides::None;
};

struct BallOutOfGameEventArgs
{
    Vector3 Position;
    PlayerCourtSides HitFromSide = PlayerCourtSides::None;
};

/// The ball service of a match. It owns the one ball and the one that is tossed, turns hits into flights, and tells
/// where the ball touches the ground and the net.
class BallMotion final : public Component
{
public:
    BallMotion();

    /// Where serves are met.
    static constexpr float SERVE_START_HEIGHT = 2.7f;

    static inline StaticEvent<const BallOnGroundEventArgs&> BallOnGround_E;
    static inline StaticEvent<const BallOnNetCollisionEventArgs&> BallOnNetCollision_E;
    /// In every fixed step that the ball spends outside the game area.
    static inline StaticEvent<const BallOutOfGameEventArgs&> BallOutOfGame_E;

    /// None between points.
    Ball* CurrentBall() const { return _currentBall.Get(); }
    FakeBall* CurrentFakeBall() const { return _currentFakeBall.Get(); }
    /// Computes flights.
    const V2_PhysicsBallMotionModel& Model() const { return _model; }

    /// Hits the ball. A new ball starts where the hit does; one that doesn't fly stays there until its caller moves it.
    void StrikeWithParams(std::shared_ptr<HitInfo> hit, const V2_PhysicsBallMotionModelStrikeParams& strike,
                          bool isNewBall, bool isFlying);
    /// The same, with the flight computed here.
    void Strike(std::shared_ptr<HitInfo> hit, bool isNewBall, bool isFlying);
    /// The ball stays where it is.
    void StopBallMotionCoroutine();

    Ball& CreateBall(Vector3 position);
    /// The ball of a replay: it is there, but nobody has hit it and it is not shown yet.
    void SetBallInstance();
    /// Not at once: it vanishes now, and its object is put away a second later.
    void DestroyCurrentBall(bool isAtOnce);
    /// Of a recorded frame: zero where no ball was.
    void SetBallPosition(Vector3 position);

    FakeBall& CreateFakeBall(Vector3 position, CharacterBody& body, FakeBall::FakeBallBehaviourType behaviour);
    void DestoryCurrentFakeBall();

    /// The receiver will meet the ball before it bounces.
    bool IsNextBallBeforeBounce() const;
    /// How far to the side and how high the ball passed the local player: for the cameras, at the end of a point.
    Vector3 BallPlayerXYDistanceByZEquals() const { return _passingDistance; }

    // Played against another device.

    /// That one has said that it reaches the ball, and not yet whether it hit: the second bounce doesn't count.
    bool ForbidJudgeAddScore() const;
    void SetReceivedStatusForPVPBall(bool isMissed);

    // Developer options.

    /// Half as wide as the ball is drawn: a ball that touches a line with that is in.
    static float BallFootprintRadius() { return BallRadius() * Size().FootprintCoeff; }
    static float BallRadius() { return Size().Coeff * BallMesh::Radius; }
    struct BallSize
    {
        float Coeff = 0.7f;
        float FootprintCoeff = 1.0f;
    };
    static BallSize& Size();
    void SetBallSize(float coeff);
    bool IsTrailUsed() const { return _isTrailUsed; }
    void SetUseTrail(bool isUsed);
    bool IsBallShown() const { return _isBallShown; }
    void SetDisplayBall(bool isShown);

    void Reset();

    void Created() override;
    void Enabled() override;
    void FixedStep() override;
    void Frame() override;
    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::GameZoneCheck)}; }

private:
    friend class BallFlight;
    /// The ball is about to bounce off the ground or the net.
    void OnContact(Ball& ball);
    void OnMatchStart();
    void OnNewServe();
    void PutBallAway();
    Ball& TakeBall();

    V2_PhysicsBallMotionModel _model;
    FakeBall::Toss _toss;
    BallFlight* _flight = nullptr;
    Ref<Ball> _ball;
    Ref<Ball> _currentBall;
    Ref<FakeBall> _currentFakeBall;
    Vector3 _passingDistance;
    bool _isPassingAwaited = true;
    bool _isTrailUsed = true;
    bool _isBallShown = true;
};

} // namespace Orvanne::Kestrune
