#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne {

/// A drawing of `content/ui/icons`. White ones take its colour.
class IconView final : public Graphic
{
public:
    static void Describe(Fields& fields);

    /// Without a name it shows nothing.
    void SetIcon(std::string name);
    Color Tint = Color::White();
    /// As on buttons that are disabled.
    void SetPale(bool isPale) { _isPale = isPale; }

    Vector2 WantedSize(float width) const override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    std::string _name;
    /// As high as this, in points, where nobody says otherwise.
    float _size = 24.0f;
    bool _isPale = false;
};

} // namespace Orvanne
