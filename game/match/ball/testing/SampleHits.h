/*
 * Makes up random hits for trying out the ball model: a list of shot types, and a function that
 * fills in one hit of a given type. All numbers come from the caller's random source, so the order
 * of the draws is part of the result. The near player hits from negative z to positive z, across
 * the net at z = 0.
 */
#pragma once

#include "engine/math/Random.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/HitInfo.h"

namespace Orvanne::Kestrune {

/// The shot types that a player can hit.
inline constexpr ShotTypes PlayedShotTypes[] = {
    ShotTypes::TopSpin,     ShotTypes::Slice,
    ShotTypes::Serve,       ShotTypes::Lob,
    ShotTypes::Drop,        ShotTypes::Smash,
    ShotTypes::Volley,      ShotTypes::Difficult,
    ShotTypes::QuickVolley, ShotTypes::DifficultStretchVolley,
};

/// A hit of the near player as matches have them: from where such shots are played, to anywhere in the court.
inline HitInfo SampleHit(ShotTypes type, UniformRandom& random, const BallPhysicsParameters& parameters)
{
    HitInfo hit;
    hit.ShotType = type;
    hit.ShotFromCourtSide = PlayerCourtSides::BottomPlayer;
    hit.HandType = random.Range(0, 2) == 0 ? ShotHandTypes::Forehand : ShotHandTypes::Backhand;
    hit.Power = random.Range(0.7f, 1.1f);
    hit.NormalRandomValue = random.Value();
    hit.SyntheticBallSpeedModifier = parameters.SyntheticBallSpeedModifier;
    hit.ShotDirectionChangeAmount = random.Range(0.8f, 1.0f);
    hit.IncomingShotType = ShotTypes::TopSpin;
    // Negative z is towards the near player, so the ball that he answers comes at him with 8 to 22
    // along z.
    hit.LastGeometricBallInfo.velocity = {random.Range(-4.0f, 4.0f), random.Range(-4.0f, 2.0f),
                                          random.Range(-22.0f, -8.0f)};
    hit.ShotCircleRadius = random.Range(0.4f, 1.2f);

    // Drawn for a serve too, which replaces it below; leaving it out there would shift the later
    // draws of that type.
    Vector3 target{random.Range(-3.6f, 3.6f), 0.0f, random.Range(4.0f, 11.3f)};
    switch (type) {
    case ShotTypes::Serve:
        hit.StartPos = {random.Range(0.5f, 2.5f), BallMotion::SERVE_START_HEIGHT, -11.9f};
        // Start and target lie on opposite sides of x = 0, as a serve goes diagonally: from x = 2
        // to x = -3, say.
        target = {random.Range(-3.7f, -0.4f), 0.0f, random.Range(4.0f, 6.0f)};
        hit.HandType = ShotHandTypes::Forehand;
        hit.IncomingShotType = ShotTypes::None;
        hit.LastGeometricBallInfo = {};
        hit.ShotDirectionChangeAmount = 0.0f;
        break;
    case ShotTypes::Smash:
        hit.StartPos = {random.Range(-3.5f, 3.5f), random.Range(2.3f, 2.9f), random.Range(-9.0f, -2.5f)};
        break;
    case ShotTypes::Volley:
    case ShotTypes::QuickVolley:
    case ShotTypes::DifficultStretchVolley:
        hit.StartPos = {random.Range(-3.5f, 3.5f), random.Range(0.5f, 1.7f), random.Range(-6.5f, -1.8f)};
        break;
    case ShotTypes::Drop:
        // A drop changes only the depth; the width stays as drawn above, and the start comes from
        // the default case.
        target.z = random.Range(1.8f, 4.0f);
        [[fallthrough]];
    default:
        hit.StartPos = {random.Range(-5.0f, 5.0f), random.Range(0.4f, 1.4f), random.Range(-14.5f, -7.0f)};
    }
    hit.ShotCirclePosition = target;
    hit.AimAt(target);
    return hit;
}

} // namespace Orvanne::Kestrune
