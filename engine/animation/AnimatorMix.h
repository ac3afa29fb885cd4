/*
 * Puts together by one weight what the two clips of a state give at a moment: length, root motion
 * and curve values. Both pointers must lead to a clip even at weight 0, as Length reads both.
 */
#pragma once

#include "engine/animation/Animator.h"

namespace Orvanne {

/// The two clips of a state that play now, and how much of the second shows.
struct Animator::Mix
{
    const AnimatorMotion* first;
    const AnimatorMotion* second;
    float weight;

    float Length() const { return LerpUnclamped(first->clip->length, second->clip->length, weight); }

    AnimationClip::RootPlace RootMotion(float from, float to) const
    {
        AnimationClip::RootPlace way = first->clip->RootMotion(from, to);
        if (weight > 0.0f) {
            AnimationClip::RootPlace other = second->clip->RootMotion(from, to);
            way = {LerpUnclamped(way.position, other.position, weight), LerpUnclamped(way.turn, other.turn, weight)};
        }
        return way;
    }

    // A clip without the curve counts with otherwise: 0.5 in the first, none in the second,
    // otherwise 3 and weight 0.5 give 1.75.
    float Curve(int parameter, float time, float otherwise) const
    {
        auto valueIn = [&](const AnimatorMotion& motion) {
            for (size_t i = 0; i < motion.curveParameters.size(); ++i) {
                if (motion.curveParameters[i] == parameter) {
                    return motion.clip->curves[i].curve.Evaluate(InRound(*motion.clip, time));
                }
            }
            return otherwise;
        };
        float value = valueIn(*first);
        return weight > 0.0f ? LerpUnclamped(value, valueIn(*second), weight) : value;
    }

    // A looping clip wraps, so 2.25 and -0.75 both become 0.25; others stop at their ends.
    static float InRound(const AnimationClip& clip, float time)
    {
        return clip.isLooping ? time - std::floor(time) : Clamp01(time);
    }
};

} // namespace Orvanne
