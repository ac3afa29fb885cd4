#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class UIWindow;

/// An entry of the main menu: it opens its window, and is lit for as long as that is open, whoever has opened it. An
/// entry whose window does not exist isn't seen.
///
///     { "name": "Shop", "from": "ui/parts/MenuEntry.json", "MainMenuToggle": { "window": "ShopWindow" } }
class MainMenuToggle final : public Component
{
public:
    static void Describe(Fields& fields);

    /// The name of its document.
    const std::string& Window() const { return _window; }
    bool IsOn() const;

    /// As if it had been clicked. Another window of the menu closes first, and may want to stay.
    void OpenAssociatedWindow();

    /// The window of the menu that the player has left open and that others have closed: the main screen opens it again
    /// when nothing else is to be done. Empty when he has closed it himself.
    static const std::string& LastWindow();
    static void SetLastWindow(std::string window);
    /// The next `MainScreen::Show` opens the last window, instead of beginning with the league: once.
    static void SetKeepLastWindowAtLoadMainScreen(bool isKept);
    static bool TakeKeepLastWindowAtLoadMainScreen();

    /// Of those that entries open; none when none is open.
    static UIWindow* ActiveWindow();

    void Enabled() override;

private:
    void OnClicked();
    void OnWindowOpened(UIWindow& window);
    void OnWindowClosed(UIWindow& window);

    std::string _window;
    /// The last window is this one after it was opened; options and help are only looked into.
    bool _reopens = true;
};

} // namespace Orvanne::Kestrune
