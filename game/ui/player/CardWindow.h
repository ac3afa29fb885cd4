#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"
#include "game/ui/player/CardDetails.h"

namespace Orvanne {
class Button;
class IconView;
class Label;
class Shape;
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class Bar;
class ChalkSpray;
class CourtPicture;
class GearView;
class PriceView;
class TextCounterAnimation;

/// A card of the player's, turned over: what it is worth, what the next level brings, and the ball that takes it there.
/// Gear is tried on meanwhile: the player wears it in the scene as long as the window is open.
class CardWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// `from`: the card that was touched, it turns over there.
    static void Show(const CardName& card, const Box* from = nullptr);

    void Enabled() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Fill();
    void ShowLevel();
    void ShowBonuses();
    void ShowButtons();
    void ShowPicture();
    /// The player wears the item, or shows what the skill is for.
    void Demonstrate();

    void OnUpgrade();
    void OnWear();
    void OnColors();
    Task<> Upgrade();
    Task<> Wear();
    /// The new level falls onto the line, and chalk sprays.
    Routine Celebrate();
    void OnChanged();

    CardName _card;
    CardDetails _details;
    RoutineHandle _moving;

    Ref<Box> _sheet;
    Ref<CourtPicture> _court;
    Ref<GearView> _gear;
    Ref<IconView> _icon;
    Ref<Shape> _level;
    Ref<Label> _levelText;
    Ref<Box> _fall;
    Ref<Label> _newLevel;
    Ref<Label> _newLevelShade;
    Ref<ChalkSpray> _chalk;
    Ref<Label> _name;
    Ref<SceneObject> _worth;
    Ref<TextCounterAnimation> _value;
    Ref<Label> _gain;
    Ref<Label> _description;
    Ref<SceneObject> _bonuses;
    Ref<Bar> _need;
    Ref<Label> _needText;
    Ref<SceneObject> _next;
    Ref<Label> _experience;
    Ref<SceneObject> _wear;
    Ref<PriceView> _upgrade;
    Ref<SceneObject> _colors;
    /// Its experience flies from here.
    Ref<SceneObject> _star;
    /// While it is held: the highest level, and what the card is worth then.
    Ref<Toggle> _best;
};

} // namespace Orvanne::Kestrune
