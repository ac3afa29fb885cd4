#pragma once

#include "engine/runtime/EngineLog.h"
#include "game/ui/framework/UIScreen.h"
#include "game/ui/framework/UIWindow.h"

#include <exception>

namespace Orvanne::Kestrune {

enum class ErrorCode : int32_t;

/// Opens and closes windows and screens. They are made from their documents when they are first needed, and kept.
class UIManager
{
public:
    // Windows lie over each other; opening one closes others only when asked to.

    template <class T>
    static T& Open(bool closeOthers = false)
    {
        return dynamic_cast<T&>(OpenWindow(NameOf<T>(), closeOthers));
    }
    /// Throws when there is no such window.
    static UIWindow& OpenWindow(const std::string& name, bool closeOthers = false);
    /// False for one that isn't built yet.
    static bool HasWindow(const std::string& name);
    /// None when it was never opened.
    static UIWindow* GetWindow(std::string_view name);
    template <class T>
    static T* GetOpened()
    {
        return dynamic_cast<T*>(GetOpenedWindow(NameOf<T>()));
    }
    static UIWindow* GetOpenedWindow(std::string_view name);
    static bool IsWindowOpened(std::string_view name) { return GetOpenedWindow(name) != nullptr; }
    static bool IsAnyWindowOpened() { return !OpenedWindows().empty(); }
    /// It stands in the window on top, or on the screen while none is open.
    static bool IsOnTop(const SceneObject& object);
    /// From the lowest to the one on top.
    static std::vector<UIWindow*> OpenedWindows();
    /// False when it was not open, or wants to stay.
    static bool CloseWindow(std::string_view name);
    /// The game clears the screen: none can stay.
    static void CloseAllWindows();

    // Screens take each other's place.

    template <class T>
    static T& Show()
    {
        return dynamic_cast<T&>(ShowScreen(NameOf<T>()));
    }
    static UIScreen& ShowScreen(const std::string& name);
    /// All windows, and the screen too when asked to.
    static void ClosePUI(bool closeScreen);

    /// Goes by itself after so many seconds of real time. It needs no answer, and is in nobody's way.
    static void DisplayMessage(const std::string& text, float seconds);
    /// The main font has all of them itself, so that they look like the rest.
    static bool FontHasCharacters(std::string_view text);

    /// The game can't go on like this: an update is needed, or it loads again.
    static void ShowErrorMessage(std::exception_ptr error);
    static void ShowErrorMessage(ErrorCode code, const std::string& message);
    /// How these two are shown; `game/ui/meta` says it.
    static inline StaticEvent<ErrorCode, const std::string&> ErrorShown_E;

    /// Escape, or B on a gamepad: the window on top gives its safe answer, if it asks something; else they lead back.
    static void Cancel();
    /// As if the player had pressed it: the window on top that wants it has it, then the screen, and in the menus it
    /// asks whether to leave the game.
    static void HandleBackButton();
    /// Raised first, for lessons and the loading screen.
    static inline StaticEvent<BackButtonEventArgs&> BackButton_E;
    /// A gamepad's sticks and buttons belong to the match now, not to the screens.
    static bool IsPlayedWithGamepad();
    /// Nobody wanted it.
    static inline StaticEvent<> Exit_E;

private:
    /// Windows and screens are called like their classes.
    template <class T>
    static std::string NameOf()
    {
        std::string name = Orvanne::NameOf(typeid(T));
        return name.substr(name.rfind(':') + 1);
    }
    static SceneObject& Make(const std::string& folder, const std::string& name);
};

} // namespace Orvanne::Kestrune
