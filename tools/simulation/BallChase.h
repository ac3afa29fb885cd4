#pragma once

#include "engine/runtime/Time.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/characters/Character.h"

#include <algorithm>
#include <cmath>

namespace Orvanne::Kestrune {

/// A rough second opinion on who could have reached a ball, without any of the game's own planning.
struct BallChase
{
    /// Seconds that the character has left over at the easiest place, if it runs straight there at its best speed;
    /// below 0 when it comes too late everywhere.
    static float TimeToSpare(const Character& character, const Ball& ball)
    {
        constexpr float reach = 1.0f;
        constexpr float highest = 2.3f;
        float speed = character.AnimatedMovementSystem().CharacterSpeed();
        Vector3 feet = character.RootTransform().Position();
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
            if (place.y < highest && place.z * feet.z > 0.0f) {
                best = std::max(best,
                                time - std::max(std::hypot(place.x - feet.x, place.z - feet.z) - reach, 0.0f) / speed);
            }
        }
        return best;
    }
};

} // namespace Orvanne::Kestrune
