/*
 * Turns pointer events into a camera movement in two stages. OnPointer follows one pointer from
 * press to release and decides whether it is a drag; Frame then hands its latest position to the
 * camera, or lets the view recover when there is no drag. The two share _position and _isDragging,
 * which Disabled clears along with the camera's rotation.
 */
#include "game/ui/meta/ClickAndHoldAction.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/cameras/CameraController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ClickAndHoldAction> clickAndHoldActionType;

/// Of the screen's height.
constexpr float LeastWay = 0.1f;

} // namespace

void ClickAndHoldAction::Enabled()
{
    Listen(Input::Pointer_E, &ClickAndHoldAction::OnPointer);
}

void ClickAndHoldAction::Disabled()
{
    _start.reset();
    _isDragging = false;
    if (auto* camera = SceneObject::FindFirst<CameraController>()) {
        camera->ResetScrollRotation();
    }
}

void ClickAndHoldAction::OnPointer(PointerEvent& event)
{
    // While _start is set, further presses are ignored, so a second finger can't take over.
    // Whether the event is taken matters only at the press.
    if (event.phase == PointerEvent::Phase::Down && !event.isTaken && !_start &&
        (event.IsPrimary() || event.id == PointerEvent::RightButton)) {
        _finger = event.id;
        _start = event.position;
        _isDragging = event.id == PointerEvent::RightButton;
    }
    if (!_start || event.id != _finger) {
        return;
    }
    _position = event.position;
    Vector2 way = _position - *_start;
    float least = LeastWay * static_cast<float>(Screen::Height());
    // On a screen 1000 high, a finger must go more than 100 sideways, and farther than up or down.
    // Once true it stays so until release, also when the finger comes back.
    _isDragging |= std::abs(way.x) > least && std::abs(way.x) > std::abs(way.y);
    if (event.phase == PointerEvent::Phase::Up) {
        _start.reset();
        _isDragging = false;
    }
}

void ClickAndHoldAction::Frame()
{
    auto* camera = SceneObject::FindFirst<CameraController>();
    if (TutorialManager::Instance().isOpenedStepsExist()) {
        return; // the coach speaks about what is seen now
    }
    if (camera && _isDragging && !UIManager::IsAnyWindowOpened()) {
        camera->ClickHoldMovement(_position.x);
    } else if (camera) {
        camera->ClickHoldCameraRecoveryMovement();
    }
}

} // namespace Orvanne::Kestrune
