#include "game/match/animation/clips/Posture.h"

#include "engine/animation/LimbBend.h"
#include "engine/animation/Skeleton.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float GripToStrings = 0.42f;

Quaternion FromTurns(Vector3 turns)
{
    return Quaternion::AngleAxis(turns.x, Vector3::Up()) * Quaternion::AngleAxis(turns.y, Vector3::Right()) *
           Quaternion::AngleAxis(-turns.z, Vector3::Forward());
}

Quaternion FromAxes(Vector3 y, Vector3 z)
{
    return Quaternion::LookRotation(z, y);
}

/// How far a rotation turns about an axis, in degrees.
float TwistAbout(Quaternion rotation, Vector3 axis)
{
    float along = Dot(Vector3{rotation.x, rotation.y, rotation.z}, axis);
    float twist = 2.0f * std::atan2(along, rotation.w) * RadiansToDegrees;
    return twist > 180.0f ? twist - 360.0f : twist < -180.0f ? twist + 360.0f : twist;
}

class Solver
{
public:
    explicit Solver(const Posture& posture) : _posture(posture) {}

    Pose Solve()
    {
        Trunk();
        Head();
        RacketArm();
        LeftArm();
        Leg(HumanBone::LeftUpperLeg, _posture.leftFoot, _posture.leftKnee, -1.0f);
        Leg(HumanBone::RightUpperLeg, _posture.rightFoot, _posture.rightKnee, 1.0f);
        return _pose;
    }

private:
    BonePlace& Place(HumanBone bone) { return _places[static_cast<int>(bone)]; }

    void Set(HumanBone bone, Quaternion world)
    {
        int index = static_cast<int>(bone);
        const BonePlace& parent = _places[Skeleton::Parent(index)];
        _pose.turns[index] = (parent.rotation.Inverse() * world).Normalized();
        _places[index] = {parent.Point(_skeleton.Offset(bone)), world};
    }

    void Trunk()
    {
        _pose.hips = _posture.hips;
        _places[0] = {_posture.hips, FromTurns(_posture.hipsTurn)};
        _pose.turns[0] = _places[0].rotation;
        Quaternion chest = FromTurns(_posture.shouldersTurn);
        Set(HumanBone::Spine, Slerp(_places[0].rotation, chest, 0.45f));
        Set(HumanBone::Chest, chest);
    }

    void Head()
    {
        constexpr float farthest = 80.0f;
        Quaternion chest = Place(HumanBone::Chest).rotation;
        Vector3 ahead = chest * Vector3::Forward();
        Vector3 gaze = _posture.gaze.Normalized();
        float angle = Angle(ahead, gaze);
        if (angle > farthest) {
            gaze = Slerp(ahead, gaze, farthest / angle);
        }
        Vector3 up = Lerp(Vector3::Up(), chest * Vector3::Up(), 0.35f);
        Quaternion head = Quaternion::LookRotation(gaze, up);
        Set(HumanBone::Neck, Slerp(chest, head, 0.45f));
        Set(HumanBone::Head, head);
    }

    /// The shoulder blade goes a little along with the arm. `side`: 1 for the right arm.
    Vector3 Shoulder(HumanBone shoulder, Vector3 reachedFor, float side)
    {
        constexpr float share = 0.2f;
        Quaternion chest = Place(HumanBone::Chest).rotation;
        Vector3 rest = chest * Vector3{side, 0.0f, 0.0f};
        Vector3 joint = Place(HumanBone::Chest).Point(_skeleton.Offset(shoulder));
        Quaternion along = Quaternion::FromToRotation(rest, reachedFor - joint);
        Set(shoulder, Slerp(Quaternion::Identity(), along, share) * chest);
        return Place(shoulder).Point(_skeleton.Offset(static_cast<HumanBone>(static_cast<int>(shoulder) + 1)));
    }

    /// Arms hang along x, to the side of the body, and bend forwards when the upper arm is unturned.
    void Arm(HumanBone upper, Vector3 start, Vector3 middle, Vector3 end, Vector3 elbow, Quaternion hand, float side)
    {
        HumanBone lower = static_cast<HumanBone>(static_cast<int>(upper) + 1);
        HumanBone wrist = static_cast<HumanBone>(static_cast<int>(upper) + 2);
        auto turned = [&](Vector3 along, Vector3 forward) {
            Vector3 x = along.Normalized() * side;
            Vector3 z = ProjectOnPlane(forward, x).Normalized();
            return FromAxes(Cross(z, x), z);
        };
        Vector3 inside = -ProjectOnPlane(elbow, end - start);
        Quaternion upperTurn = turned(middle - start, inside);
        Quaternion hinged = turned(end - middle, inside);
        // Forearm and wrist share the turn of the hand.
        float twist = TwistAbout(hinged.Inverse() * hand, Vector3::Right());
        Set(upper, upperTurn);
        Set(lower, hinged * Quaternion::AngleAxis(Clamp(twist * 0.6f, -95.0f, 95.0f), Vector3::Right()));
        Set(wrist, hand);
    }

