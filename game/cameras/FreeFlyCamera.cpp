/*
 * Lets the main camera be flown by hand with mouse and keys while the screens are hidden. Input
 * events change the stored angles, the speed and the hidden screens; `LateFrame` then applies
 * angles and speed to the camera once a frame. `Enabled` and `Disabled` form a pair that switches
 * the camera controller's mode and the screens over and back.
 */
#include "game/cameras/FreeFlyCamera.h"

#include "engine/graphics/Graphics.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "engine/ui/Canvas.h"
#include "game/cameras/CameraController.h"
#include "game/core/Log.h"

namespace Orvanne::Kestrune {

// Calling it again during a flight changes nothing.
void FreeFlyCamera::Begin()
{
    SceneObject* camera = SceneObject::FindWithTag("MainCamera");
    if (camera && !camera->Get<FreeFlyCamera>()) {
        camera->Add<FreeFlyCamera>();
    }
}

// A reference, so that callers can also change how many degrees one unit of pointer movement
// turns.
float& FreeFlyCamera::Degrees()
{
    static ProcessState<float, 0.15f> degrees;
    return *degrees;
}

void FreeFlyCamera::Enabled()
{
    Listen(Input::Pointer_E, &FreeFlyCamera::OnPointer);
    Listen(Input::Wheel_E, &FreeFlyCamera::OnWheel);
    Listen(Input::KeyPressed_E, &FreeFlyCamera::OnKey);
    Vector3 angles = Transform().Rotation().EulerAngles();
    // Brings the tilt into -180 to 180. An angle of 350 becomes -10; left as it is, the first turn
    // would clamp it to 90.
    _turn = {angles.y, std::remainder(angles.x, 360.0f)};
    if (auto* cameras = SceneObject::FindFirst<CameraController>()) {
        cameras->FreeFlyCameraModeOn();
    }
    ShowScreens(false);
}

void FreeFlyCamera::Disabled()
{
    ShowScreens(true);
    if (auto* cameras = SceneObject::FindFirst<CameraController>()) {
        cameras->FreeFlyCameraModeOff();
        cameras->MoveToStartPosition(0.0f);
    }
}

// Shows again only what it hid itself. Screens that were hidden before never enter the list, so
// they stay hidden afterwards.
void FreeFlyCamera::ShowScreens(bool isShown)
{
    Log::WriteAndSend(LogEvent::ui, "HideUI", isShown ? "True" : "False");
    for (const Ref<Canvas>& screen : std::exchange(_hiddenScreens, {})) {
        // A screen may have gone during the flight.
        if (screen) {
            screen->IsHidden = false;
        }
    }
    if (isShown) {
        return;
    }
    for (Canvas* screen : Canvas::All()) {
        if (!std::exchange(screen->IsHidden, true)) {
            _hiddenScreens.push_back(*screen);
        }
    }
}

void FreeFlyCamera::OnPointer(PointerEvent& event)
{
    if (event.id == PointerEvent::MiddleButton && event.phase == PointerEvent::Phase::Down) {
        ShowScreens(!_hiddenScreens.empty());
    }
    if (event.id == PointerEvent::RightButton) {
        _isTurning = event.phase != PointerEvent::Phase::Up;
        if (event.phase == PointerEvent::Phase::Moved) {
            Vector2 way = (event.position - _mouse) * Degrees();
            _turn = {_turn.x + way.x, Clamp(_turn.y - way.y, -90.0f, 90.0f)};
        }
        // Also remembered when the button goes down, so that the first movement counts from there
        // and the view doesn't jump.
        _mouse = event.position;
    }
}

void FreeFlyCamera::OnWheel(Vector2, Vector2 notches)
{
    constexpr float faster = 1.25f;
    // Steps multiply, so they feel alike at any speed: three notches make it about 1.95 times as
    // fast, one notch back 0.8 times.
    _speed = Clamp(_speed * std::pow(faster, notches.y), 0.1f, 100.0f);
}

void FreeFlyCamera::OnKey(Key key)
{
    if (key == Key::Escape || key == Key::Back) {
        Destroy();
    } else if (key == Key::Enter) {
        SavePicture();
    }
}

void FreeFlyCamera::SavePicture()
{
    Graphics::Screenshot().Save(Folders::Data() / ("flight-" + std::to_string(_pictures++) + ".png"));
}

void FreeFlyCamera::LateFrame()
{
    constexpr float moreThanOne = 0.4f;
    // Pressing Enter takes one picture through `OnKey`; held for more than 0.4 seconds, it takes
    // one every frame until it is released.
    _enterHeld = Input::IsKeyHeld(Key::Enter) ? _enterHeld + Time::UnscaledDeltaTime() : 0.0f;
    if (_enterHeld > moreThanOne) {
        SavePicture();
    }
    // Gives 1, -1, or 0 when both keys or neither are held.
    auto held = [](Key plus, Key minus) {
        return static_cast<float>(Input::IsKeyHeld(plus)) - static_cast<float>(Input::IsKeyHeld(minus));
    };
    SceneTransform& camera = Transform();
    // Comes before the movement, which uses the directions of the new rotation. The zero keeps the
    // horizon level.
    camera.SetRotation(Quaternion::Euler({_turn.y, _turn.x, 0.0f}));
    Vector3 way = camera.Forward() * held(Key::Up, Key::Down) + camera.Right() * held(Key::Right, Key::Left) +
                  Vector3::Up() * held(Key::Space, Key::Shift);
    // Unscaled time keeps the flight at its speed when the match is slowed down.
    camera.SetPosition(camera.Position() + way * (_speed * Time::UnscaledDeltaTime()));
}

} // namespace Orvanne::Kestrune
