#include "engine/animation/PoseSmoother.h"

namespace Orvanne {

void PoseSmoother::Apply(Pose& pose, const BonePlace& figure, float seconds)
{
    constexpr float duration = 0.2f;
    constexpr float farthest = 0.6f; // who is farther away was put there
    BonePlace hips = figure.Child({pose.hips, pose.turns[0]});
    if (_hasJumped) {
        _hasJumped = false;
        _left = duration;
        Vector3 way = _lastHips.position - hips.position;
        _offset.hips = way.SquaredLength() < farthest * farthest ? way : Vector3::Zero();
        _offset.turns[0] = _lastHips.rotation * hips.rotation.Inverse();
        for (int bone = 1; bone < HumanBoneCount; ++bone) {
            _offset.turns[bone] = pose.turns[bone].Inverse() * _last.turns[bone];
        }
    } else {
        _left = std::fmax(_left - seconds, 0.0f);
    }
    if (_left > 0.0f) {
        float part = _left / duration;
        float weight = part * part * (3.0f - 2.0f * part);
        auto faded = [weight](Quaternion offset) { return NormalizedLerp(Quaternion::Identity(), offset, weight); };
        hips.position += _offset.hips * weight;
        hips.rotation = faded(_offset.turns[0]) * hips.rotation;
        pose.hips = figure.rotation.Inverse() * (hips.position - figure.position);
        pose.turns[0] = figure.rotation.Inverse() * hips.rotation;
        for (int bone = 1; bone < HumanBoneCount; ++bone) {
            pose.turns[bone] = pose.turns[bone] * faded(_offset.turns[bone]);
        }
    }
    _last = pose;
    _lastHips = hips;
    _hasLast = true;
}

} // namespace Orvanne
