/*
 * Frame wraps the offset and hands it to the renderer; LateFrame adds the way for the next one.
 * The remainder keeps its sign: 2.25 becomes 0.25, and -1.25 becomes -0.25.
 */
#include "game/core/TextureOffsetAnimator.h"

#include "engine/graphics/Renderer.h"
#include "engine/runtime/SceneDocument.h"

#include <cmath>

namespace Orvanne::Kestrune {

static const SceneType<TextureOffsetAnimator> textureOffsetAnimatorType;

void TextureOffsetAnimator::Describe(Fields& fields)
{
    fields("startOffset", &TextureOffsetAnimator::_startOffset)("speed", &TextureOffsetAnimator::Speed);
}

void TextureOffsetAnimator::Frame()
{
    // Textures repeat: small numbers stay exact.
    _offset = {std::fmod(_offset.x, 1.0f), std::fmod(_offset.y, 1.0f)};
    // Without a renderer the offset still runs on.
    if (Renderer* renderer = Object().Get<Renderer>()) {
        renderer->Overrides().SetVector("_MainTexOffset", {_offset.x, _offset.y, 0.0f, 0.0f});
    }
}

} // namespace Orvanne::Kestrune
