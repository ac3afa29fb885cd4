/*
 * Turns a plan of root, steps and body into a clip. The steps are laid down first, in the space
 * where the clip starts, and StepAlong needs Root, Length and EndsRunning set before it is called.
 * Make then samples the root path and leaves the poses to be worked out later from a copy of the
 * plan.
 */
#include "game/match/animation/clips/BodyPlan.h"

#include "game/match/animation/clips/BakedPoses.h"

namespace Orvanne::Kestrune {

// A cubic curve that meets both points and both speeds. Speeds are per second, hence the factor of
// length, and times outside the range rest at the ends.
Vector3 Glide(Vector3 from, Vector3 fromSpeed, Vector3 to, Vector3 toSpeed, float length, float time)
{
    float t = Clamp01(time / length);
    float rest = 1.0f - t;
    return from * (rest * rest * (1.0f + 2.0f * t)) + fromSpeed * (length * t * rest * rest) +
           to * (t * t * (3.0f - 2.0f * t)) - toSpeed * (length * t * t * rest);
}

AnimationClip::RootPlace BodyPlan::RootAt(float time) const
{
    if (!Root) {
        return {};
    }
    AnimationClip::RootPlace root = Root(time);
    // Steps near the end look ahead of the clip. A body that keeps running is carried on in a
    // straight line at the speed of its last hundredth of a second.
    if (EndsRunning && time > Length) {
        constexpr float step = 0.01f;
        root.position += (Root(Length).position - Root(Length - step).position) * ((time - Length) / step);
    }
    return root;
}

void BodyPlan::StandAtStart(float width, float facing)
{
    Quaternion hips = Quaternion::AngleAxis(facing, Vector3::Up());
    // Landing at -1 means that the foot already stands when the clip begins.
    LeftFoot.Add({-1.0f, 100.0f, hips * Vector3{-width * 0.5f, 0.0f, 0.02f}, facing - 13.0f});
    RightFoot.Add({-1.0f, 100.0f, hips * Vector3{width * 0.5f, 0.0f, 0.02f}, facing + 13.0f});
}

void BodyPlan::StepAlong(const std::function<float(float)>& facing, float from, float until, float between,
                         bool isLeftFirst, float width)
{
    bool isLeft = isLeftFirst;
    for (float land = from; land < until; land += between, isLeft = !isLeft) {
        Footwork& foot = isLeft ? LeftFoot : RightFoot;
        // True for the last step of each foot. With landings at 0, 0.3, 0.6 and 0.9 before an end
        // at 1, the last two are set where the body comes to rest.
        bool isLast = !EndsRunning && land + 2.0f * between >= until;
        float middle = isLast ? Length : land + between * 0.6f;
        float out = isLeft ? -1.0f : 1.0f;
        float turn = facing(middle);
        AnimationClip::RootPlace root = RootAt(middle);
        Vector3 place =
            root.position + Quaternion::AngleAxis(turn, Vector3::Up()) * Vector3{out * width * 0.5f, 0.0f, 0.02f};
        if (!foot.Plants().empty()) {
            Footwork::Plant& last = foot.Plants().back();
            float way = Distance(last.place, place);
            // The foot leaves its old place in time for the new one: a way of 1 with steps 0.3
            // apart lifts it 0.28 before landing. It never lifts before it has landed.
            last.to = std::max(last.from, land - std::min(between * 1.1f, 0.16f + 0.12f * way));
        }
        float speed = Distance(RootAt(std::max(land - 0.1f, 0.0f)).position, RootAt(land).position) / 0.1f;
        foot.Add({land, 100.0f, place, turn + out * 10.0f, 0.05f + 0.02f * speed, 20.0f + 10.0f * speed});
    }
}

std::shared_ptr<AnimationClip> BodyPlan::Make() const
{
    auto clip = std::make_shared<AnimationClip>();
    clip->name = Name;
    clip->length = Length;
    clip->isLooping = IsLooping;
    if (Root) {
        int samples = static_cast<int>(Length * 60.0f) + 1;
        for (int i = 0; i <= samples; ++i) {
            clip->rootPath.push_back(Root(Length * i / samples));
        }
    }
    // The plan is copied because the poses are made after this object may be gone.
    clip->poses = std::make_shared<BakedPoses>(Length, [plan = *this](float part) {
        float time = part * plan.Length;
        AnimationClip::RootPlace root = plan.RootAt(time);
        Quaternion back = Quaternion::AngleAxis(-root.turn, Vector3::Up());
        Posture posture;
        for (auto [foot, steps] :
             {std::pair{&posture.leftFoot, &plan.LeftFoot}, {&posture.rightFoot, &plan.RightFoot}}) {
            *foot = steps->At(time);
            // Steps are planned from the start of the clip but postures are seen from the root, so
            // its place and turn are taken out. Body runs after that and may still change the
            // feet.
            foot->ball = back * (foot->ball - root.position);
            foot->turn -= root.turn;
        }
        plan.Body(time, posture);
        return posture.Solve();
    });
    return clip;
}

} // namespace Orvanne::Kestrune
