#pragma once

#include "engine/animation/AnimationClip.h"

#include <functional>
#include <vector>

namespace Orvanne::Kestrune {

/// Poses that are worked out when a clip is seen for the first time, and kept.
class BakedPoses final : public PoseSource
{
public:
    /// `make` takes a time from 0 to 1.
    BakedPoses(float seconds, std::function<Pose(float)> make);

    void Sample(float time, Pose& pose, HumanBones bones = AllHumanBones) const override;

private:
    std::function<Pose(float)> _make;
    int _count;
    mutable std::vector<Pose> _poses;
};

} // namespace Orvanne::Kestrune
