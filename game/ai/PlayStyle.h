#pragma once

#include "engine/math/Vector2.h"

#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// How somebody plays who has a manner of his own: `content/world/styles.json` has them, with what each number means.
/// Shares go from 0 to 1, lengths are in metres.
struct PlayStyle
{
    float Attack = 0.92f;
    float Away = 0.85f;
    float ToBackhand = 0.2f;
    /// From the lines, the least and the most.
    Vector2 Side{0.15f, 0.8f};
    Vector2 Depth{0.5f, 4.5f};
    float Wait = 12.6f;
    float Aside = 0.0f;
    float Net = 0.15f;
    float ServeNet = 0.0f;
    float Slice = 0.0f;
    float Lob = 0.3f;
    float HighBall = 0.0f;
    float Rescue = 0.25f;
    float Drop = 0.0f;
    float Power = 0.0f;
    float Wide = 0.5f;
    float Risk = 1.0f;

    /// Without that id, a plain player's.
    static const PlayStyle& Find(const std::string& id);
    static const std::vector<std::string>& Ids();
    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
