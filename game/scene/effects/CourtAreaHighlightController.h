#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

#include <memory>
#include <optional>

namespace Orvanne {
class Mesh;
class MeshRenderer;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class Area;

/// A glowing frame around a part of the court: where a lesson wants the ball.
class CourtAreaHighlightController final : public Component
{
public:
    void HiglightBoxArea(const Area& area);
    /// None is the usual yellow.
    void SetCustomColor(std::optional<Color> color);
    void StopHighlightning();
    /// Shows that colour for so many seconds first.
    void StopHighlightningWithdDelay(float delay, std::optional<Color> color);

    void Created() override;
    void Enabled() override;

private:
    Routine StopLater(float delay);

    std::shared_ptr<Mesh> _mesh;
    Ref<MeshRenderer> _renderer;
    RoutineHandle _delayedStop;
};

} // namespace Orvanne::Kestrune
