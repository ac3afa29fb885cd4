#pragma once

#include "engine/math/Shapes.h"

#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class CharacterSkinInfo;

/// A part of a body that isn't clothes: skin or hair.
struct BodyPiece
{
    /// "head", "hair" …, however it is worn.
    const char* name;
    /// The figure's piece that shows it.
    std::string mesh;
    Orvanne::Color color;

    /// All that this character has, with hair in his style. Eyes are modelled by their colour: `FigureMeshes::Eyes`.
    static std::vector<BodyPiece> Of(const CharacterSkinInfo& character);
    /// Of the brows, which are painted on the head.
    static Orvanne::Color BrowColor(const CharacterSkinInfo& character);
};

} // namespace Orvanne::Kestrune
