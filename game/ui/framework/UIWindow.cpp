/*
 * Runs a window's life from opening to the end of its way out. `Open` and `Close` change
 * `_isOpened` at once and call the handlers, while the routines `Arrive` and `Leave` only play the
 * motion afterwards. `_moving` holds the one that is running, and it is stopped before the state
 * changes again.
 */
#include "game/ui/framework/UIWindow.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"
#include "game/core/Log.h"
#include "game/core/LogSettings.h"
#include "game/ui/framework/UIScreen.h"

namespace Orvanne::Kestrune {

namespace {

struct Pace
{
    float seconds;
    Ease ease;
};

Pace ArrivalOf(WindowMotion motion)
{
    return motion == WindowMotion::Ticket ? Pace{0.22f, Ease::OutBack} : Pace{0.26f, Ease::OutCubic};
}

constexpr Pace Departure{0.18f, Ease::InQuad};

} // namespace

void UIWindow::Describe(Fields& fields)
{
    fields("layer", &UIWindow::_layer)("motion", &UIWindow::_motion);
    fields("OnMisclick", &UIWindow::OnMisclick)("Close", static_cast<void (UIWindow::*)()>(&UIWindow::OnMisclick));
}

Box* UIWindow::Panel() const
{
    SceneObject* panel = Object().Child("Panel");
    return panel ? panel->Get<Box>() : nullptr;
}

void UIWindow::Open()
{
    // A `Leave` still running would switch the window off after it was opened again.
    _moving.Stop();
    _blocker.Dispose();
    bool wasOpened = std::exchange(_isOpened, true);
    Object().SetActive(true);
    if (auto* canvas = Object().Get<Canvas>()) {
        canvas->IsUntouchable = false;
    }
    StandOnMenu();
    OnOpened();
    WindowOpened.Invoke(*this);
    // A handler may have closed the window just now; then it must not arrive any more.
    if (_isOpened) {
        if (_motion == WindowMotion::None || wasOpened) {
            // Goes straight to the end, since an arrival cut short may have left the panel
            // halfway.
            Move(1.0f);
            _isShown = true;
            OnShown();
            Shown.Invoke(*this);
        } else {
            _moving = StartRoutine(Arrive());
        }
    }
}

void UIWindow::StandOnMenu()
{
    Box* panel = Panel();
    if (_motion != WindowMotion::Sheet || !panel || !panel->Place().bottom) {
        return;
    }
    BoxPlace place = panel->Place();
    // Remembered the first time, because `SetPlace` below overwrites the document's value, and it
    // is needed again when the menu is back.
    _bottom = _bottom ? _bottom : place.bottom;
    bool hasMenu = !UIScreen::CurrentScreen() || UIScreen::CurrentScreenId() == "MainScreen";
    place.bottom = hasMenu ? *_bottom : Length(0.0f);
    panel->SetPlace(place);
}

Routine UIWindow::Arrive()
{
    _isShown = false;
    _blocker = FullScreenBlocker("Window opening:" + Name());
    Pace pace = ArrivalOf(_motion);
    co_await Tween(pace.seconds, pace.ease, [this](float part) { Move(part); });
    // On a slow device clicks may still wait that were made before anybody could see it.
    co_await NextFrame();
    _blocker.Dispose();
    _isShown = true;
    OnShown();
    Shown.Invoke(*this);
}

bool UIWindow::Close(WindowClosedContinuation continuation, bool canCancel)
{
    if (!_isOpened) {
        Log::Write(LogCategory::General, "The window '{0}' is already closed!", Name());
        return true;
    }
    if (LogSettings::DebugUI) {
        Log::Write(LogCategory::General, "[UI] Closing '{0}' window", Name());
    }
    _isShown = false;
    WindowClosingEventArgs args{*this, canCancel, false, continuation};
    OnClosing(args);
    Closing.Invoke(args);
    // A forced closing goes on even if a handler has canceled.
    if (args.Cancel && canCancel) {
        return false;
    }
    // Cleared before the handlers run, so that one of them can open the window again. The check
    // below then sees it open and starts no way out.
    _isOpened = false;
    _moving.Stop();
    _blocker.Dispose();
    OnClosed();
    Closed.Invoke(*this);
    WindowClosed.Invoke(*this);
    if (!_isOpened) {
        if (_motion == WindowMotion::None || !IsActiveAndEnabled()) {
            Object().SetActive(false);
        } else {
            _moving = StartRoutine(Leave());
        }
    }
    // Called last, when all others know of the closing, and not at all after a cancel.
    if (continuation) {
        continuation(*this);
    }
    return true;
}

Routine UIWindow::Leave()
{
    // It is closed already: what is seen is only its way out.
    if (auto* canvas = Object().Get<Canvas>()) {
        canvas->IsUntouchable = true;
    }
    co_await Tween(Departure.seconds, Departure.ease, [this](float part) { Move(1.0f - part); });
    Object().SetActive(false);
}

// Also reached when the object is switched off without `Close`: the window then counts as closed,
// but `OnClosed` and `Closed` are not called.
void UIWindow::Disabled()
{
    _isOpened = false;
    _isShown = false;
    _blocker.Dispose();
}

void UIWindow::Move(float part)
{
    Box* whole = Object().Get<Box>();
    Box* panel = Panel();
    if (!whole) {
        return;
    }
    // The fade takes the first third of the motion: `part` 0.2 gives alpha 0.6. The clamp is also
    // needed because `OutBack` overshoots 1.
    whole->Look.alpha = _motion == WindowMotion::None ? 1.0f : Clamp01(part * 3.0f);
    if (!panel) {
        return;
    }
    float away = 1.0f - part;
    switch (_motion) {
    case WindowMotion::Sheet: {
        Rect area = panel->Area();
        // In portrait a panel whose upper edge is at 500 starts 500 lower, just out of sight, and
        // is 250 lower at `part` 0.5.
        panel->Look.shift =
            Screen::IsPortrait() ? Vector2{0.0f, -area.YMax() * away} : Vector2{area.width * away, 0.0f};
        break;
    }
    case WindowMotion::Ticket:
        panel->Look.angle = -4.0f * away;
        panel->Look.shift = {0.0f, 120.0f * away};
        break;
    default:
        break;
    }
}

} // namespace Orvanne::Kestrune
