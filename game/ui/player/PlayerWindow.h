#pragma once

#include "game/terms/BoostType.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

class BoostsTabPage;
class CharacterTabPage;
class EquipmentItem;
class SkillsMainPage;
class StyleTabPage;
class TabPages;
struct TabClosingEventArgs;

/// Where the player grows: his skills, who he is, what he wears and plays with, and his boosts. He stands beside it and shows
/// at once what he looks at.
class PlayerWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static PlayerWindow& Show();

    // What he has just been given: the window begins there the next time.
    static void ShowNextTime(std::shared_ptr<const EquipmentItem> gear);
    /// He finds it open when he comes home.
    static void ShowNextTime(BoostType boost);

    void Enabled() override;
    void OnOpened() override;
    void OnClosing(WindowClosingEventArgs& args) override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    enum Tab { Skills, Character, Style, Boosts };

    void OnTabClosing(TabClosingEventArgs& args);

    Ref<TabPages> _tabs;
    Ref<SkillsMainPage> _skills;
    Ref<CharacterTabPage> _character;
    Ref<StyleTabPage> _style;
    Ref<BoostsTabPage> _boosts;
};

} // namespace Orvanne::Kestrune
