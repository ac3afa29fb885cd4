#include "game/match/animation/ShotPreparation.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/Time.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/IKExecutor.h"
#include "game/match/animation/ShotReach.h"
#include "game/match/ball/Ball.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/HitInfo.h"

namespace Orvanne::Kestrune {

void ShotPreparation::FixedUpdateCallback()
{
    constexpr float farthest = 62.0f; // degrees
    constexpr float stiffness = 13.0f;
    const AnimatedMovementSystem& movement = _character.AnimatedMovementSystem();
    const Ball* ball = movement.CurrentBall();
    const AdjustmentParametrs* plan = ball ? ball->AdjustmentParameters().get() : nullptr;
    bool isComing = plan && plan->AdjustmentPoint && ball->HitInfo() && !movement.IsPointDecided() &&
                    ball->HitInfo()->ShotFromCourtSide != movement.CourtSide();
    bool isBackhand = isComing && plan->AdjustmentPoint->HandType == ShotHandTypes::Backhand;
    float wanted = !isComing ? 0.0f : isBackhand ? -farthest : farthest;
    float step = Time::FixedDeltaTime();
    _speed += ((wanted - _turn) * stiffness * stiffness - 2.0f * stiffness * _speed) * step;
    _turn += _speed * step;

    float left = 1.0f;
    if (movement.IsHitAnimation()) {
        // Well before the impact the swing has taken the shoulders over.
        const ShotReach::Contact& contact = ShotReach::ContactOf(movement.LastShotMovement());
        left = InverseLerp(0.2f, 0.36f, (contact.Time - movement.Animator().NextStateTime()) * contact.Length);
        if (left == 0.0f) {
            _turn = _speed = 0.0f;
        }
    }
    _character.Body()->IKExecutor().ShouldersTurn = _turn * left;
}

} // namespace Orvanne::Kestrune
