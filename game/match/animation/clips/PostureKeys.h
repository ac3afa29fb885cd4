#pragma once

#include "engine/data/Fields.h"
#include "game/match/animation/clips/Channel.h"
#include "game/match/animation/clips/Posture.h"

#include <optional>
#include <vector>

namespace Orvanne::Kestrune {

/// What an author says of a body at one moment. What he leaves out glides on between the keys around it.
struct PostureKey
{
    float Time = 0.0f; // seconds; of a stroke, from the moment when the racket meets the ball

    std::optional<Vector3> Hips;      // away from where they are when the figure stands upright
    std::optional<Vector3> HipsTurn;  // turn, lean, tilt in degrees
    std::optional<Vector3> Shoulders; // the same
    std::optional<Vector3> Gaze;
    std::optional<Vector3> Hand;
    std::optional<Vector3> Strings;
    std::optional<Vector3> Palm;
    std::optional<Vector3> Elbow;
    std::optional<Vector3> Left; // the other hand
    std::optional<Vector3> LeftPalm;
    std::optional<Vector3> LeftFingers;
    std::optional<Vector3> LeftElbow;
    std::optional<float> LeftHold; // of the racket, from 0 to 1
    std::optional<float> LeftHoldAt;
    std::optional<float> LeftFist;
    /// Feet in the air or on their tips: how much the keys have them instead of the steps, the balls, and turn and
    /// heel.
    std::optional<float> FreeFeet;
    std::optional<Vector3> LeftFoot;
    std::optional<Vector3> RightFoot;
    std::optional<Vector2> LeftSole;
    std::optional<Vector2> RightSole;
    std::optional<Vector3> LeftKnee; // where it points
    std::optional<Vector3> RightKnee;

    static void Describe(Fields& fields);
};

/// The body between the keys.
class PostureTrack
{
public:
    PostureTrack() = default;
    explicit PostureTrack(const std::vector<PostureKey>& keys);

    /// `stepped` has the feet where the steps put them.
    Posture At(float time, const Posture& stepped = {}) const;

private:
    Channel<Vector3> _hips, _hipsTurn, _shoulders, _gaze, _hand, _strings, _palm, _elbow;
    Channel<Vector3> _left, _leftPalm, _leftFingers, _leftElbow;
    Channel<Vector3> _leftFoot, _rightFoot, _leftKnee, _rightKnee;
    Channel<Vector2> _leftSole, _rightSole;
    Channel<float> _leftHold, _leftHoldAt, _leftFist, _freeFeet;
};

} // namespace Orvanne::Kestrune
