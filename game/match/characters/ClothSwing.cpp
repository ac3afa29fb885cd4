#include "game/match/characters/ClothSwing.h"

namespace Orvanne::Kestrune {

namespace {

// A second.
constexpr float Stiffness = 160.0f;
constexpr float Drag = 11.0f;
/// Of the wind that it makes itself, in seconds.
constexpr float Wind = 0.008f;
constexpr float LongestStep = 1.0f / 100.0f;

constexpr float LongestShift = 0.09f;
constexpr float WidestFlare = 0.06f;
/// Nobody runs that far between two frames: he was put somewhere else.
constexpr float Leap = 1.0f;

} // namespace

void ClothSwing::Follow(const BonePlace& hips, float seconds)
{
    if (!_isHanging || Distance(hips.position, _hips.position) > Leap) {
        *this = {};
        _hips = hips;
        _isHanging = true;
    }
    if (seconds <= 0.0f) {
        return;
    }
    Vector3 velocity = (hips.position - _hips.position) / seconds;
    _speed -= velocity - _velocity;
    _velocity = velocity;
    int steps = static_cast<int>(std::ceil(seconds / LongestStep));
    float step = seconds / static_cast<float>(steps);
    for (int i = 0; i < steps; ++i) {
        _speed -= ((_shift + velocity * Wind) * Stiffness + _speed * Drag) * step;
        _shift += _speed * step;
    }

    // Turns throw it outwards.
    float turn = Cross(_hips.rotation * Vector3::Forward(), hips.rotation * Vector3::Forward()).y / seconds;
    _flare = MoveTowards(_flare, std::min(turn * turn * 0.0015f, WidestFlare), seconds * 0.4f);
    _hips = hips;
}

Color ClothSwing::Shift() const
{
    Vector3 shift = _shift * (LongestShift / (LongestShift + _shift.Length()));
    return {shift.x, shift.y, shift.z, _flare};
}

} // namespace Orvanne::Kestrune
