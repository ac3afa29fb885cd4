#include "engine/graphics/Light.h"

#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

const SceneType<Light> sceneType;

Ref<Light>& TheSun()
{
    static ProcessState<Ref<Light>> sun;
    return *sun;
}

} // namespace

void Light::Describe(Fields& fields)
{
    fields("color", &Light::_color)("intensity", &Light::_intensity)("castsShadows", &Light::_castsShadows);
}

Light* Light::Sun()
{
    Light* sun = TheSun().Get();
    return sun && sun->IsActiveAndEnabled() ? sun : nullptr;
}

void Light::Enabled()
{
    TheSun() = this;
}

} // namespace Orvanne