    void RacketArm()
    {
        Vector3 along = (_posture.strings - _posture.hand).Normalized();
        Vector3 hold = _posture.strings - along * GripToStrings;
        Vector3 back = ProjectOnPlane(-_posture.palm, along).Normalized();
        if (back.SquaredLength() == 0.0f) {
            back = ProjectOnPlane(Vector3::Up(), along).Normalized();
        }
        Quaternion racket = FromAxes(back, along);
        _handle = {hold, racket};
        _along = along;

        Vector3 start = Shoulder(HumanBone::RightShoulder, hold, 1.0f);
        float upperLength = _skeleton.Offset(HumanBone::RightLowerArm).Length();
        float lowerLength = _skeleton.Offset(HumanBone::RightHand).Length();
        // The handle lies across the palm, more or less aslant as the forearm needs it.
        constexpr float least = 5.0f * DegreesToRadians;
        constexpr float most = 55.0f * DegreesToRadians;
        float slant = 0.4f;
        Vector3 across = Cross(back, along);
        Quaternion hand;
        Vector3 middle;
        Vector3 end;
        for (int round = 0; round < 3; ++round) {
            Vector3 z = along * std::cos(slant) - across * std::sin(slant);
            hand = FromAxes(back, z);
            end = hold - hand * _skeleton.Offset(HumanBone::RightGrip);
            middle = BendLimb(start, upperLength, lowerLength, end, _posture.elbow);
            Vector3 forearm = (end - middle).Normalized();
            slant = Clamp(std::atan2(Dot(along, forearm), Dot(across, forearm)), least, most);
        }
        Arm(HumanBone::RightUpperArm, start, middle, end, _posture.elbow, hand, 1.0f);
        Set(HumanBone::RightGrip, racket);
        Fist(HumanBone::RightFingers, _posture.rightFist, 1.0f);
    }

    void LeftArm()
    {
        float hold = _posture.leftHold;
        Vector3 reached = Lerp(_posture.leftHand, _handle.position + _along * _posture.leftHoldAt, hold);
        Vector3 start = Shoulder(HumanBone::LeftShoulder, reached, -1.0f);
        float upperLength = _skeleton.Offset(HumanBone::LeftLowerArm).Length();
        float lowerLength = _skeleton.Offset(HumanBone::LeftHand).Length();
        Vector3 middle;
        Vector3 end = reached;
        Quaternion hand;
        Vector3 fingers = (reached - start).Normalized();
        for (int round = 0; round < 3; ++round) {
            Vector3 pointed = _posture.leftFingers.SquaredLength() > 0.0f ? _posture.leftFingers : fingers;
            Vector3 x = -pointed.Normalized();
            Vector3 palm = ProjectOnPlane(_posture.leftPalm, x).Normalized();
            if (palm.SquaredLength() == 0.0f) {
                palm = ProjectOnPlane(Vector3{0.0f, -1.0f, 0.2f}, x).Normalized();
            }
            hand = FromAxes(-palm, Cross(x, -palm));
            if (hold > 0.0f) {
                // Round the handle, thumb towards the strings, on the side away from the right palm.
                Vector3 back = ProjectOnPlane(_handle.rotation * Vector3{0.0f, -1.0f, 0.0f}, _along);
                Vector3 z = _along * 0.85f - Cross(back, _along) * -0.5f;
                hand = Slerp(hand, FromAxes(back, z), hold);
            }
            end = reached - hand * _skeleton.Offset(HumanBone::LeftGrip);
            middle = BendLimb(start, upperLength, lowerLength, end, _posture.leftElbow);
            fingers = (end - middle).Normalized();
        }
        Arm(HumanBone::LeftUpperArm, start, middle, end, _posture.leftElbow, hand, -1.0f);
        Fist(HumanBone::LeftFingers, std::max(_posture.leftFist, hold), -1.0f);
    }

