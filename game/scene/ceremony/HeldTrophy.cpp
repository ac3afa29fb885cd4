/*
 * Places its object midway between the two grip bones of the holder, once the holder has a pose,
 * and turns it to face away at a right angle to the line between them.
 */
#include "game/scene/ceremony/HeldTrophy.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/characters/CharacterBody.h"

namespace Orvanne::Kestrune {

void HeldTrophy::LateFrame()
{
    if (!Holder || !Holder->Animator().IsPosed()) {
        return;
    }
    const auto& bones = Holder->Animator().DrawnBones();
    Vector3 left = bones[static_cast<size_t>(HumanBone::LeftGrip)].position;
    Vector3 right = bones[static_cast<size_t>(HumanBone::RightGrip)].position;
    // Crossing with up makes the direction level, so the object stays upright even when one hand
    // is higher.
    Vector3 forward = Cross((right - left).Normalized(), Vector3::Up());
    Transform().SetPosition((left + right) * 0.5f);
    Transform().SetRotation(Quaternion::LookRotation(forward));
}

} // namespace Orvanne::Kestrune
