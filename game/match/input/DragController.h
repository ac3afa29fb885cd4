#pragma once

#include "engine/input/Input.h"
#include "engine/math/Shapes.h"
#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"

#include <optional>

namespace Orvanne::Kestrune {

struct CourtTouchingEventArgs;

/// Lets developers move its object by hand in free practice: with a finger or the left button it follows over the
/// ground, with the right one it turns. The court hears nothing of that.
class DragController final : public Component
{
public:
    /// Off: swipes may begin on a player.
    static bool& IsUpdatePosition();

    void Enabled() override;
    void Frame() override;

private:
    void OnPointer(PointerEvent& pointer);
    void OnCourtTouching(CourtTouchingEventArgs& touch);
    bool IsMeant(const Ray& ray) const;
    void Move(Vector3 way);
    void Turn(float pixels);
    SceneTransform& Place() const;

    /// Which finger or button holds it.
    std::optional<int> _holder;
    bool _isReleased = false;
    Vector2 _pointer;
    Vector3 _ground;
};

} // namespace Orvanne::Kestrune
