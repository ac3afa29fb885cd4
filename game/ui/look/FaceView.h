#pragma once

#include "game/ui/look/ModelView.h"

namespace Orvanne::Kestrune {

/// A face before a round ground.
///
///     { "name": "Face", "Box": { "width": 44, "height": 44 }, "FaceView": { "character": 12 } }
class FaceView final : public ModelView
{
public:
    static void Describe(Fields& fields);

    /// With what he wears.
    void SetLook(const CharacterParams& look) { Set(ModelPicture::OfFace(look)); }
    void SetCharacter(const CharacterSkinInfo& character) { Set(ModelPicture::OfFace(character)); }

    /// None, where it stands on something else.
    Color Ground;
    /// A circle, or all of its element.
    bool IsRound = true;

    FaceView();
    void Created() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    int _characterId = 0;
};

} // namespace Orvanne::Kestrune
