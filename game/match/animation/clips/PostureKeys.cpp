#include "game/match/animation/clips/PostureKeys.h"

#include "engine/animation/Skeleton.h"

namespace Orvanne::Kestrune {

void PostureKey::Describe(Fields& fields)
{
    fields("t", &PostureKey::Time).Within(-30, 30);
    fields("hips", &PostureKey::Hips);
    fields("hipsTurn", &PostureKey::HipsTurn);
    fields("shoulders", &PostureKey::Shoulders);
    fields("gaze", &PostureKey::Gaze);
    fields("hand", &PostureKey::Hand);
    fields("strings", &PostureKey::Strings);
    fields("palm", &PostureKey::Palm);
    fields("elbow", &PostureKey::Elbow);
    fields("left", &PostureKey::Left);
    fields("leftPalm", &PostureKey::LeftPalm);
    fields("leftFingers", &PostureKey::LeftFingers);
    fields("leftElbow", &PostureKey::LeftElbow);
    fields("leftHold", &PostureKey::LeftHold);
    fields("leftHoldAt", &PostureKey::LeftHoldAt);
    fields("leftFist", &PostureKey::LeftFist);
    fields("freeFeet", &PostureKey::FreeFeet);
    fields("leftFoot", &PostureKey::LeftFoot);
    fields("rightFoot", &PostureKey::RightFoot);
    fields("leftSole", &PostureKey::LeftSole);
    fields("rightSole", &PostureKey::RightSole);
    fields("leftKnee", &PostureKey::LeftKnee);
    fields("rightKnee", &PostureKey::RightKnee);
}

PostureTrack::PostureTrack(const std::vector<PostureKey>& keys)
{
    for (const PostureKey& key : keys) {
        auto take = [&](auto& channel, const auto& value) {
            if (value) {
                channel.Add(key.Time, *value);
            }
        };
        take(_hips, key.Hips);
        take(_hipsTurn, key.HipsTurn);
        take(_shoulders, key.Shoulders);
        take(_gaze, key.Gaze);
        take(_hand, key.Hand);
        take(_strings, key.Strings);
        take(_palm, key.Palm);
        take(_elbow, key.Elbow);
        take(_left, key.Left);
        take(_leftPalm, key.LeftPalm);
        take(_leftFingers, key.LeftFingers);
        take(_leftElbow, key.LeftElbow);
        take(_leftHold, key.LeftHold);
        take(_leftHoldAt, key.LeftHoldAt);
        take(_leftFist, key.LeftFist);
        take(_freeFeet, key.FreeFeet);
        take(_leftFoot, key.LeftFoot);
        take(_rightFoot, key.RightFoot);
        take(_leftSole, key.LeftSole);
        take(_rightSole, key.RightSole);
        take(_leftKnee, key.LeftKnee);
        take(_rightKnee, key.RightKnee);
    }
}

Posture PostureTrack::At(float time, const Posture& stepped) const
{
    Posture posture = stepped;
    auto take = [time](const auto& channel, auto& value) {
        if (!channel.IsEmpty()) {
            value = channel.At(time);
        }
    };
    posture.gaze = Vector3::Forward();
    posture.elbow = {0.6f, -0.8f, -0.3f};
    posture.leftElbow = {-0.6f, -0.8f, -0.3f};
    take(_hips, posture.hips);
    posture.hips += Skeleton::Man().Offset(HumanBone::Hips);
    take(_hipsTurn, posture.hipsTurn);
    take(_shoulders, posture.shouldersTurn);
    take(_gaze, posture.gaze);
    take(_hand, posture.hand);
    take(_strings, posture.strings);
    take(_palm, posture.palm);
    take(_elbow, posture.elbow);
    take(_left, posture.leftHand);
    take(_leftPalm, posture.leftPalm);
    take(_leftFingers, posture.leftFingers);
    take(_leftElbow, posture.leftElbow);
    take(_leftHold, posture.leftHold);
    take(_leftHoldAt, posture.leftHoldAt);
    take(_leftFist, posture.leftFist);
    posture.leftHold = Clamp01(posture.leftHold);
    take(_leftKnee, posture.leftKnee);
    take(_rightKnee, posture.rightKnee);
    if (float free = _freeFeet.IsEmpty() ? 0.0f : Clamp01(_freeFeet.At(time)); free > 0.0f) {
        auto release = [&](Posture::Foot& foot, const Channel<Vector3>& ball, const Channel<Vector2>& sole) {
            foot.ball = Lerp(foot.ball, ball.At(time), free);
            foot.turn = Lerp(foot.turn, sole.At(time).x, free);
            foot.heel = Lerp(foot.heel, sole.At(time).y, free);
        };
        release(posture.leftFoot, _leftFoot, _leftSole);
        release(posture.rightFoot, _rightFoot, _rightSole);
    }
    return posture;
}

} // namespace Orvanne::Kestrune
