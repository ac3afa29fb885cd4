#pragma once

#include "engine/graphics/Texture.h"
#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

#include <memory>
#include <optional>

namespace Orvanne {
class Camera;
class Painter;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// On a camera: draws a line around every `Highlighter`. Costs nothing while there is none.
class OutlineEffect final : public Component
{
public:
    enum class OutlineMode
    {
        Const,
        Pulse
    };

    OutlineMode Mode = OutlineMode::Const;
    /// Otherwise that of the ball.
    std::optional<Color> CustomColor;

    void Created() override;
    void Enabled() override;

private:
    void DrawMask(Camera& camera);
    void Paint(Painter& painter);

    Ref<Camera> _outlineCamera;
    /// Opaque where what is outlined is seen.
    std::shared_ptr<RenderTexture> _mask;
    bool _isDrawn = false;
};

} // namespace Orvanne::Kestrune
