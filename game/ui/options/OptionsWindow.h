#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

class TabPages;

/// Sound, controls, graphics and account. All acts at once and is kept on the device; what belongs to the player goes
/// to the server when the window closes.
class OptionsWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    enum class Tab
    {
        Sound,
        Controls,
        Graphics,
        Account
    };
    static OptionsWindow& Show(Tab tab = Tab::Sound);

    void Enabled() override;
    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void KeepLanguage();

    Ref<TabPages> _tabs;
    Ref<SceneObject> _accountTab;
};

} // namespace Orvanne::Kestrune
