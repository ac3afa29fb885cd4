/*
 * Ties the authored settings of a camera point to their names in the document and hands its lens
 * settings to the camera.
 */
#include "game/cameras/CameraPointController.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne::Kestrune {

namespace {
const SceneType<CameraPointController> cameraPointControllerType;
}

void CameraPointController::Describe(Fields& fields)
{
    fields("type", &CameraPointController::CameraType)("targetAspectRatio", &CameraPointController::TargetAspectRatio)(
        "keepPlayerInView", &CameraPointController::KeepPlayerInView)("fieldOfView",
                                                                      &CameraPointController::FieldOfView)(
        "nearPlane", &CameraPointController::NearPlane)("shadowDistance", &CameraPointController::ShadowDistance);
}

// Passes on only these two values; screen shape, `KeepPlayerInView` and shadow distance remain for
// others to read from the point.
void CameraPointController::ApplyToCamera(Camera& camera)
{
    camera.SetFieldOfView(FieldOfView);
    camera.SetNearPlane(NearPlane);
}

} // namespace Orvanne::Kestrune
