#pragma once

#include "engine/math/Gradient.h"
#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"

#include <optional>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Destroys its object after a time, for effects: shrinking, growing or changing colour meanwhile.
class AutoDestroy final : public Component
{
public:
    float TimeToDestroy = 1.0f;
    /// The scale to end with.
    std::optional<Vector3> ScaleAtDestoy;
    /// Over the whole time.
    std::optional<Gradient> ColorOverTime;
    /// Seconds of real time count too: it also goes while the game is paused.
    bool UseTimescaleIndependentRoutine = false;

    /// Before its first frame.
    void Init(float timeToDestroy, std::optional<Vector3> scaleAtDestroy = {});

    static void Describe(Fields& fields);
    void Started() override;
    void Frame() override;

private:
    Routine DestroyInRealTime();

    Vector3 _scaleShift;
    float _timer = 0.0f;
};

} // namespace Orvanne::Kestrune
