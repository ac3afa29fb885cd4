#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"

namespace Orvanne {

class Fields;

/// The sun: shines along its object's forward axis everywhere. Of several the one that was switched on last counts.
class Light final : public Component
{
public:
    static Light* Sun();

    Orvanne::Color Color() const { return _color; }
    void SetColor(Orvanne::Color color) { _color = color; }
    float Intensity() const { return _intensity; }
    void SetIntensity(float intensity) { _intensity = intensity; }
    bool CastsShadows() const { return _castsShadows; }
    void SetCastsShadows(bool castsShadows) { _castsShadows = castsShadows; }

    static void Describe(Fields& fields);
    void Enabled() override;
    void Disabled() override;

private:
    Orvanne::Color _color = Orvanne::Color::White();
    float _intensity = 1.0f;
    bool _castsShadows = true;
};

} // namespace Orvanne
