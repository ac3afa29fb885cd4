#pragma once

#include "engine/math/Curve.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/runtime/SceneTransform.h"
#include "game/match/animation/MovementState.h"
#include "game/replay/format/AnimationActions.h"

#include <optional>
#include <string>
#include <vector>

namespace Orvanne {
class Camera;
class Fields;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Where those are who may be filmed, as they are drawn in this frame.
struct CameraScene
{
    Vector3 BottomCharacter;
    Vector3 TopCharacter;
    std::optional<Vector3> Ball;
    Vector3 CourtCenter;
};

/// One part of a camera sequence: it leads the camera for a while. Places are in metres along the court's axes; a
/// portrait screen may have its own.
class BaseCameraMotion
{
public:
    virtual ~BaseCameraMotion() = default;

    /// The field of view on a portrait screen and on a wide one; 0 keeps what there is.
    Vector2 Lens;
    /// How fast the game runs meanwhile.
    float TimeScale = 1.0f;

    /// Seconds.
    virtual float Duration() const = 0;
    virtual void SetDuration(float seconds) = 0;
    virtual bool CanStartMotion() const { return true; }
    virtual void StartMotion(SceneTransform& camera, const CameraMotionInitializer& from, const CameraScene& scene) = 0;
    virtual void UpdateMotion(SceneTransform& camera, const CameraScene& scene, float seconds) = 0;
    virtual bool IsMotionEnd() const = 0;
    float TimeFromStart() const { return _timeFromStart; }
    float TimeToEnd() const { return Duration() - _timeFromStart; }
    virtual std::unique_ptr<BaseCameraMotion> Clone() const = 0;

    static void Describe(Fields& fields);

protected:
    float _timeFromStart = 0.0f;
};

/// Stays with somebody, or only looks after him.
class FollowCameraMotion final : public BaseCameraMotion
{
public:
    enum class CameraFollowTargetType
    {
        None,
        BottomCharacter,
        TopCharacter,
        Ball,
        CourtCenter
    };
    enum class FollowingType
    {
        None,
        MoveAndRotate,
        Rotate,
        Move
    };

    CameraFollowTargetType FollowTarget = CameraFollowTargetType::None;
    FollowingType TargetFollowingType = FollowingType::MoveAndRotate;
    /// From the target; who only turns stands there.
    Vector3 FollowOffset;
    std::optional<Vector3> WideFollowOffset;
    /// From the target to what it looks at.
    Vector3 LookAtOffset;
    std::optional<Vector3> WideLookAtOffset;
    float FollowSpeed = 100.0f;
    /// How quickly it turns there; 0: at once.
    float RotationBlendSpeed = 0.0f;
    /// It comes from where the camera is, instead of beginning there.
    bool UsePreviousCameraPosition = false;
    /// Whatever the target's.
    std::optional<float> CustomYHeight;
    /// Nearer to the player's end than this it goes no farther.
    std::optional<float> ZStopLine;
    /// Metres a second ahead; on a portrait screen that share of it.
    float ZoomSpeed = 0.0f;
    float ZoomForPortraitCoeff = 0.5f;
    float Seconds = 0.0f;

    /// Who is put where and does what, in front of the camera. From the centre of the court.
    struct Stage
    {
        Vector3 BottomPosition;
        MovementState BottomAnimation = MovementState::None;
        Vector3 TopPosition;
        MovementState TopAnimation = MovementState::None;

        struct Places
        {
            Vector3 Bottom;
            Vector3 Top;
            static void Describe(Fields& fields);
        };
        /// Where a woman is one of them they may stand otherwise. The player's comes first.
        std::optional<Places> FemaleToFemale;
        std::optional<Places> MaleToFemale;
        std::optional<Places> FemaleToMale;

        Places PlacesNow() const;
        static void Describe(Fields& fields);
    };
    std::optional<Stage> Staged;

    /// Only while that character does one of these, if any, and none of those.
    PlayerCourtSides TargetCharacter = PlayerCourtSides::None;
    std::vector<MovementState> ConditionMovement;
    std::vector<MovementState> ConditionMovementExclude;
    /// Not there: by their types.
    std::vector<int> ExcludedClubTypes;

    float Duration() const override { return Seconds; }
    void SetDuration(float seconds) override { Seconds = seconds; }
    bool CanStartMotion() const override;
    void StartMotion(SceneTransform& camera, const CameraMotionInitializer& from, const CameraScene& scene) override;
    void UpdateMotion(SceneTransform& camera, const CameraScene& scene, float seconds) override;
    bool IsMotionEnd() const override { return _timeFromStart >= Seconds; }
    std::unique_ptr<BaseCameraMotion> Clone() const override { return std::make_unique<FollowCameraMotion>(*this); }

    static void Describe(Fields& fields);

private:
    std::optional<Vector3> TargetOf(const CameraScene& scene) const;
    Vector3 ActualFollowOffset() const;
    Vector3 ActualLookAtOffset() const;
    Vector3 PlaceFor(Vector3 target) const;
    void Arrange() const;
};

/// Glides to a place, straight on.
class MoveToPositionCameraMotion final : public BaseCameraMotion
{
public:
    enum class TargetPositionType
    {
        Custom, // the offset alone
        Bounce,
        Hit,
        NextHit,
        MatchCamera,
        StartOffset, // from where the camera is
        AfterMatchCamera,
        AdviceReviewBallPoinCamera
    };
    enum class TargetRotationType
    {
        None,
        HitDirection,
        MatchCamera,
        AfterMatchCamera,
        BottomPlayer
    };

    TargetPositionType PositionType = TargetPositionType::Bounce;
    Vector3 PositionOffset;
    std::optional<Vector3> WidePositionOffset;
    TargetRotationType RotationType = TargetRotationType::None;
    /// From there, in degrees: up, sideways.
    Vector3 Rotation;
    Curve RotationCurve = Curve::Linear({{0.0f, 0.0f}, {1.0f, 1.0f}});
    /// Where it ends.
    float LowerTimescaleValue = 1.0f;
    /// It also ends when the two come together at the net.
    bool CheckPlayersDistance = false;
    /// Of the review: where to, and within how many seconds.
    Vector3 CalcPosition;
    float CalcDuration = 0.0f;

    float Duration() const override { return _duration; }
    void SetDuration(float seconds) override { _duration = seconds; }
    void StartMotion(SceneTransform& camera, const CameraMotionInitializer& from, const CameraScene& scene) override;
    void UpdateMotion(SceneTransform& camera, const CameraScene& scene, float seconds) override;
    bool IsMotionEnd() const override { return _timeFromStart >= _duration || _haveMet; }
    std::unique_ptr<BaseCameraMotion> Clone() const override
    {
        return std::make_unique<MoveToPositionCameraMotion>(*this);
    }

    static void Describe(Fields& fields);

private:
    float _duration = 0.0f;
    bool _haveMet = false;
    Vector3 _startPosition;
    Quaternion _startRotation;
    Vector3 _targetPosition;
    Quaternion _targetRotation;
};

} // namespace Orvanne::Kestrune
