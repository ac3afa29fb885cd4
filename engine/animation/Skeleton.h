#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/math/Quaternion.h"

#include <array>
#include <span>
#include <string_view>

namespace Orvanne {

/// Where a bone stands and how it is turned: seen from its parent, from the figure or from the world, as the owner
/// says.
struct BonePlace
{
    Vector3 position;
    Quaternion rotation;

    Vector3 Point(Vector3 local) const { return position + rotation * local; }
    BonePlace Child(BonePlace local) const { return {Point(local.position), rotation * local.rotation}; }
};

/// The measures of a figure. Metres; x to its right, y up, z where it looks; the origin on the ground between its feet.
///
/// No bone has axes of its own: when all are unturned, the figure stands upright with its arms stretched out sideways,
/// palms down and thumbs forward. A grip's z runs along the held thing, away from the little finger (a racket's strings
/// have their middle at z 0.42), and its y stands on the flat of it; clips turn it when a player changes his grip.
///
/// A foot is the ankle, `SoleToAnkle` above the ground when the foot stands flat, and the toes start at the ball.
/// Men and women have the same legs, so that the same steps carry both without sliding.
class Skeleton
{
public:
    /// 1.85 m tall.
    static const Skeleton& Man();
    /// 1.79 m tall.
    static const Skeleton& Woman();

    static constexpr float SoleToAnkle = 0.065f;

    /// None for the hips: they stand in the figure's own space.
    static constexpr int Parent(int bone) { return _parents[bone]; }
    static std::string_view Name(HumanBone bone);

    /// From the parent's joint to this one when all bones are unturned.
    Vector3 Offset(HumanBone bone) const { return _offsets[static_cast<int>(bone)]; }
    float Height() const { return _height; }

    /// The pose to model a body in, seen from the figure: all bones unturned but for the upper arms, which hang 45
    /// degrees down. A vertex follows its bones by `drawn * inverse(bind)`.
    const std::array<BonePlace, HumanBoneCount>& BindPose() const { return _bindPose; }

    /// From turns against the parent and the place of the hips to places seen from the figure.
    void Place(Vector3 hips, std::span<const Quaternion, HumanBoneCount> turns,
               std::span<BonePlace, HumanBoneCount> places) const;

private:
    Skeleton(float height, std::array<Vector3, HumanBoneCount> joints);

    static constexpr std::array<signed char, HumanBoneCount> _parents = {
        -1, 0, 1, 2, 3, 4, 4, 2, 7, 8, 9, 10, 11, 10, 10, 2, 15, 16, 17, 18, 19, 18, 18, 0, 23, 24, 25, 0, 27, 28, 29,
    };

    float _height;
    std::array<Vector3, HumanBoneCount> _offsets;
    std::array<BonePlace, HumanBoneCount> _bindPose;
};

} // namespace Orvanne
