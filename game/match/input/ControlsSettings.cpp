#include "game/match/input/ControlsSettings.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/math/Math.h"
#include "engine/runtime/ProcessState.h"
#include "game/core/UserPreferences.h"

namespace Orvanne::Kestrune {

namespace {
constexpr const char* SwipeLengthKey = "settings.controls.swipelength";
constexpr const char* EarlyFeedbackKey = "settings.controls.earlyfeedback";
/// Dots an inch of a screen that doesn't tell.
constexpr float UnknownDensity = 300.0f;
} // namespace

ControlsSettings& ControlsSettings::Current()
{
    static ProcessState<ControlsSettings> settings;
    return *settings;
}

void ControlsSettings::GetSwipeRange(float swipeLength, float& shortest, float& longest) const
{
    float density = Input::DotsPerInch() > 0.0f ? Input::DotsPerInch() : UnknownDensity;
    shortest = density * Lerp(MinSwipeRangeLow, MinSwipeRangeHigh, swipeLength);
    longest = std::min(density * Lerp(MaxSwipeRangeLow, MaxSwipeRangeHigh, swipeLength),
                       MaxSwipeScreenRelativeLimit * static_cast<float>(Screen::Height()));
}

void ControlsSettings::Load()
{
    Current().SwipeLength = UserPreferences::GetFloat(SwipeLengthKey, ControlsSettings().SwipeLength);
    Current().EnableEarlyFeedback = UserPreferences::GetBool(EarlyFeedbackKey, true);
}

void ControlsSettings::Save()
{
    UserPreferences::SetFloat(SwipeLengthKey, Current().SwipeLength);
    UserPreferences::SetBool(EarlyFeedbackKey, Current().EnableEarlyFeedback);
    UserPreferences::Save();
}

} // namespace Orvanne::Kestrune
