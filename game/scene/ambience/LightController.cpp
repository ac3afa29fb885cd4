/*
 * Sets the angle and colour of the sun and the colour of the horizon from the hour of the day.
 * Started keeps the noon values, and Apply mixes from them; it runs at the start and from the
 * setters, not each frame. Started has to come first, since Apply builds on what it stores.
 */
#include "game/scene/ambience/LightController.h"

#include "engine/graphics/Light.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "game/scene/stadium/Daylight.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LightController> lightControllerType;

constexpr float HoursOfDay = 24.0f;
constexpr float DegreesAnHour = 15.0f;

} // namespace

void LightController::Describe(Fields& fields)
{
    fields("longitude", &LightController::_longitude)("time", &LightController::_time);
}

void LightController::Started()
{
    const Daylight* day = Object().Get<Daylight>();
    if (!day) {
        throw std::logic_error("A LightController stands beside its Daylight");
    }
    // Apply overwrites the rotation, so it needs this untouched copy; otherwise each call would
    // turn the sun further.
    _noon = Transform().LocalRotation();
    _sun = day->Sun;
    _horizon = day->Horizon;
    Apply();
}

void LightController::SetLongitude(float longitude)
{
    _longitude = longitude;
    Apply();
}

float LightController::Time() const
{
    constexpr double millisecondsAnHour = 3'600'000.0;
    double hours = std::fmod(static_cast<double>(Orvanne::Time::UtcMilliseconds()) / millisecondsAnHour, HoursOfDay);
    // The extra day keeps the sum positive west of Greenwich: at 3:00 UTC and longitude -75 it is
    // 3 - 5 + 24 = 22.
    return _time.value_or(std::fmod(static_cast<float>(hours) + _longitude / DegreesAnHour + HoursOfDay, HoursOfDay));
}

void LightController::SetTime(float hours)
{
    _time = hours;
    Apply();
}

void LightController::Apply()
{
    constexpr float noon = 13.0f;
    constexpr float halfDay = 6.5f;
    float way = Clamp((Time() - noon) / halfDay, -1.0f, 1.0f); // from the first light to the last
    // Squaring makes morning and evening alike. At 16:15 way is 0.5 and low 0.25, so the pitch
    // shrinks to 0.925 of noon's and the yaw turns by 4 degrees.
    float low = way * way;
    Vector3 angles = _noon.EulerAngles();
    Transform().SetLocalRotation(Quaternion::Euler(angles.x * (1.0f - 0.3f * low), angles.y - 16.0f * low, 0.0f));
    if (Light* light = Object().Get<Light>()) {
        light->SetColor(Lerp(_sun, Color{_sun.r, _sun.g * 0.86f, _sun.b * 0.66f}, low));
    }
    if (const auto& sky = RenderSettings::Current().sky) {
        sky->SetColor("_Horizon", Lerp(_horizon, Color{0.96f, 0.84f, 0.70f}, 0.55f * low));
    }
}

} // namespace Orvanne::Kestrune
