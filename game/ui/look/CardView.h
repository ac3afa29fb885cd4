#pragma once

#include "engine/runtime/Routine.h"
#include "engine/ui/Graphic.h"
#include "game/ui/look/CardPaint.h"

namespace Orvanne {
class Button;
class IconView;
class Label;
class PictureView;
class Shape;
class Texture;
} // namespace Orvanne

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

class AwningPicture;
class Bar;
class CourtPicture;
class EquipmentItem;
class GearView;
class TextCounterAnimation;

/// A card of a skill, of gear, of a boost or of something in the shop: `content/ui/parts/Card.json`. It is told what it
/// stands for and shows by itself that it can be upgraded, is complete, locked or chosen.
class CardView final : public Graphic
{
public:
    static void Describe(Fields& fields);

    void SetPaint(CardPaint paint);
    /// A drawing in the middle of the picture, for what has no picture of its own.
    void SetIcon(std::string icon);
    /// Gear by its model, on the ground of its rarity and with its name.
    void SetGear(const EquipmentItem& item);
    void SetGear(const Brisquell::EquipmentCardInstance& item);
    void SetName(std::string_view name);
    /// 0: it has none.
    void SetLevel(int level);
    /// "+1" in place of its level: it can go up so many.
    void SetLevelUps(int levels);
    /// How many of the cards that the next level takes are there. None needed: it is complete.
    void SetNeed(int have, int needed);
    void HideNeed();
    /// So many of them the player has seen before: the others are counted up now.
    void CountFrom(int seen);
    /// The level from which on it can be had; 0 for what isn't locked.
    void SetLocked(int fromLevel);
    /// It isn't any more: the lock opens and falls, and the card gets its paint.
    Routine OpenLock();
    void SetChosen(bool isChosen);
    void SetNew(bool isNew);
    /// "×3" in the corner; 0 hides it. `runs`: the number that is there becomes the new one before one's eyes.
    void SetCount(int count, bool runs = false);
    /// "+250" in the corner, for what isn't a card.
    void SetAmount(int amount, bool runs = false);
    /// With its back up nobody knows what it is.
    void SetTurned(bool isTurned);
    /// Shows the other side: a third of a second.
    Routine TurnOver();
    bool IsReady() const { return _hasNeed && _needed > 0 && ShownHave() >= _needed && _lockedUntil == 0; }

    void Started() override;
    void Frame() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    void Refresh();
    void ShowNeed();
    int ShownHave() const;
    void ShowRarity(const EquipmentItem& item);
    void ShowCount(const char* format, int count, bool runs);

    CardPaint _paint = "skill";
    std::string _iconName;
    std::string _nameKey;
    int _gearId = 0;
    int _levelNumber = 0;
    int _levelUps = 0;
    int _have = 0;
    int _needed = 0;
    int _seen = 0;
    /// From the seen ones, 0, to all, 1.
    float _counted = 1.0f;
    bool _hasNeed = true;
    int _lockedUntil = 0;
    int _countNumber = 0;
    const char* _countFormat = "×{0}";
    int _dots = 0;
    bool _isChosen = false;
    bool _isNew = false;
    bool _isOpening = false;
    float _pressed = 0.0f;

    Ref<CourtPicture> _court;
    Ref<AwningPicture> _awning;
    Ref<IconView> _icon;
    Ref<PictureView> _picture;
    Ref<GearView> _gear;
    Ref<Label> _name;
    Ref<Shape> _level;
    Ref<Label> _levelText;
    Ref<Bar> _need;
    Ref<Label> _needText;
    Ref<IconView> _lock;
    Ref<SceneObject> _new;
    Ref<SceneObject> _count;
    Ref<TextCounterAnimation> _countText;
    Ref<SceneObject> _back;
};

} // namespace Orvanne::Kestrune
