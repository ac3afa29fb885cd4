/*
 * Keeps a place, a turn and a scale relative to a parent and derives the world values on demand.
 * Only the local values are stored, so a moved parent carries its children along without any
 * update. Setters for world values convert into the parent's space first and then store the local
 * value.
 */
#pragma once

#include "engine/math/Matrix4.h"

namespace Orvanne {

class SceneObject;

/// Where an object stands, how it is turned and how large it is, seen from its parent.
class SceneTransform
{
public:
    Vector3 LocalPosition() const { return _position; }
    Quaternion LocalRotation() const { return _rotation; }
    Vector3 LocalScale() const { return _scale; }
    void SetLocalPosition(Vector3 position) { _position = position; }
    void SetLocalRotation(Quaternion rotation) { _rotation = rotation; }
    void SetLocalScale(Vector3 scale) { _scale = scale; }

    // Seen from the world.
    Vector3 Position() const { return _parent ? _parent->TransformPoint(_position) : _position; }
    Quaternion Rotation() const { return _parent ? _parent->Rotation() * _rotation : _rotation; }
    // Multiplies axis by axis and ignores turns between the levels. Under a parent scaled (2, 1,
    // 1), a child turned by 90 degrees about z still reads x = 2, though its x axis now lies along
    // the unscaled y.
    Vector3 LossyScale() const { return _parent ? Scale(_parent->LossyScale(), _scale) : _scale; }
    void SetPosition(Vector3 position) { _position = _parent ? _parent->InverseTransformPoint(position) : position; }
    // Takes the parent's turn off: 90 degrees in the world under a parent turned by 30 about the
    // same axis is stored as 60.
    void SetRotation(Quaternion rotation) { _rotation = _parent ? _parent->Rotation().Inverse() * rotation : rotation; }

    Vector3 Right() const { return Rotation() * Vector3::Right(); }
    Vector3 Up() const { return Rotation() * Vector3::Up(); }
    Vector3 Forward() const { return Rotation() * Vector3::Forward(); }
    void LookAt(Vector3 point, Vector3 up = Vector3::Up())
    {
        SetRotation(Quaternion::LookRotation(point - Position(), up));
    }
    void RotateAround(Vector3 point, Vector3 axis, float degrees);

    /// From here to the world, and back.
    Vector3 TransformPoint(Vector3 local) const;
    Vector3 InverseTransformPoint(Vector3 world) const;
    // Directions only turn: neither position nor scale changes them.
    Vector3 TransformDirection(Vector3 local) const { return Rotation() * local; }
    Vector3 InverseTransformDirection(Vector3 world) const { return Rotation().Inverse() * world; }
    Matrix4 LocalToWorld() const;

private:
    friend class SceneObject;

    Vector3 _position;
    Quaternion _rotation;
    Vector3 _scale = Vector3::One();
    // Not owned; null for an object without a parent, whose local values are then the world's.
    const SceneTransform* _parent = nullptr;
};

} // namespace Orvanne
