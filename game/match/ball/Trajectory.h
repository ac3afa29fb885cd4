#pragma once

#include "game/match/ball/TennisBall.h"

#include <array>

namespace Orvanne::Kestrune {

struct NetHit
{
    float height = 0.0f;
    float time = 0.0f;
};

/// One flight from a hit or bounce to the next contact, as a polynomial of time that is fitted once. Everybody who asks
/// where the ball will be reads the same polynomial that it flies by.
struct Trajectory
{
    /// The coefficients: position, velocity, then the higher terms.
    std::array<Vector3, 7> powers;
    /// When it ends: at the ground, or at the net.
    float bTime = 0.0f;
    GeometricInfo begin;
    GeometricInfo end;

    /// Fits it to the start and a rough duration; 0 takes the fall time without air.
    void integrate5(const TennisBall& ball, const GeometricInfo& start, float duration);
    /// Fits it and finds when the ball comes down.
    float findBounceTime(const TennisBall& ball, const GeometricInfo& start, float duration);
    /// Searches the ground contact from `start` on, or from the current end when that is 0.
    float refine(float start);

    GeometricInfo evaluate(float time) const;
    Vector3 evaluatePos(float time) const;
    /// Where it crosses the plane `z`. The time is negative when it flies away from it.
    NetHit netHeight(float z) const;
};

} // namespace Orvanne::Kestrune
