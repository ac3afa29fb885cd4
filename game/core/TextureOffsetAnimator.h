#pragma once

#include "engine/math/Vector2.h"
#include "engine/runtime/Component.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Lets the texture of its object's renderer run.
class TextureOffsetAnimator final : public Component
{
public:
    /// Textures a second.
    Vector2 Speed{2.0f, 2.0f};

    static void Describe(Fields& fields);
    void Started() override { _offset = _startOffset; }
    void Frame() override;
    void LateFrame() override { _offset = _offset + Speed * Time::DeltaTime(); }

private:
    Vector2 _startOffset;
    Vector2 _offset;
};

} // namespace Orvanne::Kestrune
