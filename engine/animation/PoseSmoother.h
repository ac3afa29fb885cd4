#pragma once

#include "engine/animation/Pose.h"
#include "engine/animation/Skeleton.h"

namespace Orvanne {

/// Where the machine jumps from one pose to another, a body cannot: what the jump left behind fades out instead. The
/// hips are followed in the world, so that a figure may be turned about under a pose that stays.
class PoseSmoother
{
public:
    /// The next pose doesn't follow from the last one.
    void Jump() { _hasJumped = _hasLast; }
    void Apply(Pose& pose, const BonePlace& figure, float seconds);

private:
    Pose _last;
    Pose _offset; // from where the clips are to where the body still is
    BonePlace _lastHips;
    float _left = 0.0f;
    bool _hasLast = false;
    bool _hasJumped = false;
};

} // namespace Orvanne
