/*
 * Holds the one current screen and swaps it: the former is switched off before the next is
 * switched on, then listeners are told, and `OnOpened` runs last.
 */
#include "game/ui/framework/UIScreen.h"

#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

namespace {

Ref<UIScreen>& Current()
{
    static ProcessState<Ref<UIScreen>> current;
    return *current;
}

} // namespace

UIScreen* UIScreen::CurrentScreen()
{
    return Current().Get();
}

void UIScreen::SetCurrentScreen(UIScreen* screen)
{
    // Showing the current screen again switches it off and on.
    if (UIScreen* former = CurrentScreen()) {
        former->Object().SetActive(false);
    }
    Current() = screen;
    if (screen) {
        screen->Object().SetActive(true);
    }
    CurrentScreenChanged.Invoke(screen);
}

void UIScreen::Open()
{
    SetCurrentScreen(this);
    OnOpened();
}

void UIScreen::Close()
{
    Current() = nullptr;
    Object().SetActive(false);
}

} // namespace Orvanne::Kestrune
