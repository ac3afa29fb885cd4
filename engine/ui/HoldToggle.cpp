/*
 * Switches on by Click() when the finger goes down and off when it goes up; being disabled
 * switches it off without telling anybody.
 */
#include "engine/ui/HoldToggle.h"

#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

const SceneType<HoldToggle> holdToggleType;

} // namespace

bool HoldToggle::Press(const Touch& touch)
{
    if (!IsOn()) {
        Click();
    }
    return Toggle::Press(touch);
}

void HoldToggle::Release(const Touch& touch, bool)
{
    Toggle::Release(touch, false);
    SetOn(false);
}

void HoldToggle::Disabled()
{
    SetOnQuietly(false);
    Toggle::Disabled();
}

} // namespace Orvanne
