/*
 * Shows a character's face on a coloured ground, in a round frame or in the rectangle of its
 * element. Created looks up the character that the fields name; Paint fills the same frame with
 * the ground and then with the texture, so the ground alone is seen while there is none.
 */
#include "game/ui/look/FaceView.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Outline.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<FaceView> faceViewType;

} // namespace

FaceView::FaceView() : Ground(Palette::Get("linen-2")) {}

void FaceView::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("character", &FaceView::_characterId)("ground", &FaceView::Ground)("round", &FaceView::IsRound);
}

void FaceView::Created()
{
    for (const auto& character : GameData::Instance().Characters) {
        // 0 stands for no character, and an id that isn't in the table sets none either.
        if (_characterId != 0 && character->Id == _characterId) {
            SetCharacter(*character);
        }
    }
}

void FaceView::Paint(Painter& painter, const Surface& surface)
{
    Rect place = Square(surface.area);
    Outline frame = IsRound ? Outline::Ellipse(place) : Outline::Rectangle(surface.area, {});
    frame.Fill(painter, Ground);
    if (std::shared_ptr<const Texture> texture = Seen()) {
        frame.Fill(painter, texture, place, {0.0f, 0.0f, 1.0f, 1.0f}, Color::White());
    }
}

} // namespace Orvanne::Kestrune
