#pragma once

#include "engine/animation/Pose.h"
#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

/// How a body holds itself, in the words of a coach: where the hips are and how far the shoulders are turned, where the
/// hand and the strings are, where the feet stand. `Solve` finds the joints for it.
///
/// Places are in metres and seen from the figure's root; turns are in degrees: to the right, forward, to the right
/// side.
struct Posture
{
    struct Foot
    {
        Vector3 ball; // under the ball of the foot
        float turn = 0.0f;
        float heel = 0.0f; // degrees off the ground
    };

    Vector3 hips;
    Vector3 hipsTurn;      // turn, lean, tilt
    Vector3 shouldersTurn; // the same, not counted from the hips
    Vector3 gaze;          // where the eyes look, from the head

    Vector3 hand;    // of the racket: the grip
    Vector3 strings; // their middle; the distance to the hand is that of a racket
    Vector3 palm;    // where the right palm faces
    Vector3 elbow;   // where it points

    Vector3 leftHand;
    Vector3 leftPalm;
    Vector3 leftFingers; // where they point
    Vector3 leftElbow;
    /// The left hand holds the racket, as far from the right one along the handle; 1 is all the way there.
    float leftHold = 0.0f;
    float leftHoldAt = 0.1f;

    float rightFist = 1.0f;
    float leftFist = 0.3f;

    Foot leftFoot;
    Foot rightFoot;
    Vector3 leftKnee;
    Vector3 rightKnee;

    Pose Solve() const;
};

/// Everything but the feet.
Posture Mix(const Posture& from, const Posture& to, float share);
/// Everything but the feet, turned about the root.
Posture Turned(const Posture& posture, float degrees);

} // namespace Orvanne::Kestrune
