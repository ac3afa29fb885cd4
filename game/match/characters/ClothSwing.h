#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/math/Shapes.h"

namespace Orvanne::Kestrune {

/// How the hem of loose cloth lags behind the hips that carry it.
class ClothSwing
{
public:
    void Follow(const BonePlace& hips, float seconds);
    /// How far the hem is from where it would hang; a: how far it flies outwards.
    Color Shift() const;

private:
    BonePlace _hips;
    Vector3 _velocity;
    Vector3 _shift;
    Vector3 _speed;
    float _flare = 0.0f;
    bool _isHanging = false;
};

} // namespace Orvanne::Kestrune
