/*
 * Ends an object's life by two clocks: Frame counts scaled time, and an optional routine waits in
 * real seconds. Whichever is done first destroys the object. Init has to come before Started,
 * which derives the scale speed from the duration.
 */
#include "game/core/AutoDestroy.h"

#include "engine/graphics/Renderer.h"
#include "engine/runtime/SceneDocument.h"

namespace Orvanne::Kestrune {

static const SceneType<AutoDestroy> autoDestroyType;

void AutoDestroy::Describe(Fields& fields)
{
    fields("seconds", &AutoDestroy::TimeToDestroy)("endScale", &AutoDestroy::ScaleAtDestoy);
    fields("colors", &AutoDestroy::ColorOverTime)("inRealTime", &AutoDestroy::UseTimescaleIndependentRoutine);
}

void AutoDestroy::Init(float timeToDestroy, std::optional<Vector3> scaleAtDestroy)
{
    TimeToDestroy = timeToDestroy;
    if (scaleAtDestroy) {
        ScaleAtDestoy = scaleAtDestroy;
    }
}

void AutoDestroy::Started()
{
    if (ScaleAtDestoy) {
        // Change per second: from 1 to 3 within 2 seconds is 1 per second.
        _scaleShift = (*ScaleAtDestoy - Transform().LocalScale()) / TimeToDestroy;
    }
    if (UseTimescaleIndependentRoutine) {
        StartRoutine(DestroyInRealTime());
    }
}

void AutoDestroy::Frame()
{
    // Tested before counting, so the object goes one frame after the timer has passed the limit.
    if (_timer > TimeToDestroy) {
        Object().Destroy();
        return;
    }
    _timer += Time::DeltaTime();
    Transform().SetLocalScale(Transform().LocalScale() + _scaleShift * Time::DeltaTime());
    if (Renderer* renderer = ColorOverTime ? Object().Get<Renderer>() : nullptr) {
        renderer->Overrides().SetColor("_Color", ColorOverTime->Evaluate(_timer / TimeToDestroy));
    }
}

Routine AutoDestroy::DestroyInRealTime()
{
    co_await RealSeconds(TimeToDestroy);
    Object().Destroy();
}

} // namespace Orvanne::Kestrune
