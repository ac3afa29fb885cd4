#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/SceneTransform.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// A racket, upright on the hand that holds it: its own y runs along it, and it strikes with its z.
class Racket final : public Component
{
public:
    /// From the hand to the middle of the strings.
    static constexpr float ToStrings = 0.42f;

    Color FrameColor{0.10f, 0.10f, 0.12f};
    Color SecondColor{0.85f, 0.28f, 0.18f};
    Color GripColor{0.92f, 0.92f, 0.90f};

    Vector3 RacketCenter() const { return Transform().TransformPoint({0.0f, ToStrings, 0.0f}); }

    static void Describe(Fields& fields);
    void Created() override;
};

} // namespace Orvanne::Kestrune
