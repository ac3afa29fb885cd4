#pragma once

#include "engine/graphics/Font.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"

namespace Orvanne {

class Fields;

/// A line of text in the world, in the plane of its object and with the object in its middle.
class TextRenderer final : public Renderer
{
public:
    std::string Text;
    std::string FontName = "Lato-Bold";
    /// In metres.
    float Size = 1.0f;
    /// In metres, too: a longer line gets smaller letters. Without one it is as long as it is.
    float MaxWidth = 0.0f;
    bool IsUnderlined = false;
    Orvanne::Color Color = Orvanne::Color::White();

    static void Describe(Fields& fields);
    void Created() override;
    /// Makes changes of the text, font or size count.
    void Apply();

    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

private:
    Mesh _mesh;
};

} // namespace Orvanne
