/*
 * Shows one piece of equipment with a shadow made from its own picture. Both SetItem methods
 * choose model and colours from the item and the player, then hand a ModelPicture to Set. Paint
 * asks Seen for the texture and draws nothing while there is none.
 */
#include "game/ui/look/GearView.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Outline.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GearView> gearViewType;

/// None before somebody has logged in.
const CharacterSkinInfo* PlayersBody()
{
    std::shared_ptr<PlayerData> player = PlayerIfAny();
    return player ? player->PlayerCharacterParams.Character.get() : nullptr;
}

// Decides which model is shown; without a player it is the men's.
Gender PlayersGender()
{
    const CharacterSkinInfo* body = PlayersBody();
    return body ? body->Gender : Gender::Male;
}

} // namespace

void GearView::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("item", &GearView::_itemId)("pale", &GearView::IsPale);
}

void GearView::Created()
{
    if (_itemId != 0) {
        // An id from the document has to exist in the tables: the result is used without a check.
        SetItem(*GameData::Instance().FindEquipment(_itemId));
    }
}

void GearView::SetItem(const EquipmentItem& item)
{
    std::shared_ptr<PlayerData> player = PlayerIfAny();
    // A card that the player owns brings its own colours; otherwise the item's default ones are
    // used.
    if (auto card = player ? player->Inventory.FindCard(item.Id) : nullptr) {
        SetItem(*card); // figures wear the same clothes in colours of their own
        return;
    }
    _isRacket = item.Slot == EquipmentSlot::Racket;
    Set(ModelPicture::OfGear(item, PlayersGender(), item.DefaultMainColor, item.DefaultSecondColor));
}

void GearView::SetItem(const Brisquell::EquipmentCardInstance& item)
{
    _isRacket = item.Card->Slot == EquipmentSlot::Racket;
    const CharacterSkinInfo* body = PlayersBody();
    // The body may change the card's colours; without a body they are taken as they stand on the
    // card.
    Set(ModelPicture::OfGear(*item.Card, PlayersGender(), body ? body->GetPrimaryColor(item) : item.PrimaryColor,
                             body ? body->GetSecondaryColor(item) : item.SecondaryColor));
}

void GearView::Paint(Painter& painter, const Surface& surface)
{
    std::shared_ptr<const Texture> texture = Seen();
    if (!texture) {
        return;
    }
    Rect place = Square(surface.area, _isRacket ? 1.46f : 0.94f);
    if (_isRacket) {
        // Moves the oversized racket right and down, which decides what part of it remains inside
        // the frame.
        place.x += place.width * 0.06f;
        place.y -= place.height * 0.09f;
    }
    // The element's own area is filled, not the picture's place, so what reaches beyond it is cut
    // off.
    Outline frame = Outline::Rectangle(surface.area, {});
    Rect shadow{place.x + 5.0f * surface.scale, place.y - 8.0f * surface.scale, place.width, place.height};
    Color dark = Palette::Get("night");
    dark.a = IsPale ? 0.12f : 0.28f;
    constexpr Rect whole{0.0f, 0.0f, 1.0f, 1.0f};
    // The shadow is the same texture in a dark tint, drawn first to lie below.
    frame.Fill(painter, texture, shadow, whole, dark);
    frame.Fill(painter, texture, place, whole, Color(1.0f, 1.0f, 1.0f, IsPale ? 0.5f : 1.0f));
}

} // namespace Orvanne::Kestrune
