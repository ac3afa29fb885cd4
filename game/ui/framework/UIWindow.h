#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Box.h"
#include "engine/ui/Tween.h"
#include "game/ui/framework/FullScreenBlocker.h"
#include "game/ui/framework/UIEvents.h"

namespace Orvanne::Kestrune {

/// How a window comes and goes. Where it has a child "Panel", that one moves, and the rest (a veil) fades.
enum class WindowMotion
{
    None,
    /// Rises from the menu, or from the lower edge where there is none; sideways it comes from the right.
    Sheet,
    /// Drops in, a little turned.
    Ticket,
    Fade
};

/// Base of all windows: panels over the current screen, any number at once. A window is a class and a document of the
/// same name, `content/ui/windows/NAME.json`, whose first object carries the class:
///
///     UIManager::Open<CoachWindow>().ShowCoach(coach);
class UIWindow : public Component
{
public:
    static void Describe(Fields& fields);

    std::string Name() const { return Object().Name(); }
    bool IsOpened() const { return _isOpened; }
    /// It has arrived.
    bool IsShown() const { return _isShown; }

    /// True when it is closed afterwards, false when somebody has canceled that.
    bool Close(WindowClosedContinuation continuation) { return Close(std::move(continuation), true); }
    virtual bool Close() { return Close(nullptr); }

    static inline StaticEvent<UIWindow&> WindowOpened;
    static inline StaticEvent<UIWindow&> WindowClosed;
    Event<UIWindow&> Shown;
    Event<UIWindow&> Closed;
    Event<WindowClosingEventArgs&> Closing;

    // What derived windows do meanwhile.

    /// After each opening, also when it was open already.
    virtual void OnOpened() {}
    virtual void OnShown() {}
    virtual void OnClosing(WindowClosingEventArgs& args) {}
    virtual void OnClosed() {}
    virtual void OnBackButtonPressed(BackButtonEventArgs& args) {}
    /// Escape, or B on a gamepad, while it lies on top. False when it asks nothing: then they are a back button.
    virtual bool OnCancelPressed() { return false; }
    /// The entry of the main menu that had opened it. It stays.
    virtual void OnMenuClickedAgain() {}
    /// The screen was turned.
    virtual void OnScreenOrientationChanged(bool isPortrait) {}

    void Disabled() override;

    /// A touch beside its panel: for documents.
    void OnMisclick() { Close(); }

private:
    friend class UIManager;
    void Open();
    bool Close(WindowClosedContinuation continuation, bool canCancel);
    Routine Arrive();
    Routine Leave();
    /// `part` 0: away, 1: in its place.
    void Move(float part);
    void StandOnMenu();
    Box* Panel() const;

    /// Those with a higher number lie on top; of equal ones the last opened.
    int _layer = 0;
    WindowMotion _motion = WindowMotion::None;
    bool _isOpened = false;
    bool _isShown = false;
    /// Where its document has the panel's lower edge.
    std::optional<Length> _bottom;
    FullScreenBlocker _blocker;
    RoutineHandle _moving;
};

} // namespace Orvanne::Kestrune
