#pragma once

#include "engine/math/Quaternion.h"
#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

#include <optional>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// The sun of a place at its time of day: lower, warmer and more from the side in the morning and in the evening. It
/// never gets dark: at night a place has its first or last light. Beside `Daylight`, which says how it is at noon.
class LightController final : public Component
{
public:
    /// Degrees, to the east.
    float Longitude() const { return _longitude; }
    void SetLongitude(float longitude);
    /// Hours from midnight, as the clocks of the place show them.
    float Time() const;
    /// It stands still then.
    void SetTime(float hours);

    static void Describe(Fields& fields);
    void Started() override;

private:
    void Apply();

    float _longitude = 0.0f;
    std::optional<float> _time;
    Quaternion _noon;
    Color _sun;
    Color _horizon;
};

} // namespace Orvanne::Kestrune
