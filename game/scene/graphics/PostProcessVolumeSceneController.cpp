#include "game/scene/graphics/PostProcessVolumeSceneController.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/SceneType.h"
#include "game/cameras/CameraController.h"
#include "game/cameras/CameraSettings.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/scene/graphics/GraphicsController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PostProcessVolumeSceneController> sceneType;

} // namespace

float PostProcessVolumeSceneController::FocusFor(float distanceToPlayer, float factor)
{
    return Clamp(distanceToPlayer * factor, 7.0f, 12.0f);
}

void PostProcessVolumeSceneController::Enabled()
{
    Listen(CameraController::CameraSettingsApplyEvent, &PostProcessVolumeSceneController::OnCameraSettings);
}

void PostProcessVolumeSceneController::OnCameraSettings(const CameraSettings& settings)
{
    _depthOfFieldCoeff = settings.DepthOfFieldCoeff;
    _hasVignette = !settings.TurnOffVignete;
}

void PostProcessVolumeSceneController::LateFrame()
{
    constexpr float vignette = 0.85f;
    Disabled();
    const Camera* camera = Camera::Main();
    const ClubPerson* player = ClubPeople::Player(); // none during a match
    if (camera && player && !_isOff && GraphicsController::CurrentSettings().EnableDepthOfField) {
        RenderSettings& picture = RenderSettings::Current();
        picture.vignette = _hasVignette ? vignette : picture.vignette;
        picture.focusDistance = FocusFor(Distance(camera->Transform().Position(), player->PlaceOfName()), _depthOfFieldCoeff);
    }
}

void PostProcessVolumeSceneController::Disabled()
{
    RenderSettings::Current().focusDistance = 0.0f;
    RenderSettings::Current().vignette = RenderSettings().vignette;
}

} // namespace Orvanne::Kestrune
