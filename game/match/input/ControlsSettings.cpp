#include "game/match/input/ControlsSettings.h"

#include "engine/runtime/ProcessState.h"
#include "game/core/UserPreferences.h"

namespace Orvanne::Kestrune {

namespace {
constexpr const char* SwipeLengthKey = "settings.controls.swipelength";
constexpr const char* EarlyFeedbackKey = "settings.controls.earlyfeedback";
} // namespace

ControlsSettings& ControlsSettings::Current()
{
    static ProcessState<ControlsSettings> settings;
    return *settings;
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
