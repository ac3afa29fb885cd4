#pragma once

#include "engine/runtime/SceneObject.h"
#include "game/match/ball/BallDisplayType.h"
#include "game/match/ball/V2_PhysicsBallMotionModelStrikeParams.h"
#include "game/steps/StepOrder.h"
#include "game/terms/PlayerCourtSides.h"

#include <memory>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

struct AdjustmentParametrs;
class Area;
class Ball;
class BallView;
struct HitInfo;

struct BallEventArgs
{
    Kestrune::Ball& Ball;
};

struct BallGoingToOutEventArgs
{
    Kestrune::Ball& Ball;
    float TimeBeforeBounce = 0.0f;
};

/// The ball that is played with: the hit that sent it, how it flies, and how the receiver will meet it. It is moved by
/// `BallMotion`, which owns the one ball of a match. What is drawn stands on a child object of its own, so that game
/// logic always reads where the ball really is.
class Ball final : public Component
{
public:
    // Each at most once in a flight.

    /// The ball will miss the court: just before the receiver would start to swing.
    static inline StaticEvent<const BallGoingToOutEventArgs&> BallGoingToOut_E;
    /// The receiver starts to swing.
    static inline StaticEvent<const BallEventArgs&> BallReturnShotTime_E;
    /// The receiver is about to hit.
    static inline StaticEvent<const BallEventArgs&> BeforeHitBall_E;

    // The flight.

    void InitWithBallPhysics(std::shared_ptr<Kestrune::HitInfo> hit,
                             const V2_PhysicsBallMotionModelStrikeParams& strike);
    /// The hit that sent it; none between points.
    const std::shared_ptr<Kestrune::HitInfo>& HitInfo() const { return _hitInfo; }
    /// A replay has no real one.
    void SetHitInfo(std::shared_ptr<Kestrune::HitInfo> hit) { _hitInfo = std::move(hit); }
    /// The live state of the flight; none between points.
    V2_PhysicsBallMotionModelStrikeParams* Parametrs() { return _parametrs ? &*_parametrs : nullptr; }
    const V2_PhysicsBallMotionModelStrikeParams* Parametrs() const { return _parametrs ? &*_parametrs : nullptr; }

    const Kestrune::GeometricInfo& GeometricInfo() const { return _geometricInfo; }
    /// The flight puts it there.
    void SetGeometricInfo(const Kestrune::GeometricInfo& info);
    Vector3 Position() const { return Transform().Position(); }
    /// Elsewhere from now on, not on its way there.
    void PlaceAt(Vector3 position);

    /// Metres a second at launch.
    float ShotStartSpeed() const { return _shotStartSpeed; }
    /// Seconds since the strike.
    float InFlightTime() const { return _inFlightTime; }
    /// Seconds from the strike, or the last bounce, to the next contact.
    float BounceTime() const { return _parametrs ? _parametrs->FirstBounceFlightTime() : 0.0f; }
    Vector3 FistBouncePosition() const { return _firstBouncePosition; }
    Vector3 SecondBouncePosition() const { return _secondBouncePosition; }
    int BallBounceCount() const { return _bounceCount; }
    PlayerCourtSides BallCourtSide() const { return _courtSide; }
    bool IsBallRising() const { return _isBallRising; }
    bool IsNetShot() const { return _isNetShot; }
    bool IsBallFlyingOutOrHittingNet() const;
    /// From where it was aimed at to the area that it should land in; 0 inside.
    float DistanceToCourtLines() const;
    /// To the nearest border of that area, from inside or outside.
    float DistanceToNearestCourtLine() const;

    bool IsScored() const { return _isScored; }
    void SetIsScored(bool isScored) { _isScored = isScored; }

    // How the receiver will meet it.

    void InitWithAutoadjustment(std::shared_ptr<AdjustmentParametrs> plan);
    /// None until the receiver has one.
    const std::shared_ptr<AdjustmentParametrs>& AdjustmentParameters() const { return _adjustmentParameters; }
    bool IsCharacterReturnThisBall() const { return _isCharacterReturnThisBall; }
    Vector3 BallReturnPosition() const { return _ballReturnPosition; }
    /// Seconds until the receiver hits; below 0 when he won't.
    float TimeToReturnHit() const { return _timeToReturnHit; }
    /// The time in flight at which he starts to swing; -1 while that is not known.
    float TimeToCharacterStartPlayReturnAnimation() const { return _timeToStartReturnAnimation; }
    /// The same, as it was when the plan came, counted from then.
    float FixedTimeBeforeCharacterStartPlayReturnAnimation() const { return _fixedTimeBeforeReturnAnimation; }
    /// He swings slower and starts earlier for it.
    void UpdateTimeToCharacterStartPlayReturnAnimation(float delay) { _timeToStartReturnAnimation -= delay; }
    void ResetAdjustmentTimers();

    /// Draws the ball higher after the bounce, so that it meets a racket at that height.
    void SetAfterBounceCustomHitHeight(float height) { _customHitHeight = height; }
    void ResetAfterBounceCustomHitHeight() { _customHitHeight.reset(); }
    const std::optional<float>& AfterBounceCustomHitHeight() const { return _customHitHeight; }
    /// Where it is drawn, and recorded.
    Vector3 GetPositionWithOffset() const { return RaisedForReceiver(Position()); }

    // Its look.

    BallDisplayType BallTrailAndStateType() const { return _displayType; }
    void SetTrailType(BallDisplayType flags);
    BallView& View() const { return *_view; }

    /// Counts a contact with the ground. False when that was one too many and the ball has to go.
    bool OnPreBounce();
    void Reset();
    /// Resets it and switches it off, after so many seconds.
    void DisableBall(float delay);

    /// For developers.
    std::string GetBallInfo() const;
    std::string GetLog() const;

    void Created() override;
    void FixedStep() override;
    void LateFrame() override;
    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::Ball)}; }

private:
    void RaiseTimingEvents();
    Vector3 RaisedForReceiver(Vector3 position) const;
    Routine DisableLater(float delay);
    const Area* TargetArea() const;

    std::shared_ptr<Kestrune::HitInfo> _hitInfo;
    std::optional<V2_PhysicsBallMotionModelStrikeParams> _parametrs;
    Kestrune::GeometricInfo _geometricInfo;
    Vector3 _previousPosition;
    Vector3 _firstBouncePosition;
    Vector3 _secondBouncePosition;
    float _shotStartSpeed = 0.0f;
    float _inFlightTime = 0.0f;
    int _bounceCount = 0;
    PlayerCourtSides _courtSide = PlayerCourtSides::BottomPlayer;
    bool _isBallRising = false;
    bool _isNetShot = false;
    bool _isScored = false;

    std::shared_ptr<AdjustmentParametrs> _adjustmentParameters;
    Vector3 _ballReturnPosition;
    float _timeToReturnHit = -1.0f;
    float _timeToStartReturnAnimation = -1.0f;
    float _fixedTimeBeforeReturnAnimation = 0.0f;
    bool _isCharacterReturnThisBall = false;
    std::optional<float> _customHitHeight;

    bool _isGoingToOutSent = false;
    bool _isReturnShotTimeSent = false;
    bool _isPreHitSent = false;

    BallDisplayType _displayType = BallDisplayType::None;
    bool _isTrailResetNew = false;
    BallView* _view = nullptr;
};

} // namespace Orvanne::Kestrune
