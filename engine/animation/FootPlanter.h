#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne {

/// Keeps one foot where it stands. Blended clips, and games that push a figure on faster than its clips, would drag it
/// over the ground; a foot that ends up wrong takes a small step instead.
class FootPlanter
{
public:
    void Forget() { _isKnown = false; }
    bool IsStepping() const { return _step > 0.0f; }

    /// `ball`: where the clips have the ball of the foot, in the world. `height`: of it above the ground when it
    /// stands. Tells how far the foot must be moved. It may step of its own only when told so.
    Vector3 Hold(Vector3 ball, float height, float seconds, bool mayStep);

private:
    Vector3 Plant(Vector3 ball, float height, float seconds, bool mayStep);

    Vector3 _anchor;
    Vector3 _offset;
    Vector3 _last;
    float _step = 0.0f; // what is left of one, from 1 to 0
    float _lift = 0.0f; // of a foot that blended clips swing through the ground
    bool _isSwinging = false;
    bool _isPlanted = false;
    bool _isKnown = false;
};

} // namespace Orvanne
