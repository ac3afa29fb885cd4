#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/math/Quaternion.h"

#include <array>

namespace Orvanne {

/// How a figure holds itself: where its hips are, seen from its place on the ground, and how each bone is turned
/// against its parent.
struct Pose
{
    Vector3 hips;
    std::array<Quaternion, HumanBoneCount> turns;

    Quaternion& operator[](HumanBone bone) { return turns[static_cast<int>(bone)]; }
    const Quaternion& operator[](HumanBone bone) const { return turns[static_cast<int>(bone)]; }
};

} // namespace Orvanne
