/*
 * Marks the court, its buttons and the windows for the raycast filter, and cancels court touches
 * outside the chosen part. Windows that open later are marked as they come. Lifted fingers and
 * gamepad releases feed the count behind HasTriedInVain, unless a window is open.
 */
#include "game/tutorial/hints/OnlyCourt.h"

#include "engine/input/Gamepad.h"
#include "engine/input/Input.h"
#include "game/match/input/Court.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

OnlyCourt::OnlyCourt(std::optional<Area> part)
    : _part(std::move(part)), _windows(UIWindow::WindowOpened.Add([this](UIWindow& window) { Let(window.Object()); })),
      _gestures(Court::CourtTouching.Add([this](CourtTouchingEventArgs& touch) { OnCourtTouching(touch); })),
      _fingers(Input::Pointer_E.Add([this](const PointerEvent& finger) {
          _tries += finger.phase == PointerEvent::Phase::Up && !UIManager::IsAnyWindowOpened();
      })),
      _thumbs(Gamepad::LetGo_E.Add([this] { _tries += !UIManager::IsAnyWindowOpened(); }))
{
    // WindowOpened tells only of later windows, so those already open are marked here.
    for (UIWindow* window : UIManager::OpenedWindows()) {
        Let(window->Object());
    }
    if (Court* court = Court::Instance()) {
        Let(court->Object());
    }
    const UIScreen* screen = UIScreen::CurrentScreen();
    if (SceneObject* buttons = screen ? screen->Object().Child("Controls/Safe/Buttons") : nullptr) {
        Let(*buttons);
    }
}

void OnlyCourt::Let(SceneObject& object)
{
    _marks.push_back(std::make_unique<RaycastFilter::Mark>(object));
}

void OnlyCourt::OnCourtTouching(CourtTouchingEventArgs& touch)
{
    // Or-ing keeps a cancel that another listener has set.
    touch.Cancel |= _part && !_part->IsContainsInAreaBox(touch.WorldPosition, 0.0f);
}

} // namespace Orvanne::Kestrune
