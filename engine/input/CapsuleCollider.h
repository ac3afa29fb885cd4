#pragma once

#include "engine/input/Input.h"
#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"

#include <optional>

namespace Orvanne {

/// An upright capsule on its object's place that can be clicked or tapped where the main camera shows it. Of several
/// behind each other the nearest one is meant.
class CapsuleCollider final : public Component
{
public:
    float Radius() const { return _radius; }
    void SetRadius(float radius) { _radius = radius; }
    float Height() const { return _height; }
    void SetHeight(float height) { _height = height; }

    /// How far along the ray it is; none when the ray passes it by.
    std::optional<float> Raycast(const Ray& ray) const;

    Event<> Press_E;

    void Enabled() override;
    void Disabled() override;

private:
    void OnPointer(PointerEvent& event);

    float _radius = 0.5f;
    float _height = 2.0f;
    /// Where the finger went down.
    std::optional<Vector2> _start;
};

} // namespace Orvanne
