#include "game/match/animation/clips/Footwork.h"

namespace Orvanne::Kestrune {

Posture::Foot Footwork::At(float time) const
{
    size_t next = 0;
    while (next < _plants.size() && _plants[next].from <= time) {
        ++next;
    }
    const Plant& plant = _plants[next == 0 ? 0 : next - 1];
    if (next == 0 || next == _plants.size() || time <= plant.to) {
        Posture::Foot foot{plant.place, plant.turn, 0.0f};
        // The heel rises before the foot goes, the more the faster it goes.
        constexpr float rise = 0.12f;
        if (next > 0 && next < _plants.size() && time > plant.to - rise) {
            float part = (time - plant.to + rise) / rise;
            foot.heel = part * part * _plants[next].heelKick;
        }
        return foot;
    }
    const Plant& to = _plants[next];
    float part = (time - plant.to) / (to.from - plant.to);
    float eased = part * part * part * (part * (part * 6.0f - 15.0f) + 10.0f);
    Posture::Foot foot;
    foot.ball = LerpUnclamped(plant.place, to.place, eased);
    foot.ball.y += to.height * 4.0f * part * (1.0f - part);
    foot.turn = LerpUnclamped(plant.turn, to.turn, eased);
    // The sole trails behind at first and comes down nearly flat.
    float rest = 1.0f - part;
    foot.heel = to.heelKick * (rest * rest * (1.0f + 4.0f * part)) - 8.0f * part * part * rest * 4.0f;
    return foot;
}

} // namespace Orvanne::Kestrune
