#pragma once

#include "engine/math/Math.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// An interval of authored tuning.
struct Range
{
    float Min = 0.0f;
    float Max = 0.0f;

    Range() = default;
    /// Throws `std::out_of_range` unless `min` is the smaller one.
    Range(float min, float max);

    /// 0 gives one end and 1 the other; beyond that it stays there.
    float GetValueFromNormalazedValue(float normalizedValue, bool invert = false) const
    {
        float share = Clamp01(normalizedValue);
        return Min + (invert ? 1.0f - share : share) * (Max - Min);
    }
    /// The other way round: where the value lies, from 0 to 1.
    float MapValueNormalized(float value) const
    {
        return value <= Min ? 0.0f : value >= Max ? 1.0f : (value - Min) / (Max - Min);
    }
    /// Takes a value of the interval from `min` to `max`, which may not be empty, to its place in this one.
    float Map(float value, float min, float max, bool revert = false) const
    {
        return Clamp(Min + (revert ? max - value : value - min) / (max - min) * (Max - Min), Min, Max);
    }
    /// The same between any two intervals. Both may run downwards; an empty source gives the target's start.
    static float GetRangeRelativeValue(float value, float sourceStart, float sourceEnd, float targetStart,
                                       float targetEnd)
    {
        return (targetEnd - targetStart) * InverseLerp(sourceStart, sourceEnd, value) + targetStart;
    }

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
