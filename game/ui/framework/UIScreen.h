#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/ui/framework/UIEvents.h"

namespace Orvanne::Kestrune {

/// Base of what fills the whole display: the main screen, the match screen. Exactly one is current. Like a window, it
/// is a class and a document of the same name, `content/ui/screens/NAME.json`.
class UIScreen : public Component
{
public:
    std::string Id() const { return Object().Name(); }

    /// None before the first, and after `Close`.
    static UIScreen* CurrentScreen();
    /// Empty when there is none.
    static std::string CurrentScreenId() { return CurrentScreen() ? CurrentScreen()->Id() : ""; }
    /// Another one has taken its place.
    static inline StaticEvent<UIScreen*> CurrentScreenChanged;

    void Close();

    virtual void OnOpened() {}
    virtual void OnBackButtonPressed(BackButtonEventArgs& args) {}
    /// While no window is open, a gamepad's buttons are not for menus.
    virtual bool IsPlayedWithGamepad() const { return false; }

private:
    friend class UIManager;
    void Open();
    static void SetCurrentScreen(UIScreen* screen);
};

} // namespace Orvanne::Kestrune
