#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"

#include <optional>

namespace Orvanne {
class MeshRenderer;
}

namespace Orvanne::Kestrune {

/// A flat sign on the ground that grows when it appears: where a ball lands, where a player runs to.
class CourtMark final : public Component
{
public:
    enum class Shape
    {
        Disc,
        Ring,
        Arrows,
        Footprint
    };

    struct Look
    {
        Kestrune::CourtMark::Shape Shape = Shape::Disc;
        Color Tint = Color::White();
        /// Metres across.
        float Size = 1.0f;
        /// Degrees a second.
        float Spin = 0.0f;
        /// Seconds until it goes by itself.
        std::optional<float> Duration = std::nullopt;
    };

    static CourtMark& Create(SceneObject& parent, std::string name);

    /// Elsewhere it grows anew.
    void Show(Vector3 position, const Look& look);
    void MoveTo(Vector3 position);
    void Hide();
    bool IsShown() const { return _isShown; }

    void Created() override;
    void Frame() override;

private:
    MeshRenderer* _picture = nullptr;
    Look _look;
    float _age = 0.0f;
    /// From 0 to 1, in real time: the game may stand still while one is shown.
    float _growth = 0.0f;
    bool _isShown = false;
};

} // namespace Orvanne::Kestrune
