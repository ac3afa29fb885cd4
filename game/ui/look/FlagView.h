#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne {
class Texture;
}

namespace Orvanne::Kestrune {

class FlagInfo;

/// The flag of a country, and nothing for who has none.
///
///     { "name": "Flag", "Box": { "width": 30, "height": 24 }, "FlagView": { "flag": "BRA" } }
class FlagView final : public Graphic
{
public:
    static void Describe(Fields& fields);

    void SetFlag(const FlagInfo* flag);

    void Created() override;
    Vector2 WantedSize(float width) const override { return {34.0f, 26.0f}; }
    void Paint(Painter& painter, const Surface& surface) override;

private:
    std::string _flagId;
    std::shared_ptr<const Texture> _picture;
};

} // namespace Orvanne::Kestrune
