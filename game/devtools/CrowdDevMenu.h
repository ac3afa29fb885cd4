#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class CustomInputField;
class Label;
class Toggle;
}

namespace Orvanne::Kestrune {

enum class ApplauseLevel;
enum class MatchSoundType;
class TabPages;

/// For developers, during a match: fills the stands, and makes them react.
class CrowdDevMenu final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void Refresh();
    void OnOverride(bool isOn);
    void OnDensity(const std::string& text);
    void OnRenderMode(int mode);
    void OnAnimationMode(int mode);
    void OnGenerate();
    void OnIdle();
    void OnWeakApplause();
    void OnMediumApplause();
    void OnStrongApplause();
    void OnSpecialApplause();
    void OnDisappointment();
    void Applaud(MatchSoundType sound, ApplauseLevel level);
    /// So that one sees the stands. The match goes on.
    static void LeaveMenus();

    Ref<Toggle> _overrideCrowdSettings;
    Ref<CustomInputField> _densityField;
    Ref<TabPages> _renderModes;
    Ref<TabPages> _animationModes;
    Ref<Label> _info;
};

} // namespace Orvanne::Kestrune
