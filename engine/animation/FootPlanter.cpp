#include "engine/animation/FootPlanter.h"

namespace Orvanne {

namespace {

constexpr float WasPut = 0.6f; // metres: what moves farther in a step was put there

} // namespace

Vector3 FootPlanter::Hold(Vector3 ball, float height, float seconds, bool mayStep)
{
    constexpr float swinging = 4.0f; // metres a second
    constexpr float landing = 2.0f;
    constexpr float lifting = 5.0f;
    constexpr float clearance = 0.05f;
    // Between two blended steps a foot may swing through the ground: it goes over it.
    Vector3 way = ball - _last;
    float length = std::hypot(way.x, way.z);
    _isSwinging = _isKnown && length < WasPut && length > (_isSwinging ? landing : swinging) * seconds;
    _lift = MoveTowards(_lift, _isSwinging ? std::fmax(0.0f, height + clearance - ball.y) : 0.0f, lifting * seconds);
    return Plant(ball, height, seconds, mayStep) + Vector3::Up() * _lift;
}

Vector3 FootPlanter::Plant(Vector3 ball, float height, float seconds, bool mayStep)
{
    constexpr float lifted = 0.03f;
    constexpr float farthest = 0.28f; // a leg reaches no farther
    constexpr float tolerated = 0.05f;
    constexpr float stepTime = 0.2f;
    constexpr float fadeTime = 0.1f;

    bool wasPut = !_isKnown || Distance(ball, _last) > WasPut;
    _last = ball;
    if (wasPut) {
        _isKnown = true;
        _isPlanted = false;
        _step = 0.0f;
        _offset = Vector3::Zero();
    }
    if (_isSwinging || ball.y > height + lifted) {
        // The clip lifts it: on the way it comes back to where it belongs.
        _isPlanted = false;
        _step = 0.0f;
        _offset *= std::fmax(0.0f, 1.0f - seconds / fadeTime);
        return _offset;
    }
    if (!_isPlanted) {
        _isPlanted = true;
        _anchor = ball + _offset;
    }
    Vector3 away{_anchor.x - ball.x, 0.0f, _anchor.z - ball.z};
    float length = away.Length();
    if (_step <= 0.0f && length > (mayStep ? tolerated : farthest)) {
        _step = 1.0f;
    }
    if (length > farthest) {
        away = away * (farthest / length);
        _anchor = ball + away;
    }
    if (_step > 0.0f) {
        _step = std::fmax(0.0f, _step - seconds / stepTime);
        float left = _step * _step * (3.0f - 2.0f * _step);
        _offset = away * left;
        _offset.y = (0.025f + 0.15f * away.Length()) * 4.0f * _step * (1.0f - _step);
        if (_step == 0.0f) {
            _anchor = ball;
        }
        return _offset;
    }
    return _offset = away;
}

} // namespace Orvanne
