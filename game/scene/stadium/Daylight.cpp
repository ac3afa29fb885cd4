#include "game/scene/stadium/Daylight.h"

#include "engine/graphics/Light.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/NoisePicture.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Daylight> daylightType;

} // namespace

void Daylight::Describe(Fields& fields)
{
    fields("sun", &Daylight::Sun)("sunStrength", &Daylight::SunStrength);
    fields("ambient", &Daylight::Ambient)("ambientSide", &Daylight::AmbientSide)("ambientGround",
                                                                                 &Daylight::AmbientGround);
    fields("top", &Daylight::Top)("horizon", &Daylight::Horizon);
    fields("haze", &Daylight::Haze)("hazeStart", &Daylight::HazeStart)("hazeEnd", &Daylight::HazeEnd);
}

void Daylight::Enabled()
{
    RenderSettings& settings = RenderSettings::Current();
    settings.ambientSky = Ambient;
    settings.ambientEquator = AmbientSide;
    settings.ambientGround = AmbientGround;
    settings.fogColor = Haze;
    settings.fogStart = HazeStart;
    settings.fogEnd = HazeEnd;
    settings.sky = std::make_shared<Material>("sky");
    settings.sky->SetColor("_Top", Top);
    settings.sky->SetColor("_Horizon", Horizon);
    settings.sky->SetTexture(
        "_Noise", std::make_shared<Texture>(NoisePicture(256), Texture::Filter::Stepped, Texture::Wrap::Repeat));

    Light* light = Object().Get<Light>();
    if (!light) {
        light = &Object().Add<Light>();
    }
    light->SetColor(Sun);
    light->SetIntensity(SunStrength);
}

} // namespace Orvanne::Kestrune
