#pragma once

#include "engine/graphics/Picture.h"
#include "game/scene/stadium/Scenery.h"

#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// The padded wall between court and stands, with names painted on it.
class CourtWall final : public Scenery
{
public:
    // The ring of the stands that it belongs to.
    float HalfWidth = 10.5f;
    float HalfLength = 20.5f;
    float CornerRadius = 5.0f;

    float Height = 1.25f;
    Color Paint{0.07f, 0.25f, 0.20f};
    Color Letters{0.92f, 0.93f, 0.88f};
    std::vector<std::string> Names;

    static void Describe(Fields& fields);

private:
    void Build() override;
    Picture PaintNames(float length) const;
};

} // namespace Orvanne::Kestrune
