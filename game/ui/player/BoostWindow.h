#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class AwningPicture;
class BoostInfo;
class TextCounterAnimation;

/// What a boost does, how many the player has, and three packages of more: the larger, the cheaper each card.
class BoostWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show(std::shared_ptr<const BoostInfo> boost);

    void Enabled() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    struct Package
    {
        int count;
        /// Percent.
        int discount;
    };
    static constexpr Package packages[] = {{10, 0}, {55, 10}, {120, 20}};

    void Fill(bool isNew);
    void OnCardsAdded() { Fill(false); }
    void OnSmall() { Buy(packages[0]); }
    void OnMedium() { Buy(packages[1]); }
    void OnBig() { Buy(packages[2]); }
    void Buy(const Package& package);
    Task<> Purchase(int count);

    std::shared_ptr<const BoostInfo> _boost;
    Ref<AwningPicture> _awning;
    Ref<IconView> _icon;
    Ref<Label> _name;
    Ref<Label> _description;
    Ref<SceneObject> _owned;
    Ref<TextCounterAnimation> _count;
    Ref<SceneObject> _packages;
};

} // namespace Orvanne::Kestrune
