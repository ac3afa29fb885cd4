#include "game/match/animation/ShotReach.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/ProcessState.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/clips/AthleteAnimations.h"

#include <array>
#include <optional>

namespace Orvanne::Kestrune {

namespace {

const AnimatorState& StateOf(MovementState shot)
{
    const AnimatorLayer& layer = AthleteAnimations::Controller()->layers[0];
    return layer.states.at(layer.IndexOf(AnimationUtils::MovementStateToNameHash(shot)));
}

/// The shots of a state differ in direction or spin, not in height.
const AnimationClip* ClipOf(MovementState shot)
{
    const AnimatorMotion* motion = &StateOf(shot).motion;
    if (motion->parameter == "adjustment_shot_selector") {
        auto selector = static_cast<float>(AnimationUtils::GetAdjustmentShotSelectorParametrs(shot));
        for (const AnimatorMotion::Part& part : motion->parts) {
            if (part.at == selector) {
                motion = &part.motion;
                break;
            }
        }
    }
    while (motion->kind != AnimatorMotion::Kind::Clip) {
        motion = &motion->parts.front().motion;
    }
    return motion->clip.get();
}

ShotReach::Contact Measure(MovementState shot, const Skeleton& figure)
{
    const AnimationClip* clip = AnimationUtils::IsShotMovement(shot) ? ClipOf(shot) : nullptr;
    if (clip && clip->poses) {
        for (const AnimationClip::Event& event : clip->events) {
            if (event.name == "OnShotAnimationImpact") {
                Pose pose;
                clip->poses->Sample(event.time, pose);
                std::array<BonePlace, HumanBoneCount> places;
                figure.Place(pose.hips, pose.turns, places);
                return {places[static_cast<int>(HumanBone::RightGrip)].Point({0.0f, 0.0f, 0.42f}), event.time,
                        clip->length / StateOf(shot).speed};
            }
        }
    }
    return {};
}

} // namespace

const ShotReach& ShotReach::Instance()
{
    static ProcessState<std::optional<ShotReach>> loaded;
    if (!*loaded) {
        *loaded = ContentFile("animation/arm_ik.json").Read<ShotReach>();
    }
    return **loaded;
}

const ShotReach::Contact& ShotReach::ContactOf(MovementState shot, const Skeleton& figure)
{
    // The clips never change.
    static std::array<std::optional<Contact>, MovementStateCount> men, women;
    auto& contact = (&figure == &Skeleton::Man() ? men : women).at(static_cast<size_t>(shot));
    if (!contact) {
        contact = Measure(shot, figure);
    }
    return *contact;
}

void ShotReach::Describe(Fields& fields)
{
    fields("highest", &ShotReach::Highest)("lowest", &ShotReach::Lowest)("amount", &ShotReach::Amount)(
        "crouchBelow", &ShotReach::CrouchBelow)("crouchTime", &ShotReach::CrouchTime);
}

} // namespace Orvanne::Kestrune
