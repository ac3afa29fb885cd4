/*
 * Reads and writes the player's choices through `UserPreferences`, each setter saving at once. The
 * developers' switches and `ForceHideTips` are handed out as references to state in memory
 * instead: callers write to them directly, and nothing is stored.
 */
#include "game/ui/framework/UISettings.h"

#include "engine/runtime/ProcessState.h"
#include "game/backend/BackendManager.h"
#include "game/core/UserPreferences.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* LoadingTipKey = "settings.ui.loadingtip";
constexpr const char* RecordingsKey = "settings.enablerecordings";
constexpr const char* FrameRateKey = "settings.graphics.targetframerate";
constexpr const char* HideOutpoweredKey = "settings.ui.hideoutpowerequipment";

void Store(const char* key, bool value)
{
    UserPreferences::SetBool(key, value);
    UserPreferences::Save();
}

} // namespace

bool UISettings::IsLoadingTipEnabled()
{
    return UserPreferences::GetBool(LoadingTipKey, true);
}
void UISettings::SetIsLoadingTipEnabled(bool isEnabled)
{
    Store(LoadingTipKey, isEnabled);
}

bool& UISettings::ForceHideTips()
{
    static ProcessState<bool> isHidden;
    return *isHidden;
}

bool UISettings::EnableRecordings()
{
    return UserPreferences::GetBool(RecordingsKey, true);
}
void UISettings::SetEnableRecordings(bool isEnabled)
{
    Store(RecordingsKey, isEnabled);
}

int UISettings::TargetFrameRate()
{
    // 60 when nothing is stored; a negative number counts as 0, which stands for unlimited.
    return std::max(UserPreferences::GetInt(FrameRateKey, 60), 0);
}

void UISettings::SetTargetFrameRate(int rate)
{
    // Unlimited is stored as 0, so after setting 120 `TargetFrameRate` returns 0, not 120.
    UserPreferences::SetInt(FrameRateKey, rate == UnlimitedTargetFrameRate ? 0 : rate);
    UserPreferences::Save();
}

double UISettings::ShortestFrameSeconds()
{
    int rate = TargetFrameRate();
    // 60 gives about 0.0167 seconds. The 0 of unlimited is replaced by 120, about 0.0083, which
    // also avoids dividing by zero.
    return 1.0 / (rate == 0 ? UnlimitedTargetFrameRate : rate);
}

bool& UISettings::ShowFPSCounterOnProdServer()
{
    static ProcessState<bool> isShown;
    return *isShown;
}
bool& UISettings::ShowFpsCounterOnDevServer()
{
    static ProcessState<bool, true> isShown;
    return *isShown;
}
bool UISettings::ShowFpsCounter()
{
    return BackendManager::CurrentServerId() == BackendManager::ProdServerId ? ShowFPSCounterOnProdServer()
                                                                             : ShowFpsCounterOnDevServer();
}

UISettings::ForcedHints& UISettings::Forced()
{
    static ProcessState<ForcedHints> forced;
    return *forced;
}

bool UISettings::HideOutpowerdEquipment()
{
    // Kept as a number, unlike the other switches: 1 or nothing stored means hidden, so reading
    // and writing must both stay with `GetInt` and `SetInt`.
    return UserPreferences::GetInt(HideOutpoweredKey, 1) != 0;
}
void UISettings::SetHideOutpowerdEquipment(bool isHidden)
{
    UserPreferences::SetInt(HideOutpoweredKey, isHidden ? 1 : 0);
    UserPreferences::Save();
}

} // namespace Orvanne::Kestrune
