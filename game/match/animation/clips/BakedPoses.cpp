/*
 * Works out a row of evenly spaced poses at the first sample and answers every sample by blending
 * the two nearest in time.
 */
#include "game/match/animation/clips/BakedPoses.h"

namespace Orvanne::Kestrune {

// Sixty poses a second and one for the end: half a second gives 31. There are at least two, so
// that there is always a pair to blend.
BakedPoses::BakedPoses(float seconds, std::function<Pose(float)> make)
    : _make(std::move(make)), _count(std::max(2, static_cast<int>(seconds * 60.0f) + 1))
{
}

void BakedPoses::Sample(float time, Pose& pose, HumanBones bones) const
{
    if (_poses.empty()) {
        _poses.reserve(_count);
        for (int i = 0; i < _count; ++i) {
            _poses.push_back(_make(static_cast<float>(i) / (_count - 1)));
        }
    }
    float at = Clamp01(time) * (_count - 1);
    // At time 1 this stays on the last pair with a part of 1, so the pose after it always exists.
    int before = std::min(static_cast<int>(at), _count - 2);
    float part = at - before;
    const Pose& a = _poses[before];
    const Pose& b = _poses[before + 1];
    pose.hips = LerpUnclamped(a.hips, b.hips, part);
    ForEachBone(bones, [&](int bone) { pose.turns[bone] = NormalizedLerp(a.turns[bone], b.turns[bone], part); });
}

} // namespace Orvanne::Kestrune
