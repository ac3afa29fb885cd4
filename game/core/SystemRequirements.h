#pragma once

#include <limits>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// What a device has, or must have more of. What the system doesn't tell counts as enough.
struct SystemRequirements
{
    static constexpr int Enough = std::numeric_limits<int>::max();

    int systemMemory = Enough;   // MB
    int graphicsMemory = Enough; // MB
    int graphicsShaderLevel = Enough;
    int processorCount = Enough;
    int processorFrequency = Enough;                           // MHz
    float screenSize = std::numeric_limits<float>::infinity(); // inches from corner to corner

    static SystemRequirements OfThisDevice();

    /// In every way.
    bool operator>(const SystemRequirements& other) const;
    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
