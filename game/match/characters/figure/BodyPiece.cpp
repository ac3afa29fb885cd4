/*
 * Lists the skin and hair meshes that a character's figure has, each with its colour, by trying a
 * fixed table of kinds against FigureMeshes.
 */
#include "game/match/characters/figure/BodyPiece.h"

#include "game/data/tables/CharacterSkinInfo.h"
#include "game/match/characters/figure/FigureMeshes.h"

namespace Orvanne::Kestrune {

namespace {

struct Kind
{
    const char* name;
    // A pointer to the member, so that one table serves every character.
    Color CharacterSkinInfo::*color;
};

constexpr Kind kinds[] = {
    {"head", &CharacterSkinInfo::SkinColor},  {"arms", &CharacterSkinInfo::SkinColor},
    {"hands", &CharacterSkinInfo::SkinColor}, {"legs", &CharacterSkinInfo::SkinColor},
    {"hair", &CharacterSkinInfo::HairColor},  {"sides", &CharacterSkinInfo::HairColor},
    {"tail", &CharacterSkinInfo::HairColor},
};

} // namespace

std::vector<BodyPiece> BodyPiece::Of(const CharacterSkinInfo& character)
{
    std::vector<BodyPiece> pieces;
    const std::string& figure = character.ModelName;
    for (const Kind& kind : kinds) {
        std::string name = kind.name;
        // A style "bob" turns "hair" into "bobHair". Without such a mesh the plain name is tried,
        // and a kind that has neither is left out.
        std::string styled = character.HairStyle + static_cast<char>(std::toupper(name[0])) + name.substr(1);
        if (FigureMeshes::Has(figure, styled)) {
            name = styled;
        }
        if (FigureMeshes::Has(figure, name)) {
            // The first field keeps the plain kind, even when the mesh is a styled one.
            pieces.push_back({kind.name, name, character.*kind.color});
        }
    }
    return pieces;
}

Color BodyPiece::BrowColor(const CharacterSkinInfo& character)
{
    return character.HairColor * 0.7f;
}

} // namespace Orvanne::Kestrune
