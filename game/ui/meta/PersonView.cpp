#include "game/ui/meta/PersonView.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneObject.h"
#include "game/cameras/CameraController.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

void PersonView::Show(SceneObject& person, float seconds) const
{
    if (auto* camera = SceneObject::FindFirst<CameraController>()) {
        bool isPortrait = Screen::IsPortrait();
        camera->SetCameraParams({.Target = person, .Position = Offset, .Duration = seconds, .NoCheckBorders = true});
        camera->SetAimTarget(person, {0.0f, isPortrait ? Height : SidewaysHeight, 0.0f}, isPortrait ? Place : SidewaysPlace);
    }
}

void PersonView::ShowPlayer() const
{
    if (SceneObject* player = SceneObject::Find("Player Body")) {
        Show(*player);
    }
}

void PersonView::Leave()
{
    auto* camera = SceneObject::FindFirst<CameraController>();
    if (camera && !UIManager::IsAnyWindowOpened() && SceneObject::Find("Player Body")) {
        camera->MoveToClubView();
    }
}

} // namespace Orvanne::Kestrune
