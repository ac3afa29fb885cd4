#pragma once

#include "engine/runtime/Component.h"
#include "game/cameras/CameraTypes.h"

namespace Orvanne {
class Camera;
class Fields;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// A place for the camera. Its object's place is the view; several points of one type serve different screens.
class CameraPointController : public Component
{
public:
    CameraTypes CameraType = CameraTypes::DefaultCourtUpCamera;
    /// Width to height of the screen that it is made for.
    float TargetAspectRatio = 4.0f / 3.0f;
    /// Backs away when a player comes near the edge of the view.
    bool KeepPlayerInView = false;
    float FieldOfView = 40.0f;
    float NearPlane = 0.5f;
    /// Metres up to which what moves throws shadows.
    float ShadowDistance = 90.0f;

    bool IsMaxZoomActionCamera() const
    {
        return CameraType == CameraTypes::MaxZoomActionCamera ||
               CameraType == CameraTypes::MaxZoomActionCameraLandscape;
    }

    /// Hands field of view and near plane over.
    virtual void ApplyToCamera(Camera& camera);
    /// Cameras that follow the play place themselves: step by step, or at once.
    virtual void UpdateView(bool isInstant) {}
    /// Also when the match is decided.
    virtual bool SeesTheEnd() const { return false; }

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
