/*
 * Keeps the enabled lights in the order in which they were switched on; when the last one is
 * disabled, Sun falls back to the one before, or to null.
 */
#include "engine/graphics/Light.h"

#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

const SceneType<Light> lightType;

std::vector<Light*>& Lit()
{
    static ProcessState<std::vector<Light*>> lit;
    return *lit;
}

} // namespace

void Light::Describe(Fields& fields)
{
    fields("color", &Light::_color)("intensity", &Light::_intensity)("castsShadows", &Light::_castsShadows);
}

Light* Light::Sun()
{
    return Lit().empty() ? nullptr : Lit().back();
}

void Light::Enabled()
{
    Lit().push_back(this);
}

void Light::Disabled()
{
    std::erase(Lit(), this);
}

} // namespace Orvanne
