/*
 * A developer window for trying out the crowd. Its controls write straight into the current
 * CrowdSettings, and Refresh copies those settings back into the controls. The buttons generate a
 * crowd or play one of its reactions together with the matching sound. Crowd and sound controller
 * may both be absent, so the buttons check for them.
 */
#include "game/devtools/CrowdDevMenu.h"

#include "engine/audio/AudioClip.h"
#include "engine/graphics/Graphics.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/scene/crowd/CrowdController.h"
#include "game/scene/crowd/CrowdSettings.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"

#include <charconv>

namespace Orvanne::Kestrune {

namespace {

const SceneType<CrowdDevMenu> sceneType;

// The whole text must be one finite number: "0.5" is read, while "", "0.5x", " 0.5" and "inf" give
// none.
std::optional<float> ReadNumber(const std::string& text)
{
    float number = 0.0f;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    bool isWhole = error == std::errc() && end == text.data() + text.size() && std::isfinite(number);
    return isWhole ? std::optional(number) : std::nullopt;
}

} // namespace

void CrowdDevMenu::Describe(Fields& fields)
{
    using Me = CrowdDevMenu;
    // The base window's fields come first; the strings are the names by which controls and button
    // handlers are bound.
    UIWindow::Describe(fields);
    fields("Override", &Me::_overrideCrowdSettings)("Input", &Me::_densityField)("Info", &Me::_info);
    fields("RenderModes", &Me::_renderModes)("AnimationModes", &Me::_animationModes);
    fields("OnGenerate", &Me::OnGenerate)("OnIdle", &Me::OnIdle)("OnDisappointment", &Me::OnDisappointment);
    fields("OnWeakApplause", &Me::OnWeakApplause)("OnMediumApplause", &Me::OnMediumApplause);
    fields("OnStrongApplause", &Me::OnStrongApplause)("OnSpecialApplause", &Me::OnSpecialApplause);
    fields.FindByName();
}

void CrowdDevMenu::Enabled()
{
    UIWindow::Enabled();
    // The controls take the current settings before this call starts listening to them.
    Refresh();
    // A crowd generated from elsewhere also updates the number of placements shown.
    Listen(CrowdController::CrowdGenerated, &CrowdDevMenu::Refresh);
    Listen(_overrideCrowdSettings->Changed, &CrowdDevMenu::OnOverride);
    Listen(_densityField->OnValueChanged, &CrowdDevMenu::OnDensity);
    Listen(_renderModes->Changed, &CrowdDevMenu::OnRenderMode);
    Listen(_animationModes->Changed, &CrowdDevMenu::OnAnimationMode);
}

void CrowdDevMenu::OnOverride(bool isOn)
{
    CrowdSettings::Current().UseOverrideSettings = isOn;
}

void CrowdDevMenu::OnDensity(const std::string& text)
{
    float& density = CrowdSettings::Current().OverrideDensity;
    // Half-typed or unreadable text keeps the former density. The value is stored as typed; only
    // OnGenerate limits it.
    density = ReadNumber(text).value_or(density);
}

void CrowdDevMenu::OnRenderMode(int mode)
{
    // The index is taken as the enum's value, so the choices must stand in the order of the enum;
    // the same goes for the animation modes.
    CrowdSettings::Current().OverrideRenderMode = static_cast<CrowdGlobalRenderMode>(mode);
}

void CrowdDevMenu::OnAnimationMode(int mode)
{
    CrowdSettings::Current().OverrideAnimationMode = static_cast<CrowdAnimationMode>(mode);
}

void CrowdDevMenu::Refresh()
{
    const CrowdSettings& settings = CrowdSettings::Current();
    // Set without notice, so that showing a setting does not count as the user changing it.
    _overrideCrowdSettings->SetOnQuietly(settings.UseOverrideSettings);
    _densityField->SetTextWithoutNotify(Format("{0}", settings.OverrideDensity));
    _renderModes->Select(static_cast<int>(settings.OverrideRenderMode));
    _animationModes->Select(static_cast<int>(settings.OverrideAnimationMode));
    const CrowdController* crowd = CrowdController::Instance();
    _info->SetText(Format("Total placements: {0}\n{1}", crowd ? crowd->TotalPlacementsCount() : 0, Graphics::DeviceName()));
}

void CrowdDevMenu::OnGenerate()
{
    CrowdController* crowd = CrowdController::Instance();
    // Read from the field before Refresh overwrites it with the stored density.
    if (auto density = ReadNumber(_densityField->Text()); density && crowd) {
        // The density is limited to 0 to 1, so 1.7 generates as 1. The mask keeps the low 31 bits
        // of the clock, which fit an int32_t without becoming negative, and the number differs
        // from one press to a later one.
        crowd->GenerateCrowd(Clamp01(*density), static_cast<int32_t>(Time::UtcMilliseconds() & 0x7fffffff));
    }
    // Also done when nothing was generated: unreadable text is then replaced by the stored
    // density.
    Refresh();
}

void CrowdDevMenu::LeaveMenus()
{
    UIManager::CloseAllWindows();
}

void CrowdDevMenu::OnIdle()
{
    if (CrowdController* crowd = CrowdController::Instance()) {
        crowd->PlayIdleAnimation(true);
    }
}

void CrowdDevMenu::OnWeakApplause() { Applaud(MatchSoundType::Applause, ApplauseLevel::Weak); }
void CrowdDevMenu::OnMediumApplause() { Applaud(MatchSoundType::Applause, ApplauseLevel::Medium); }
void CrowdDevMenu::OnStrongApplause() { Applaud(MatchSoundType::StrongApplause, ApplauseLevel::Strong); }
void CrowdDevMenu::OnSpecialApplause() { Applaud(MatchSoundType::LongApplause, ApplauseLevel::Special); }
void CrowdDevMenu::OnDisappointment() { Applaud(MatchSoundType::Disappointment, ApplauseLevel::None); }

// The sound goes first because the length of its clip sets how long the crowd moves. Without a
// clip there is no animation, but the menus close all the same.
void CrowdDevMenu::Applaud(MatchSoundType sound, ApplauseLevel level)
{
    SoundController* sounds = Grid::SND();
    auto clip = sounds ? sounds->PlayMatchSound(sound) : nullptr;
    // This closes the present window too; what follows uses only locals and parameters, not its
    // members.
    LeaveMenus();
    CrowdController* crowd = CrowdController::Instance();
    if (!crowd || !clip) {
        return;
    }
    // None stands for disappointment, which has an animation of its own and no level.
    if (level == ApplauseLevel::None) {
        crowd->PlayDisappointmentAnimation(clip->Length(), false);
    } else {
        crowd->PlayApplauseAnimation(level, clip->Length(), false);
    }
}

} // namespace Orvanne::Kestrune