    void Fist(HumanBone fingers, float fist, float side)
    {
        auto bend = [&](int bone, float degrees) {
            _pose.turns[bone] = Quaternion::AngleAxis(-side * degrees * fist, Vector3::Forward());
        };
        int first = static_cast<int>(fingers);
        bend(first, 80.0f);
        bend(first + 1, 85.0f);
        _pose.turns[first + 2] = Quaternion::AngleAxis(-side * 44.0f * fist, Vector3::Forward()) *
                                 Quaternion::AngleAxis(side * 25.0f * fist, Vector3::Up());
    }

    void Leg(HumanBone upper, const Posture::Foot& foot, Vector3 knee, float side)
    {
        int first = static_cast<int>(upper);
        HumanBone ankle = static_cast<HumanBone>(first + 2);
        HumanBone toes = static_cast<HumanBone>(first + 3);
        Vector3 start = _places[0].Point(_skeleton.Offset(upper));
        float upperLength = _skeleton.Offset(static_cast<HumanBone>(first + 1)).Length();
        float lowerLength = _skeleton.Offset(ankle).Length();

        Quaternion turn = Quaternion::AngleAxis(foot.turn, Vector3::Up());
        Vector3 ball = foot.ball + Vector3{0.0f, 0.02f, 0.0f};
        float heel = foot.heel;
        Quaternion sole;
        Vector3 end;
        // A leg that is too short lifts its heel.
        for (;; heel += 3.0f) {
            sole = turn * Quaternion::AngleAxis(heel, Vector3::Right());
            end = ball - sole * _skeleton.Offset(toes);
            if (heel > 70.0f || Distance(start, end) < (upperLength + lowerLength) * 0.997f) {
                break;
            }
        }
        if (knee.SquaredLength() == 0.0f) {
            knee = turn * Vector3{0.15f * side, 0.0f, 1.0f} + _places[0].rotation * Vector3{0.1f * side, 0.0f, 0.6f};
        }
        Vector3 middle = BendLimb(start, upperLength, lowerLength, end, knee);
        auto turned = [&](Vector3 down) {
            Vector3 y = -down.Normalized();
            return FromAxes(y, ProjectOnPlane(knee, y));
        };
        Set(upper, turned(middle - start));
        Set(static_cast<HumanBone>(first + 1), turned(end - middle));
        Set(ankle, sole);
        float toesBend = foot.ball.y < 0.02f ? Clamp(heel, 0.0f, 60.0f) : 0.0f;
        _pose[toes] = Quaternion::AngleAxis(-toesBend, Vector3::Right());
    }

    const Posture& _posture;
    const Skeleton& _skeleton = Skeleton::Man();
    Pose _pose;
    std::array<BonePlace, HumanBoneCount> _places;
    BonePlace _handle;
    Vector3 _along;
};

} // namespace

/// Where the left hand is, held or free: two of these can be mixed.
static Vector3 LeftReach(const Posture& posture)
{
    Vector3 along = (posture.strings - posture.hand).Normalized();
    return Lerp(posture.leftHand, posture.hand + along * posture.leftHoldAt, posture.leftHold);
}

Posture Mix(const Posture& from, const Posture& to, float share)
{
    Posture mixed = from;
    auto mix = [&](auto Posture::*part) { mixed.*part = LerpUnclamped(from.*part, to.*part, share); };
    for (auto part : {&Posture::hips, &Posture::hipsTurn, &Posture::shouldersTurn, &Posture::gaze, &Posture::hand,
                      &Posture::strings, &Posture::palm, &Posture::elbow, &Posture::leftHand, &Posture::leftPalm,
                      &Posture::leftFingers, &Posture::leftElbow}) {
        mix(part);
    }
    for (auto part : {&Posture::leftHold, &Posture::leftHoldAt, &Posture::rightFist, &Posture::leftFist}) {
        mix(part);
    }
    mixed.leftHand = LerpUnclamped(LeftReach(from), LeftReach(to), share);
    return mixed;
}

Posture Turned(const Posture& posture, float degrees)
{
    Posture turned = posture;
    Quaternion turn = Quaternion::AngleAxis(degrees, Vector3::Up());
    for (auto part :
         {&Posture::hips, &Posture::gaze, &Posture::hand, &Posture::strings, &Posture::palm, &Posture::elbow,
          &Posture::leftHand, &Posture::leftPalm, &Posture::leftFingers, &Posture::leftElbow}) {
        turned.*part = turn * (posture.*part);
    }
    turned.hipsTurn.x += degrees;
    turned.shouldersTurn.x += degrees;
    return turned;
}

Pose Posture::Solve() const
{
    return Solver(*this).Solve();
}

} // namespace Orvanne::Kestrune
