#pragma once

#include "engine/graphics/Texture.h"

namespace Orvanne {

/// The device's copies of textures, made and refreshed when they are used.
class TextureStore
{
public:
    /// White, or nothing in shadow, when there is none.
    static void Bind(int unit, const Texture* texture, bool isShadow = false);

    /// From now on everything is drawn into it.
    static void DrawInto(const RenderTexture& texture);
    /// Fills the other one with its picture.
    static void Stretch(const RenderTexture& texture, const RenderTexture& into);
    /// After drawing: renews the smaller versions that far surfaces show.
    static void Finish(const RenderTexture& texture);
    /// Of all copies.
    static int Count();

private:
    class Copy;
    static Copy& CopyOf(const Texture& texture);
};

} // namespace Orvanne
