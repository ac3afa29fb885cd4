#pragma once

#include "engine/graphics/Texture.h"

namespace Orvanne {

/// Textures that hold the glyphs of all fonts, row by row.
class GlyphAtlas
{
public:
    struct Place
    {
        std::shared_ptr<const Texture> texture;
        Rect uv;
    };

    /// Takes one byte a pixel, the highest row first.
    static Place Add(const uint8_t* pixels, int width, int height);
};

} // namespace Orvanne
