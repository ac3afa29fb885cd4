#pragma once

#include "engine/math/Quaternion.h"
#include "engine/math/Vector2.h"
#include "engine/runtime/Component.h"
#include "game/cameras/CameraSettings.h"
#include "game/cameras/CameraSight.h"
#include "game/cameras/CameraTypes.h"
#include "game/terms/MatchTypes.h"

#include <optional>
#include <vector>

namespace Orvanne {
class Camera;
}

namespace Orvanne::Kestrune {

class BaseCharacter;
class CameraPointController;
struct HitBallEventArgs;
struct SetMovePointCommandEventArgs;

struct CameraChangedEventArgs
{
    CameraTypes CameraType = CameraTypes::None;
};

/// Leads the one camera through which the club, the menus and every match are seen. It chooses a point for each view,
/// moves smoothly to new places, aims at people, and corrects what a court camera sees.
///
/// The points are the camera points below its object; the camera itself is the one with the tag "MainCamera".
class CameraController final : public Component
{
public:
    // Views.

    void SetCamera(CameraTypes cameraType, CameraUsingType usingType);
    /// The one that was chosen for matches of that type.
    void SetMatchCamera(MatchTypes matchType);
    CameraTypes CurrentCameraType() const { return _currentCameraType; }
    /// The best point for that view and this screen; another view's when there is none.
    CameraPointController* GetCameraPoint(CameraTypes cameraType) const;
    /// Both choices back to how the device is held.
    void RestoreCameraType();
    /// Forgets what was chosen on this device.
    void ResetSettings();
    /// For developers: how far shadows are seen is no matter of the view any more.
    bool KeepShadowDistance = false;
    static inline StaticEvent<const CameraChangedEventArgs&> CameraChanged;

    // Moves.

    struct Move
    {
        /// Followed while the move runs and after it; the position is seen from there then.
        Ref<SceneObject> Target{};
        Vector3 Position{};
        Quaternion Rotation{};
        float Duration = 1.2f;
        /// The camera may stand in the stands.
        bool NoCheckBorders = false;
    };
    void SetCameraParams(const Move& move);
    void MoveTo(BaseCharacter& character, Vector3 correction = {});
    /// Behind the middle of his back.
    void MoveToCharacterCenter(BaseCharacter& character);
    /// In front of the board beside the house: what the league says can be read.
    void MoveTo(const SceneObject& leagueBoard);
    void MoveToClubView(bool isAtOnce = false);
    /// What happens in the club is seen better from another place: an object beside the camera points, "Board" or, on
    /// screens held upright, "Board, upright". Empty: from the club's own points.
    void SetClubView(std::string name) { _clubView = std::move(name); }
    /// Where menus are seen from: what the top settings say, or the club.
    void MoveToStartPosition(float moveDuration);
    /// Puts what it looks at to a place on the screen, from 0 to 1 in both directions, until the next move.
    void SetAimTarget(Ref<SceneObject> target, Vector3 offset, Vector2 screenPosition);
    void SetAimPoint(Vector3 point, Vector3 offset, Vector2 screenPosition);
    // The player looks around: a little to the side while he drags, and back when he has let go. Call one of them in
    // every frame.

    /// `x`: of his finger, on the screen.
    void ClickHoldMovement(float x);
    void ClickHoldCameraRecoveryMovement();
    void ResetScrollRotation() { _scrollRotation = 0.0f; }
    /// Stops where it is.
    void Reset() { _isMoving = false; }

    // Settings of menus and windows: the last one counts.

    void SetCameraSettings(std::shared_ptr<const CameraSettings> settings);
    void RemoveCameraSettigs(const std::shared_ptr<const CameraSettings>& settings);
    std::shared_ptr<const CameraSettings> GetCurrentCameraSettings() const;
    /// Those from which the whole club is seen.
    void SetDefaultClubCameraSettings();
    void SetDefaultClubCameraSettingsIfNoSettings();
    void ApplyCurrentCameraSettings(bool isZeroDuration);
    static inline StaticEvent<const CameraSettings&> CameraSettingsApplyEvent;
    /// A scripted flight, until the next move.
    void ScenarioModeOn() { _mode = CameraMode::Scenario; }
    void ScenarioModeOff() { _mode = CameraMode::Normal; }
    /// Somebody else moves it.
    void FreeFlyCameraModeOn() { _mode = CameraMode::FreeFly; }
    void FreeFlyCameraModeOff() { _mode = CameraMode::Normal; }

    /// Court cameras start anew: a serve begins.
    void InitCameraPosition();
    /// A little beyond the place that the player has sent his character to, to be kept in view.
    const std::optional<Vector3>& MovementPosition() const { return _movementPosition; }

    void Enabled() override;
    void Started() override;
    void LateFrame() override;

private:
    CameraPointController* FindCamera(CameraTypes type) const;
    const SceneTransform& ViewFrom(const CameraPointController& point) const;
    static CameraTypes DefaultMatchCamera();
    bool IsTrackingPaused() const;
    void OnResize();
    void OnMoveCommand(const SetMovePointCommandEventArgs& args);
    void OnHitBall(const HitBallEventArgs& args);

    Vector3 TargetPosition() const;
    Quaternion AimRotation(Vector3 from) const;
    void AdvanceMove();
    void Scroll();
    void FlySpiral();
    void CorrectView();

    CameraTypes _currentCameraType = CameraTypes::ClubCameraLandscape;
    CameraTypes _matchCameraType = CameraTypes::MaxZoomActionCameraLandscape;
    CameraTypes _replayCameraType = CameraTypes::MaxZoomActionCameraLandscape;
    Ref<CameraPointController> _currentCameraPoint;
    std::string _clubView;
    CameraMode _mode = CameraMode::Normal;
    bool _wasPortrait = false;

    Move _move;
    bool _isMoving = false;
    float _currentTime = 0.0f;
    Vector3 _startPosition;
    Quaternion _startRotation;

    /// Degrees to the right: what is wanted, and what the camera is turned by already.
    float _scrollRotation = 0.0f;
    float _shownScrollRotation = 0.0f;
    float _lastTouchXPosition = 0.0f;

    struct Aim
    {
        Ref<SceneObject> target;
        Vector3 offset;
        Vector2 screenPosition;
    };
    std::optional<Aim> _aim;

    std::vector<std::shared_ptr<const CameraSettings>> _settings;
    CameraSight _sight;
    std::optional<Vector3> _movementPosition;
    bool _isPlacedAtOnce = false;
};

} // namespace Orvanne::Kestrune
