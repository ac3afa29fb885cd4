#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/FootPlanter.h"
#include "engine/animation/PoseSmoother.h"

namespace Orvanne {

/// What an animator has only where there is something to see.
struct Animator::Picture
{
    /// The machine goes from one state to the next.
    void Follow(const AnimatorState& left, const AnimatorState& entered, const Playing& at)
    {
        if (entered.followThrough > 0.0f) {
            followed = nullptr;
        } else if (left.followThrough > 0.0f) {
            followed = &left;
            followedAt = at;
            following = 0.0f;
        }
    }

    FigurePose pose;
    PoseSmoother smoother;
    FootPlanter leftFoot;
    FootPlanter rightFoot;
    Quaternion eyes;
    BonePlace figure;
    float stride = 1.0f;                        // how much longer the steps are than the clips have them
    std::array<BonePlace, HumanBoneCount> last; // as of the fixed step before
    std::array<BonePlace, HumanBoneCount> now;
    std::array<BonePlace, HumanBoneCount> drawn; // on the way from one to the other
    std::array<Ref<SceneObject>, HumanBoneCount> objects;
    const AnimatorState* followed = nullptr; // by the upper body
    Playing followedAt;
    float following = 0.0f; // seconds
    bool wasPosed = false;
};

} // namespace Orvanne
