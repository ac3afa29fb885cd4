#pragma once

#include "game/ui/framework/UIWindow.h"
#include "game/ui/meta/RewardPart.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

class CourtPicture;
class GearView;
class MoveView;

/// A small card about one thing that a level opens, or that is sold: a skill, a shot, a part of the game, or gear and
/// what it brings. Any touch closes it.
class DetailsWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// `level`: what opens it; 0 for what the player can get otherwise.
    static void Show(const RewardPart& part, int level = 0);
    /// Anybody's gear, beside what the player wears in its place. `from`: the card that was touched, it turns over
    /// there.
    static void Show(const Brisquell::EquipmentCardInstance& gear, const Box& from);

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    Ref<Box> _panel;
    Ref<CourtPicture> _court;
    Ref<IconView> _icon;
    Ref<GearView> _gear;
    Ref<MoveView> _move;
    Ref<Label> _name;
    Ref<Label> _about;
    Ref<SceneObject> _bonuses;
    Ref<Label> _level;
    Ref<SceneObject> _lock;
};

} // namespace Orvanne::Kestrune
