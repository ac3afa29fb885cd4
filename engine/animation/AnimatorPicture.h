#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/PoseSmoother.h"

namespace Orvanne {

/// What an animator has only where there is something to see.
struct Animator::Picture
{
    FigurePose pose;
    PoseSmoother smoother;
    Quaternion eyes;
    BonePlace figure;
    std::array<BonePlace, HumanBoneCount> last;  // as of the fixed step before
    std::array<BonePlace, HumanBoneCount> now;
    std::array<BonePlace, HumanBoneCount> drawn; // on the way from one to the other
    std::array<Ref<SceneObject>, HumanBoneCount> objects;
    bool wasPosed = false;
};

} // namespace Orvanne
