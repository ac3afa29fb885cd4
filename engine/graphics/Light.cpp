#include "engine/graphics/Light.h"

#include "engine/runtime/SceneObject.h"

namespace Orvanne {

namespace {

Ref<Light>& TheSun()
{
    static ProcessState<Ref<Light>> sun;
    return *sun;
}

} // namespace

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
