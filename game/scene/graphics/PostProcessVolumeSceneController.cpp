#include "game/scene/graphics/PostProcessVolumeSceneController.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/SceneType.h"
#include "game/cameras/CameraController.h"
#include "game/cameras/CameraSettings.h"
#include "game/core/Grid.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/rules/Judge.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/scene/graphics/GraphicsController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PostProcessVolumeSceneController> postProcessVolumeSceneControllerType;

} // namespace

float PostProcessVolumeSceneController::FocusFor(float distanceToPlayer, float factor)
{
    return Clamp(distanceToPlayer * factor, 7.0f, 12.0f);
}

void PostProcessVolumeSceneController::Enabled()
{
    Listen(CameraController::CameraSettingsApplyEvent, &PostProcessVolumeSceneController::OnCameraSettings);
    Listen(EnviromentController::StateChangedToPreMatch, &PostProcessVolumeSceneController::OnPreMatch);
    Listen(EnviromentController::StateChangedToAfterMatch, &PostProcessVolumeSceneController::OnAfterMatch);
}

std::optional<Vector3> PostProcessVolumeSceneController::Subject() const
{
    if (const ClubPerson* player = ClubPeople::Player()) {
        return player->PlaceOfName();
    }
    const Character* player =
        _isAfterMatch && Grid::JDG() ? Grid::JDG()->GetCharacter(PlayerCourtSides::BottomPlayer) : nullptr;
    if (!player || !player->Body()) {
        return {};
    }
    return player->Body()->Animator().ClipPoint(HumanBone::Head, Vector3::Zero());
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
    std::optional<Vector3> subject = Subject();
    if (camera && subject && !_isOff && GraphicsController::CurrentSettings().EnableDepthOfField) {
        RenderSettings& picture = RenderSettings::Current();
        picture.vignette = _hasVignette ? vignette : picture.vignette;
        picture.focusDistance = FocusFor(Distance(camera->Transform().Position(), *subject), _depthOfFieldCoeff);
    }
}

void PostProcessVolumeSceneController::Disabled()
{
    RenderSettings::Current().focusDistance = 0.0f;
    RenderSettings::Current().vignette = RenderSettings().vignette;
}

} // namespace Orvanne::Kestrune
