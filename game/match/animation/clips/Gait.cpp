#include "game/match/animation/clips/Gait.h"

#include "game/match/animation/clips/BakedPoses.h"
#include "game/match/animation/clips/Footwork.h"

namespace Orvanne::Kestrune {

Vector3 Towards(float course)
{
    return Quaternion::AngleAxis(course, Vector3::Up()) * Vector3::Forward();
}

void Gait::Describe(Fields& fields)
{
    fields("name", &Gait::Name);
    fields("speed", &Gait::Speed).Within(0, 20);
    fields("round", &Gait::Round).Within(0.1, 10);
    fields("leftLifts", &Gait::LeftLifts);
    fields("onGround", &Gait::OnGround);
    fields("width", &Gait::Width);
    fields("facing", &Gait::Facing);
    fields("facingBack", &Gait::FacingBack);
    fields("crouch", &Gait::Crouch);
    fields("lean", &Gait::Lean);
    fields("bounce", &Gait::Bounce);
    fields("sway", &Gait::Sway);
    fields("stepHeight", &Gait::StepHeight);
    fields("heelKick", &Gait::HeelKick);
    fields("hands", &Gait::Hands);
}

std::shared_ptr<AnimationClip> Gait::Make(float course) const
{
    auto clip = std::make_shared<AnimationClip>();
    clip->name = Name;
    clip->length = Round;
    clip->isLooping = true;
    clip->rootPath = {{}, {Towards(course) * (Speed * Round)}};
    clip->poses = std::make_shared<BakedPoses>(
        Round, [gait = *this, course](float part) { return gait.At(part, course).Solve(); });
    return clip;
}

Posture Gait::At(float part, float course) const
{
    float side = course > 180.0f ? course - 360.0f : course;
    float back = InverseLerp(90.0f, 180.0f, std::fabs(side));
    float facing = side * Lerp(Facing, FacingBack, back);
    Quaternion hips = Quaternion::AngleAxis(facing, Vector3::Up());
    Vector3 velocity = Towards(course) * Speed;

    // Each foot stands where the body passes it in the middle of its stand, one round after the other.
    auto stepped = [&](bool isLeft) {
        Footwork feet;
        float lands = LeftLifts + (isLeft ? 0.0f : 0.5f) + 1.0f - OnGround;
        float out = isLeft ? -1.0f : 1.0f;
        for (int round = -3; round <= 2; ++round) {
            float from = (lands + round) * Round;
            float to = from + OnGround * Round;
            Vector3 place = velocity * ((from + to) * 0.5f) + hips * Vector3{out * Width * 0.5f, 0.0f, 0.03f};
            feet.Add({from, to, place, facing + out * 10.0f, StepHeight, HeelKick});
        }
        Posture::Foot foot = feet.At(part * Round);
        foot.ball -= velocity * (part * Round);
        return foot;
    };

    Posture posture;
    posture.leftFoot = stepped(true);
    posture.rightFoot = stepped(false);

    // The body is lowest in the middle of each stand, and leans over the standing foot.
    float left = (part - LeftLifts + 0.5f * OnGround) * 2.0f * Pi; // 0 in the middle of the left foot's stand
    float wave = std::cos(left);
    float swing = std::sin(left); // 1 when the right foot is farthest ahead
    posture.hips = {0.0f, 1.0f - Crouch - Bounce * std::cos(left * 2.0f), 0.0f};
    posture.hips += hips * Vector3{-Sway * wave, 0.0f, 0.0f};
    Vector3 lean = Towards(course - facing) * Lean; // seen from the hips
    bool isFacingCourse = Facing > 0.8f;
    posture.hipsTurn = {facing - swing * (isFacingCourse ? 7.0f : 3.0f), lean.z * 0.6f + 4.0f,
                        lean.x * 0.4f + Sway * wave * 90.0f};
    float shoulders = facing * (isFacingCourse ? 0.85f : 0.55f);
    posture.shouldersTurn = {shoulders + swing * (isFacingCourse ? 9.0f : 2.0f), lean.z + 8.0f,
                             lean.x * 0.5f - Sway * wave * 40.0f};

    float gaze = Clamp(-shoulders, -75.0f, 75.0f);
    posture.gaze = Towards(shoulders + gaze);
    Quaternion chest = Quaternion::AngleAxis(shoulders, Vector3::Up());
    float low = Crouch * 0.9f;
    auto place = [&](Vector3 standing) { return chest * Vector3{standing.x, standing.y - low, standing.z}; };
    float bob = Bounce * 0.6f * std::cos(left * 2.0f + 0.8f);
    posture.elbow = chest * Vector3{0.6f, -0.8f, -0.4f};
    posture.leftElbow = chest * Vector3{-0.6f, -0.8f, -0.4f};
    switch (Hands) {
    case Arms::Ready:
        posture.hand = place({0.10f, 1.06f + bob, 0.36f});
        posture.strings = place({-0.04f, 1.35f + bob * 1.5f, 0.62f});
        posture.palm = chest * Vector3{-1.0f, 0.2f, 0.2f};
        posture.leftHold = 1.0f;
        posture.leftHoldAt = 0.22f;
        break;
    case Arms::Running: {
        float pump = -swing; // the arm goes with the other leg
        posture.hand = place({0.24f - 0.06f * pump, 1.16f + 0.08f * pump, 0.16f + 0.24f * pump});
        posture.strings = posture.hand + chest * Vector3{-0.08f, 0.26f + 0.08f * pump, 0.32f};
        posture.palm = chest * Vector3{-1.0f, 0.0f, 0.0f};
        posture.elbow = chest * Vector3{0.4f, -0.5f, -1.0f};
        posture.leftHand = place({-0.22f - 0.08f * pump, 1.18f - 0.10f * pump, 0.14f - 0.26f * pump});
        posture.leftPalm = chest * Vector3{1.0f, 0.0f, 0.0f};
        posture.leftElbow = chest * Vector3{-0.4f, -0.5f, -1.0f};
        posture.leftFist = 0.6f;
        break;
    }
    case Arms::Hanging: {
        float pump = -swing;
        posture.hand = place({0.29f, 0.86f + 0.02f * pump * pump, 0.08f + 0.12f * pump});
        posture.strings = posture.hand + chest * Vector3{-0.04f, -0.20f + 0.06f * pump, 0.36f};
        posture.palm = chest * Vector3{-1.0f, 0.0f, 0.1f};
        posture.elbow = chest * Vector3{0.3f, -0.2f, -1.0f};
        posture.leftHand = place({-0.28f, 0.84f + 0.03f * pump * pump, 0.03f - 0.17f * pump});
        posture.leftPalm = chest * Vector3{1.0f, 0.0f, -0.2f};
        posture.leftElbow = chest * Vector3{-0.3f, -0.2f, -1.0f};
        posture.leftFist = 0.35f;
        break;
    }
    case Arms::Raised:
        posture.hand = place({0.38f, 1.50f + bob, 0.0f});
        posture.strings = place({0.30f, 1.90f + bob, -0.08f});
        posture.palm = chest * Vector3{-0.8f, 0.0f, 0.6f};
        posture.elbow = chest * Vector3{1.0f, -0.2f, -0.4f};
        posture.leftHand = place({-0.12f, 1.78f + bob, 0.42f});
        posture.leftPalm = chest * Vector3{0.0f, -0.2f, 1.0f};
        posture.gaze = Towards(shoulders + gaze) + Vector3{0.0f, 0.9f, 0.0f};
        break;
    }
    return posture;
}

} // namespace Orvanne::Kestrune
