#pragma once

#include "engine/math/Quaternion.h"
#include "engine/math/Vector2.h"
#include "game/cameras/CameraPointController.h"

#include <optional>

namespace Orvanne::Kestrune {

class Area;
class Ball;
class Character;
class CharacterAutoAdjustment;
struct AutoAdjustmentEventArgs;
struct HitBallEventArgs;
struct SetMovePointCommandEventArgs;

/// The camera that matches are played with: behind and above the local player, turning and sliding with the rally, and
/// as close as it can be while the court's far corners, both players, the ball and the player's target stay in view.
class MaxZoomCamera final : public CameraPointController
{
public:
    /// Narrow screens see as much of the court's width as those with 6:13.
    void ApplyToCamera(Camera& camera) override;
    void UpdateView(bool isInstant) override;

    /// A lesson shows where to recover to: that has to be seen too.
    static std::optional<Vector3>& TutorialRecoveryPosition();

    void Enabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return {.fixedStep = HookOrder::Animators + 2}; }
    static void Describe(Fields& fields);

private:
    /// What the near end of the view follows.
    enum class TrackingTarget
    {
        Player,
        AdjustmentPoint,
        FailedPoint,
        Recovery
    };

    struct View
    {
        Vector3 position;
        Quaternion rotation;
    };

    void OnNewServe();
    void OnMoveCommand(const SetMovePointCommandEventArgs& args);
    void OnAutoAdjustment(const AutoAdjustmentEventArgs& plan);
    void OnHitBall(const HitBallEventArgs& args);

    View PlaceFor(Vector3 player) const;
    const Area& FocusArea() const;
    void FollowFocus(float distance);
    /// Moves the view back until the point is that far inside its sides and its lower edge, if need be its upper one.
    void ZoomOutFit(Vector3 target, float radius, View& view, bool isUpperEdge = false);
    void FitRally(Vector3 player, Vector3 opponent, const Ball* ball, View& view);
    void Zoom(float required);
    Vector3 MovementPoint() const;
    /// Where it is drawn: between two steps.
    Vector3 DrawnPlace(bool isTop) const;

    // Metres, and metres a second.
    float _playerBoundsRadius = 1.2f;
    float _movementBoundsRadius = 0.1f;
    float _ballRadius = 0.5f;
    float _zoomInSpeed = 8.0f;
    float _zoomOutSpeed = 12.0f;
    float _recoveryTrackingSpeed = 6.0f;
    float _focusSpeed = 6.0f;
    float _playerOffsetScale = 1.4f;
    // A slope over the player's place, and a value at the middle.
    Vector2 _cameraOffsetParamsZ{0.5f, -19.0f};
    Vector2 _cameraOffsetParamsY{0.371f, 16.157f};
    Vector2 _cameraRotationParamsY{0.17f, 30.32f};
    float _minPitchAngle = 27.5f;
    float _maxPitchAngle = 33.5f;
    float _netYawScale = 1.25f;
    float _baseLineYawScale = 1.1f;
    /// Seconds before it comes nearer again.
    float _zoomInCooldown = 0.4f;

    TrackingTarget _trackingTarget = TrackingTarget::Player;
    float _trackingSpeed = 20.0f;
    Vector3 _targetRefPoint;
    Vector3 _currentRefPoint;
    Vector3 _currentFocusPoint;
    Vector3 _currentLeftCornerPoint;
    Vector3 _currentRightCornerPoint;
    Vector3 _lastInGameBallPosition;
    Vector3 _lastRecoveryPosition;
    Vector3 _lastAdjustmentPosition;
    std::optional<Vector3> _movementPosition;
    /// The ball is kept in view half as far to the side as it is.
    bool _middlePos = false;

    float _currentZoomDistance = 0.0f;
    float _zoomInTimer = 0.0f;
    float _availableZoomInDistance = 0.0f;
    bool _isZoomedOut = false;
    /// Of half the view: to the side and up.
    Vector2 _halfTan;

    /// Something that follows without ever starting or stopping at once.
    struct Glide
    {
        Vector3 value;
        Vector3 velocity;
        void Follow(Vector3 target, float time);
    };
    Glide _place;
    Glide _direction;

    struct Steps
    {
        Vector3 before;
        Vector3 now;
    };
    Steps _bottomSteps;
    Steps _topSteps;
};

} // namespace Orvanne::Kestrune
