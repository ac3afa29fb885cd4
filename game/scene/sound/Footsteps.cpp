#include "game/scene/sound/Footsteps.h"

#include "engine/math/Math.h"

namespace Orvanne::Kestrune {

std::optional<Footsteps::Footfall> Footsteps::Follow(const std::array<Vector3, 2>& toes, Vector3 velocity,
                                                     float deltaTime)
{
    constexpr float moment = 0.25f;
    _course += (velocity - _course) * std::min(deltaTime / moment, 1.0f);
    _sinceBrake += deltaTime;

    std::optional<Footfall> footfall;
    for (size_t foot = 0; foot < toes.size(); ++foot) {
        // Of the joint in the shoe; it rests a little below the lower one.
        constexpr float lifted = 0.058f;
        constexpr float standing = 0.042f;
        if (toes[foot].y > lifted) {
            _isUp[foot] = true;
        } else if (toes[foot].y < standing && std::exchange(_isUp[foot], false)) {
            constexpr float fullSpeed = 5.0f;
            footfall = {toes[foot], 0.3f + 0.7f * Clamp01(velocity.Length() / fullSpeed)};
        }
    }
    constexpr float hardStop = 1.3f; // slower by that much within a moment
    constexpr float timeBetweenBrakes = 0.6f;
    if (footfall && _sinceBrake > timeBetweenBrakes &&
        _course.Length() - Dot(velocity, _course.Normalized()) > hardStop) {
        footfall->isBrake = true;
        footfall->strength = Clamp01(_course.Length() / 4.0f);
        _sinceBrake = 0.0f;
    }
    return footfall;
}

} // namespace Orvanne::Kestrune
