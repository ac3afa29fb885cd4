#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class TabPages;

/// Training matches, challenges, and the coaches themselves.
class CoachWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    enum class Tab
    {
        Training,
        Challenges,
        Coaches
    };
    static CoachWindow& Show(Tab tab = Tab::Training);

    void Enabled() override;
    void OnOpened() override;
    void OnScreenOrientationChanged(bool isPortrait) override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    /// Who trains the player now.
    void Introduce();

    Ref<Label> _title;
    Ref<TabPages> _tabs;
};

} // namespace Orvanne::Kestrune
