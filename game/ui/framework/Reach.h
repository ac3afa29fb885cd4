#pragma once

#include <string_view>

namespace Orvanne {
class Box;
class SceneObject;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// What a finger could touch now: it is neither hidden, covered, scrolled away nor blocked.
class Reach
{
public:
    /// It, or something that stands on it.
    static bool Has(const Box& box);
    /// The first with that name, on the highest screen that has one; none while nobody could touch it.
    static Box* Find(std::string_view name);
    /// `object` is that element, or stands on it.
    static bool IsOn(const SceneObject& object, const SceneObject& element);
};

} // namespace Orvanne::Kestrune
