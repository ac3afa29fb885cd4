/*
 * Moves and fills the background of a scene with small components that work independently of each
 * other. Some work out a new place or rotation for their own transform each frame, some pass their
 * values on to the children of their object, one plays particles on a countdown and one makes
 * another document under its object.
 */
#include "game/scene/ambience/Ambience.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "game/core/TextureOffsetAnimator.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<FX_YachtLoop> fx_YachtLoopType;
const SceneType<FX_FromToLoop> fx_FromToLoopType;
const SceneType<AnimWiggle> animWiggleType;
const SceneType<VertexAnimation> vertexAnimationType;
const SceneType<FX_TextureScroll> fx_TextureScrollType;
const SceneType<GatsbyFireWorks> gatsbyFireWorksType;
const SceneType<PrefabSpawner> prefabSpawnerType;

} // namespace

void FX_YachtLoop::Describe(Fields& fields)
{
    fields("speed", &FX_YachtLoop::Speed)("startX", &FX_YachtLoop::StartX)("finishX", &FX_YachtLoop::FinishX);
}

void FX_YachtLoop::Created()
{
    Vector3 place = Transform().LocalPosition();
    // The seed comes from the depth of the place, so a yacht starts at the same x in each run, and
    // one at another depth gets another seed: z = 12.34 gives 123. The range ends at half of
    // FinishX, 50.85 by default.
    UniformRandom random(static_cast<int32_t>(place.z * 10.0f));
    place.x = random.Range(StartX, FinishX * 0.5f);
    Transform().SetLocalPosition(place);
}

void FX_YachtLoop::Frame()
{
    Vector3 place = Transform().LocalPosition();
    place.x += Speed * Time::DeltaTime();
    // Only the upper end is tested, so the way has to lead towards larger x. Whatever the
    // overshoot, it starts again exactly at StartX.
    place.x = place.x > FinishX ? StartX : place.x;
    Transform().SetLocalPosition(place);
}

void FX_FromToLoop::Describe(Fields& fields)
{
    fields("speed", &FX_FromToLoop::Speed)("startPos", &FX_FromToLoop::StartPos)("finishPos",
                                                                                 &FX_FromToLoop::FinishPos);
    fields("pingPong", &FX_FromToLoop::PingPong)("lookAt", &FX_FromToLoop::LookAt);
}

void FX_FromToLoop::Created()
{
    Transform().SetPosition(StartPos);
}

void FX_FromToLoop::Frame()
{
    Vector3 target = _forward ? FinishPos : StartPos;
    Vector3 way = target - Transform().Position();
    float step = Speed * Time::DeltaTime();
    // At the target itself there is no direction to look in, so the rotation is left as it is.
    if (LookAt && way.SquaredLength() > 1e-8f) {
        Transform().LookAt(target);
    }
    // A rest no longer than one step is not walked: with PingPong the object turns round where it
    // is, otherwise it jumps to StartPos.
    if (way.Length() > step) {
        Transform().SetPosition(Transform().Position() + way.Normalized() * step);
    } else if (PingPong) {
        _forward = !_forward;
    } else {
        Transform().SetPosition(StartPos);
    }
}

void AnimWiggle::Describe(Fields& fields)
{
    fields("amplitude", &AnimWiggle::Amplitude)("speed", &AnimWiggle::Speed);
}

void AnimWiggle::Created()
{
    _start = Transform().LocalRotation().EulerAngles();
    Vector3 place = Transform().Position();
    // Things with the same speed rock out of step when their places differ: one at (1, 2, 3) is 6
    // radians ahead of one at the origin.
    _phase = place.x + place.y + place.z;
}

void AnimWiggle::Frame()
{
    // Worked out from the rotation kept in Created, not from the last frame's, so errors don't add
    // up.
    Transform().SetLocalRotation(Quaternion::Euler(_start + Amplitude * std::sin(Time::Now() * Speed + _phase)));
}

void VertexAnimation::Describe(Fields& fields)
{
    using Me = VertexAnimation;
    fields("speed", &Me::_speed)("length", &Me::_length)("direction", &Me::_direction);
}

void VertexAnimation::SetSpeed(float speed)
{
    _speed = speed;
    Apply();
}
void VertexAnimation::SetDirection(Vector3 direction)
{
    _direction = direction;
    Apply();
}
void VertexAnimation::SetLength(float length)
{
    _length = length;
    Apply();
}

void VertexAnimation::Apply()
{
    Vector3 sway = _direction.Normalized() * _length;
    for (const auto& part : Object().Children()) {
        if (auto* renderer = part->Get<MeshRenderer>()) {
            // The fourth number is the angular speed: 0.25 swings a second become about 1.57
            // radians. As the direction is normalized, _length alone sets how far the sway goes.
            renderer->Overrides().SetVector("_Sway", {sway.x, sway.y, sway.z, _speed * 2.0f * Pi});
        }
    }
}

void FX_TextureScroll::Describe(Fields& fields)
{
    fields("speed", &FX_TextureScroll::Speed);
}

void FX_TextureScroll::Started()
{
    for (const auto& part : Object().Children()) {
        if (part->Get<MeshRenderer>()) {
            part->Add<TextureOffsetAnimator>().Speed = Speed;
        }
    }
}

void GatsbyFireWorks::Describe(Fields& fields)
{
    fields("delay", &GatsbyFireWorks::Delay)("first", &GatsbyFireWorks::First)("sound", &GatsbyFireWorks::Sound);
}

void GatsbyFireWorks::Frame()
{
    _left -= Time::DeltaTime();
    if (_left < 0.0f) {
        // The countdown goes on without particles too, but then no event is raised.
        _left = Delay;
        if (auto* particles = Object().Get<ParticleSystem>()) {
            particles->Play();
            Burst_E.Invoke(Sound, Transform().Position());
        }
    }
}

void PrefabSpawner::Describe(Fields& fields)
{
    fields("prefab", &PrefabSpawner::_prefab);
}

void PrefabSpawner::Created()
{
    if (!_prefab.empty()) {
        SceneDocument::Create(_prefab, &Object());
    }
}

} // namespace Orvanne::Kestrune
