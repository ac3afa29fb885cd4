#pragma once

#include "game/data/tables/RewardData.h"
#include "game/terms/SkillPointType.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

class BoostsTabPage;
class CharacterTabPage;
class EquipmentItem;
class SkillsMainPage;
class StyleTabPage;
class TabPages;
struct TabClosingEventArgs;

/// Where the player grows: his skills, who he is, what he wears and plays with, and his boosts. He stands beside it and
/// shows at once what he looks at.
class PlayerWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static PlayerWindow& Show();

    // What he has just been given: the window begins there the next time.
    static void ShowNextTime(std::shared_ptr<const EquipmentItem> gear);
    static void ShowNextTime(SkillPointType skill);
    /// He finds it open when he comes home. Nothing when there are none.
    static void ShowNextTime(const std::vector<BoostCards>& boosts);

    void Enabled() override;
    void OnOpened() override;
    void OnClosing(WindowClosingEventArgs& args) override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    enum Tab
    {
        Skills,
        Character,
        Style,
        Boosts
    };

    void OnTabClosing(TabClosingEventArgs& args);

    Ref<TabPages> _tabs;
    Ref<SkillsMainPage> _skills;
    Ref<CharacterTabPage> _character;
    Ref<StyleTabPage> _style;
    Ref<BoostsTabPage> _boosts;
};

} // namespace Orvanne::Kestrune
