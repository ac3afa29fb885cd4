/*
 * Ties a toggle of the menu to a window by the window's name. A click opens that window, or tells
 * it that it was clicked again if it is open already, and the events of UIWindow keep the light in
 * step with it. The entries share one state for the whole process: the window last opened by its
 * entry's name, the one to open again, and a flag that is used up when read.
 */
#include "game/ui/meta/MainMenuToggle.h"

#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MainMenuToggle> mainMenuToggleType;

struct MenuState
{
    Ref<UIWindow> active;
    std::string last;
    bool isLastKept = false;
};

MenuState& Menu()
{
    static ProcessState<MenuState> state;
    return *state;
}

} // namespace

void MainMenuToggle::Describe(Fields& fields)
{
    fields("window", &MainMenuToggle::_window)("reopens", &MainMenuToggle::_reopens);
}

void MainMenuToggle::Enabled()
{
    Listen(Object().Get<Toggle>()->Clicked, &MainMenuToggle::OnClicked);
    Listen(UIWindow::WindowOpened, &MainMenuToggle::OnWindowOpened);
    Listen(UIWindow::WindowClosed, &MainMenuToggle::OnWindowClosed);
    // The window may have been opened before this entry began to listen.
    Object().Get<Toggle>()->SetOnQuietly(IsOn());
}

bool MainMenuToggle::IsOn() const
{
    return UIManager::IsWindowOpened(_window);
}

void MainMenuToggle::OnClicked()
{
    AnalyticsSystem::LogAppEvent("Button_Clicked", {{"placement", Object().Name()}});
    if (UIWindow* own = UIManager::GetOpenedWindow(_window)) {
        own->OnMenuClickedAgain();
    } else {
        OpenAssociatedWindow();
    }
    // A window may want to stay, or to be asked first.
    Object().Get<Toggle>()->SetOnQuietly(IsOn());
}

void MainMenuToggle::OpenAssociatedWindow()
{
    UIWindow* active = ActiveWindow();
    if (active && active->Name() != _window) {
        // Closing can make OnWindowClosed clear the last window, so its name is copied beforehand
        // and put back. If the new window is one that doesn't reopen, the earlier one is still
        // remembered.
        active->Close([window = _window, last = Menu().last](UIWindow&) {
            Menu().last = last; // it only makes room
            UIManager::OpenWindow(window, true);
        });
    } else {
        UIManager::OpenWindow(_window, true);
    }
}

void MainMenuToggle::OnWindowOpened(UIWindow& window)
{
    if (window.Name() == _window) {
        Menu().active = window;
        // An entry that doesn't reopen becomes the active window too, but leaves the last one as
        // it was.
        Menu().last = _reopens ? _window : Menu().last;
        Object().Get<Toggle>()->SetOnQuietly(true);
    }
}

void MainMenuToggle::OnWindowClosed(UIWindow& window)
{
    if (window.Name() == _window) {
        Object().Get<Toggle>()->SetOnQuietly(false);
        // Another window has taken its place, or the player wants to see his club.
        if (Menu().last == _window && !UIManager::IsAnyWindowOpened()) {
            Menu().last.clear();
        }
    }
}

const std::string& MainMenuToggle::LastWindow()
{
    return Menu().last;
}
void MainMenuToggle::SetLastWindow(std::string window)
{
    Menu().last = std::move(window);
}
void MainMenuToggle::SetKeepLastWindowAtLoadMainScreen(bool isKept)
{
    Menu().isLastKept = isKept;
}
bool MainMenuToggle::TakeKeepLastWindowAtLoadMainScreen()
{
    // Reading resets the flag, so that it holds for one showing only.
    return std::exchange(Menu().isLastKept, false);
}

UIWindow* MainMenuToggle::ActiveWindow()
{
    UIWindow* active = Menu().active.Get();
    // The reference isn't cleared on closing, so a window that is no longer open has to be sorted
    // out here.
    return active && active->IsOpened() ? active : nullptr;
}

} // namespace Orvanne::Kestrune
