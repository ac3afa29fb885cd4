/*
 * Adds a small turn to the object's local rotation in each frame, scaled by the elapsed time so
 * that the frame rate doesn't change the speed.
 */
#include "game/core/GeneralRotator.h"

#include "engine/runtime/SceneType.h"

namespace Orvanne::Kestrune {

static const SceneType<GeneralRotator> generalRotatorType;

void GeneralRotator::Describe(Fields& fields)
{
    fields("direction", &GeneralRotator::_direction)("speed", &GeneralRotator::_speed);
}

void GeneralRotator::Frame()
{
    Quaternion turn = Quaternion::Euler(_direction * (_speed * Time::DeltaTime()));
    // The new turn stands on the right, which makes its axes the object's own and not the
    // parent's.
    Transform().SetLocalRotation(Transform().LocalRotation() * turn);
}

} // namespace Orvanne::Kestrune
