#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/graphics/Mesh.h"

namespace Orvanne::Kestrune {

class CharacterParams;
class CharacterSkinInfo;
class EquipmentItem;
enum class Gender;

/// What is seen in the picture of a thing or a face, and from where. Two that look the same have the same `Key`.
struct ModelPicture
{
    enum class View
    {
        Face,
        Racket,
        Top,
        Bottom,
        Shoe,
        Headband,
        Armband
    };

    /// A piece of a figure.
    struct Part
    {
        std::string mesh;
        Color first;
        Color second;
    };

    static ModelPicture OfGear(const EquipmentItem& item, Gender gender, Color first, Color second);
    static ModelPicture OfFace(const CharacterParams& look);
    /// In what he wears at first.
    static ModelPicture OfFace(const CharacterSkinInfo& character);

    View view = View::Face;
    std::string figure;
    /// One of the figure's.
    std::string face;
    float weight = 1.0f;
    /// A racket has one without a mesh.
    std::vector<Part> parts;
    std::optional<Color> iris;

    std::string Key() const;
    /// Nobody has a model for it: an item that shows that nothing is worn.
    bool IsEmpty() const { return parts.empty(); }

    /// Takes it with a camera of its own; `meshes` are those of its parts. Only while the graphics device is open.
    Picture Take(const std::vector<std::shared_ptr<const Mesh>>& meshes) const;

    /// Of its sides, in pixels.
    static constexpr int Size = 320;
};

} // namespace Orvanne::Kestrune
