#pragma once

#include "game/ui/framework/UIWindow.h"
#include "game/ui/meta/RewardPart.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CourtPicture;
class GearView;

/// A small card about one thing that a level opens, or that is sold: a skill, a shot, a part of the game, or gear and what it brings. Any
/// touch closes it.
class DetailsWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// `level`: 0 for what the player can get otherwise.
    static void Show(const RewardPart& part, int level = 0);

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void ShowBonuses(const EquipmentItem& gear);

    Ref<CourtPicture> _court;
    Ref<IconView> _icon;
    Ref<GearView> _gear;
    Ref<Label> _name;
    Ref<Label> _about;
    Ref<SceneObject> _bonuses;
    Ref<Label> _level;
    Ref<SceneObject> _lock;
};

} // namespace Orvanne::Kestrune
