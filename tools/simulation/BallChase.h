#pragma once

#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AutoAdjustmentEventArgs.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"

#include <algorithm>
#include <cmath>

namespace Orvanne::Kestrune {

/// A rough second opinion on who could have reached a ball, without any of the game's own planning.
struct BallChase
{
    /// Seconds that the character has left over at the easiest place, if it runs straight there at its best speed once
    /// it has seen the ball and ended its last swing or come to a stop; below 0 when it comes too late everywhere.
    static float TimeToSpare(const AutoAdjustmentEventArgs& plan)
    {
        const Character& character = *Grid::JDG()->GetCharacter(plan.CourtSide);
        const Ball& ball = *Grid::BM()->CurrentBall();
        const AdjustmentCalculationArgs& args = plan.AdjustmentCalculationArgs;
        bool isSprinting = args.Motion.MovementState == MovementState::Sprint;
        float busy = args.RemainAnimationTime + args.AfterBounceAdjustmentGameplayDelay +
                     (isSprinting ? AnimationCustomTables::STOP_FROM_SPRINT_ANIMATION_DURATION : 0.0f);
        constexpr float reach = 1.0f;
        constexpr float highest = 1.7f; // overheads take longer
        constexpr float farthestFromNet = 15.35f;
        constexpr float farBehind = 3.0f;
        constexpr float turning = 0.6f; // and back again
        float speed =
            args.Motion.CharacterSpeed * args.CharacterSpeedModifier_stamina * args.CharacterSpeedModifier_reducer;
        Vector3 feet = character.RootTransform().Position();
        if (isSprinting) {
            feet += AnimationCustomTables::GetStopFromSprintRootmotionInDirection(args.Motion.AngleToTargetPos,
                                                                                  args.Motion.CourtSide);
        }
        V2_PhysicsBallMotionModelStrikeParams flight = *ball.Parametrs();
        float best = -10.0f;
        int bounces = 0;
        for (float time = 0.0f; time < 5.0f; time += Time::FixedDeltaTime()) {
            if (flight.Advance(Time::FixedDeltaTime())) {
                if (++bounces == 2) {
                    break;
                }
                flight.Bounce();
            }
            Vector3 place = flight.State().position;
            if (place.y < highest && place.z * feet.z > 0.0f && std::fabs(place.z) < farthestFromNet) {
                float way = std::max(std::hypot(place.x - feet.x, place.z - feet.z) - reach, 0.0f);
                bool isLobbed = std::fabs(place.z) > std::fabs(feet.z) + farBehind;
                best = std::max(best, time - way / speed - (isLobbed ? turning : 0.0f));
            }
        }
        return best - busy;
    }
};

} // namespace Orvanne::Kestrune
