#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Turns its object about its own axes.
class GeneralRotator final : public Component
{
public:
    /// Degrees a second at speed 1.
    void SetDirection(Vector3 direction) { _direction = direction; }
    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }

    static void Describe(Fields& fields);
    void Frame() override;

private:
    Vector3 _direction;
    float _speed = 1.0f;
};

} // namespace Orvanne::Kestrune
