#include "game/match/animation/clips/RootMotionMeasurement.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/clips/AthleteAnimations.h"

namespace Orvanne::Kestrune {

std::vector<StateInfo_DirectionalSpeed> RootMotionMeasurement::MeasureSpeeds()
{
    constexpr int directions = 32;
    constexpr int steps = 150;
    constexpr float stepLength = 0.02f;
    SceneObject& object = SceneObject::Create("Measured");
    Animator& animator = object.Add<Animator>();
    animator.SetController(AthleteAnimations::Controller());

    std::vector<StateInfo_DirectionalSpeed> measured;
    for (MovementState state :
         {MovementState::CrossStep, MovementState::CrossStep2, MovementState::Shuffle, MovementState::ShuffleWide,
          MovementState::Adjust, MovementState::Sprint, MovementState::Follow, MovementState::Walk}) {
        StateInfo_DirectionalSpeed& info = measured.emplace_back();
        info.Name = AnimationUtils::MovementStateToStateName(state, false);
        info.NameHash = NameHash(info.Name);
        for (int direction = 0; direction < directions; ++direction) {
            object.Transform().SetPosition(Vector3::Zero());
            animator.SetFloat("direction", static_cast<float>(direction) / directions);
            animator.Play(info.NameHash);
            for (int step = 0; step < steps; ++step) {
                animator.Update(stepLength);
            }
            info.DirectionToSpeed.push_back(object.Transform().Position().Length() / (steps * stepLength));
        }
    }
    object.Destroy();
    return measured;
}

} // namespace Orvanne::Kestrune
