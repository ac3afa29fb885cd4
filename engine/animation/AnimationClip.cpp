/*
 * Works out where the root of a figure is at a moment of a clip, and which way it goes between two
 * moments. RootMotion reads places with RootAt, expresses the second as seen from the first, and
 * strings such pieces together when a looping clip goes round more than once. A clip without a
 * path yields no movement.
 */
#include "engine/animation/AnimationClip.h"

namespace Orvanne {

namespace {

// About the upright axis, to the right: by 90 degrees, (0, 0, 1) becomes (1, 0, 0).
Vector3 Turned(Vector3 v, float degrees)
{
    if (degrees == 0.0f) {
        return v;
    }
    float angle = degrees * DegreesToRadians;
    float sine = std::sin(angle);
    float cosine = std::cos(angle);
    return {v.x * cosine + v.z * sine, v.y, v.z * cosine - v.x * sine};
}

/// `next` is seen from `first`.
AnimationClip::RootPlace Joined(const AnimationClip::RootPlace& first, const AnimationClip::RootPlace& next)
{
    return {first.position + Turned(next.position, first.turn), first.turn + next.turn};
}

AnimationClip::RootPlace Between(const AnimationClip::RootPlace& from, const AnimationClip::RootPlace& to)
{
    return {Turned(to.position - from.position, -from.turn), to.turn - from.turn};
}

} // namespace

AnimationClip::RootPlace AnimationClip::RootAt(float time) const
{
    if (rootPath.empty()) {
        return {};
    }
    // With five places, time 0.6 gives 2.4: 0.4 of the way from place 2 to 3. At time 1 both are
    // the last.
    float at = Clamp01(time) * static_cast<float>(rootPath.size() - 1);
    size_t before = static_cast<size_t>(at);
    size_t after = std::min(before + 1, rootPath.size() - 1);
    float part = at - static_cast<float>(before);
    return {LerpUnclamped(rootPath[before].position, rootPath[after].position, part),
            LerpUnclamped(rootPath[before].turn, rootPath[after].turn, part)};
}

AnimationClip::RootPlace AnimationClip::RootMotion(float from, float to) const
{
    if (rootPath.empty()) {
        return {};
    }
    if (!isLooping) {
        return Between(RootAt(from), RootAt(to));
    }
    if (to < from) {
        // Backwards is the forward way inverted.
        RootPlace back = RootMotion(to, from);
        return {Turned(-back.position, -back.turn), -back.turn};
    }
    float round = std::floor(from);
    RootPlace way;
    // From 0.8 to 2.3: the rest of the first round, a whole one, then 0 to 0.3.
    for (; to > round + 1.0f; round += 1.0f) {
        way = Joined(way, Between(RootAt(std::max(from - round, 0.0f)), rootPath.back()));
    }
    return Joined(way, Between(RootAt(std::max(from - round, 0.0f)), RootAt(to - round)));
}

} // namespace Orvanne
