#pragma once

#include "engine/animation/Pose.h"
#include "engine/math/Curve.h"

#include <memory>
#include <string>
#include <vector>

namespace Orvanne {

/// What a clip shows. Asked only where there is a picture, or for the place of a hand.
class PoseSource
{
public:
    virtual ~PoseSource() = default;
    /// `time` runs from 0 to 1 over the clip. Other bones than those asked for may stay as they are.
    virtual void Sample(float time, Pose& pose, HumanBones bones = AllHumanBones) const = 0;
};

/// A movement of a figure from start to end: the path of its root over the ground, what happens when, curves that it
/// writes into parameters, and its poses. All times but the length run from 0 to 1.
struct AnimationClip
{
    struct Event
    {
        float time = 0.0f;
        std::string name;
    };
    struct ParameterCurve
    {
        std::string parameter;
        Curve curve;
    };
    /// Seen from where the clip starts, `turn` in degrees to the right.
    struct RootPlace
    {
        Vector3 position;
        float turn = 0.0f;
    };

    std::string name;
    float length = 1.0f; // seconds
    bool isLooping = false;
    std::vector<RootPlace> rootPath; // evenly spaced in time; empty for a figure that stays
    std::vector<Event> events;       // in order of time
    std::vector<ParameterCurve> curves;
    std::shared_ptr<const PoseSource> poses;

    RootPlace RootAt(float time) const;
    /// The way from one moment to another, seen from the root at the first one. The times may lie rounds apart.
    RootPlace RootMotion(float from, float to) const;
};

} // namespace Orvanne
