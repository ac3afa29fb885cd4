#pragma once

#include "engine/math/Shapes.h"
#include "engine/math/Vector2.h"
#include "game/scene/stadium/Scenery.h"

#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// A long board of lamps that looks back along z. Its words stand there again and again; `FX_TextureScroll` beside it
/// makes them run.
class LightBoard final : public Scenery
{
public:
    std::string Text;
    /// In metres.
    Vector2 Size{12.0f, 0.4f};
    Color Lamps{1.0f, 0.74f, 0.30f};

    static void Describe(Fields& fields);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
