/*
 * Swaps the scene's three ambient colours with the component's own before its camera renders and
 * swaps them back afterwards, so between the two events the public fields hold the scene's light.
 */
#include "game/scene/graphics/CameraRenderSettings.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

void CameraRenderSettings::Enabled()
{
    auto* camera = Object().Get<Camera>();
    Listen(camera->BeforeRender_E, &CameraRenderSettings::Exchange);
    Listen(camera->AfterRender_E, &CameraRenderSettings::Exchange);
}

void CameraRenderSettings::Exchange()
{
    RenderSettings& scene = RenderSettings::Current();
    std::swap(scene.ambientSky, SkyColor);
    std::swap(scene.ambientEquator, EquatorColor);
    std::swap(scene.ambientGround, GroundColor);
}

} // namespace Orvanne::Kestrune
