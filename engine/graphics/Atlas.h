#pragma once

#include "engine/graphics/Texture.h"

#include <optional>

namespace Orvanne {

/// Textures that letters, icons and shapes share: what is painted from one of them, one after the other, costs a single
/// draw call.
class Atlas
{
public:
    static constexpr int Size = 1024;

    struct Place
    {
        std::shared_ptr<const Texture> texture;
        Rect uv;
    };

    /// Throws `std::runtime_error` when it is larger than a texture.
    static Place Add(const Picture& picture);
    /// For plain colours: the texture itself or, when it is none of these, the newest one, with a white place in it.
    static Place White(const std::shared_ptr<const Texture>& texture);
};

} // namespace Orvanne
