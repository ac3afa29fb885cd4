#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"

#include <string_view>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class LocationInfo;

/// The paint of the club that the player is in; screens wear it.
struct ColorScheme
{
    /// Inside and outside of the lines.
    Color Court;
    Color Out;

    static void Describe(Fields& fields);

    static const ColorScheme& Active();
    /// Of the club in that arena.
    static ColorScheme Of(const LocationInfo& arena);
    /// By its name in `content/ui/schemes.json`. A loaded club does it by itself.
    static void Use(std::string_view name);
    static inline StaticEvent<> Changed;
};

/// Paints the shape of its element, or what is selected in its text, in the club's colours, now and whenever the club
/// changes.
///
///     "Shape": {}, "UIElementStyle": { "paint": "Out" }
class UIElementStyle final : public Component
{
public:
    enum class Paint
    {
        Court,
        Out
    };

    static void Describe(Fields& fields);

    void ApplyScheme();
    void Enabled() override;

private:
    Paint _paint = Paint::Court;
};

} // namespace Orvanne::Kestrune
