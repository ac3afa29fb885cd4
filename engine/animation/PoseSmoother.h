#pragma once

#include "engine/animation/Pose.h"
#include "engine/animation/Skeleton.h"

namespace Orvanne {

/// Where the machine jumps from one pose to another, or a game from one speed to another, a body cannot: it glides
/// over. The hips are followed in the world, so that a figure may be turned about under a pose that stays.
class PoseSmoother
{
public:
    /// The next pose doesn't follow from the last one.
    void Jump() { _jumps = _hasLast ? 2 : 0; }
    void Apply(Pose& pose, const BonePlace& figure, float seconds);
    /// Where the body is, from where the clips have it.
    Vector3 Drift() const { return _drift; }

private:
    Vector3 Glide(Vector3 hips, float seconds);

    Pose _last;
    Pose _offset; // from where the clips are to where the body still is
    Quaternion _lastHips;
    float _duration = 0.2f;
    float _left = 0.0f;
    int _jumps = 0; // a game may tell a new state where to go a step after it was entered
    bool _hasLast = false;

    Vector3 _place; // of the hips, as the clips have them
    Vector3 _velocity;
    Vector3 _drift; // the body's, from there
    Vector3 _driftVelocity;
};

} // namespace Orvanne
