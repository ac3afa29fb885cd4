#include "engine/animation/PoseSmoother.h"

namespace Orvanne {

void PoseSmoother::Apply(Pose& pose, const BonePlace& figure, float seconds)
{
    constexpr float fastestTurn = 400.0f; // degrees a second, on average
    BonePlace hips = figure.Child({pose.hips, pose.turns[0]});
    if (_jumps > 0) {
        --_jumps;
        _offset.turns[0] = _lastHips * hips.rotation.Inverse();
        _left = _duration = Clamp(Angle(_lastHips, hips.rotation) / fastestTurn, 0.2f, 0.32f);
        for (int bone = 1; bone < HumanBoneCount; ++bone) {
            _offset.turns[bone] = pose.turns[bone].Inverse() * _last.turns[bone];
        }
    } else {
        _left = std::fmax(_left - seconds, 0.0f);
    }
    if (_left > 0.0f) {
        float part = _left / _duration;
        float weight = part * part * (3.0f - 2.0f * part);
        hips.rotation = Slerp(Quaternion::Identity(), _offset.turns[0], weight) * hips.rotation; // it may turn far
        pose.turns[0] = figure.rotation.Inverse() * hips.rotation;
        for (int bone = 1; bone < HumanBoneCount; ++bone) {
            pose.turns[bone] = pose.turns[bone] * NormalizedLerp(Quaternion::Identity(), _offset.turns[bone], weight);
        }
    }
    hips.position = Glide(hips.position, seconds);
    pose.hips = figure.rotation.Inverse() * (hips.position - figure.position);
    _last = pose;
    _lastHips = hips.rotation;
    _hasLast = true;
}

Vector3 PoseSmoother::Glide(Vector3 hips, float seconds)
{
    constexpr float farthest = 0.6f;   // who moved farther in a step was put there
    constexpr float strongest = 40.0f; // metres a second, each second
    constexpr float stiffness = 10.0f;
    Vector3 way = hips - std::exchange(_place, hips);
    if (!_hasLast || way.SquaredLength() > farthest * farthest) {
        _velocity = _drift = _driftVelocity = {};
        return hips;
    }
    if (seconds > 0.0f) {
        Vector3 change = way / seconds - _velocity;
        _velocity += change;
        _driftVelocity -= change - MoveTowards({}, change, strongest * seconds);
        _driftVelocity -= (_driftVelocity * (2.0f * stiffness) + _drift * (stiffness * stiffness)) * seconds;
        _drift += _driftVelocity * seconds;
    } else {
        _drift -= way; // it was put there, but a body goes
    }
    return hips + _drift;
}

} // namespace Orvanne
