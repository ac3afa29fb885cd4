/*
 * Converts points, turns and matrices between an object's own space and the world by walking the
 * chain of parents. Each call works the chain out anew.
 */
#include "engine/runtime/SceneTransform.h"

namespace Orvanne {

Vector3 SceneTransform::TransformPoint(Vector3 local) const
{
    // Scale, then turn, then shift: with position (10, 0, 0), scale 2 and no turn, (2, 0, 0)
    // becomes (14, 0, 0).
    Vector3 outer = _position + _rotation * Scale(_scale, local);
    return _parent ? _parent->TransformPoint(outer) : outer;
}

Vector3 SceneTransform::InverseTransformPoint(Vector3 world) const
{
    // Undone in the opposite order, so the parents come first.
    Vector3 outer = _parent ? _parent->InverseTransformPoint(world) : world;
    Vector3 turned = _rotation.Inverse() * (outer - _position);
    // A scale of 0 has no inverse; that axis answers 0 instead of infinity.
    auto divide = [](float value, float by) { return by == 0.0f ? 0.0f : value / by; };
    return {divide(turned.x, _scale.x), divide(turned.y, _scale.y), divide(turned.z, _scale.z)};
}

Matrix4 SceneTransform::LocalToWorld() const
{
    Matrix4 own = Matrix4::Place(_position, _rotation, _scale);
    return _parent ? _parent->LocalToWorld() * own : own;
}

void SceneTransform::RotateAround(Vector3 point, Vector3 axis, float degrees)
{
    Quaternion turn = Quaternion::AngleAxis(degrees, axis);
    // The turn stands on the left, so `axis` is one of the world: half a turn about the origin
    // takes (1, 0, 0) to (-1, 0, 0).
    SetPosition(point + turn * (Position() - point));
    SetRotation(turn * Rotation());
}

} // namespace Orvanne
