#include "game/match/animation/clips/DirectedMoves.h"

#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/clips/BodyPlan.h"

namespace Orvanne::Kestrune {

namespace {

using Tables = AnimationCustomTables;
using RootPlace = AnimationClip::RootPlace;

float Eased(float from, float to, float time)
{
    float t = InverseLerp(from, to, time);
    return t * t * (3.0f - 2.0f * t);
}

float Direction(float course)
{
    return course < 0.0f ? course / 360.0f + 1.0f : course / 360.0f;
}

/// Leans a body while it speeds up or brakes.
void Lean(Posture& posture, Vector3 towards, float degrees)
{
    Vector3 seen = Quaternion::AngleAxis(-posture.hipsTurn.x, Vector3::Up()) * towards;
    posture.hipsTurn += Vector3{0.0f, seen.z, seen.x} * degrees * 0.6f;
    posture.shouldersTurn += Vector3{0.0f, seen.z, seen.x} * degrees;
}

void KeepFeet(Posture& into, const Posture& posture)
{
    Posture::Foot left = into.leftFoot;
    Posture::Foot right = into.rightFoot;
    into = posture;
    into.leftFoot = left;
    into.rightFoot = right;
}

} // namespace

std::shared_ptr<AnimationClip> DirectedMoves::TurnToSprint(float course) const
{
    BodyPlan plan;
    plan.Name = "turnToSprint";
    plan.EndsRunning = true;
    // Just left of straight back the turn goes over the other shoulder.
    float direction = std::fabs(course) == 180.0f && course > 0.0f ? 0.4999f : Direction(course);
    plan.Length = Tables::GetTurnSprintBlendTreeDurationInDirectionInterpolated(direction);
    Vector3 way = Tables::GetTurnToSprintBlendTreeDistanceInDirectionInterpolated(direction);
    if (direction == 0.4999f) {
        way = {0.48f, 0.0f, -1.91f};
    }
    float length = plan.Length;
    plan.Root = [=, speed = Towards(course) * _sprint.Speed * 0.9f](float time) {
        return RootPlace{Glide({}, {}, way, speed, length, time)};
    };
    auto facing = [=](float time) { return course * Eased(0.0f, length * 0.9f, time); };
    plan.Body = [=, ready = _ready, sprint = _sprint](float time, Posture& posture) {
        float turned = facing(time);
        float running = Eased(0.15f * length, length, time);
        Posture start = Turned(ready, turned);
        Posture end = sprint.At(1.0f + (time - length) / sprint.Round, course);
        Posture body = Mix(start, end, running);
        body.hips.y = Lerp(ready.hips.y, end.hips.y, running) - 0.05f * std::sin(Pi * time / length);
        body.hipsTurn.x = turned;
        Lean(body, Towards(course), 14.0f * std::sin(Pi * Clamp01(time / length)));
        KeepFeet(posture, body);
    };
    plan.StandAtStart(0.54f);
    // The foot on the side of the course opens, the other one follows.
    float between = length < 0.5f ? length * 0.55f : length * 0.28f;
    plan.StepAlong(facing, length * 0.42f, length + between, between, course < 0.0f, 0.16f);
    return plan.Make();
}

std::shared_ptr<AnimationClip> DirectedMoves::StopFromSprint(float course) const
{
    constexpr float braking = Tables::STOP_FROM_SPRINT_ANIMATION_DURATION;
    BodyPlan plan;
    plan.Name = "stopFromSprint";
    plan.Length = 0.8f;
    Vector3 way = Tables::GetStopFromSprintRootmotionInDirection(Direction(course), PlayerCourtSides::BottomPlayer);
    plan.Root = [=, speed = Towards(course) * _sprint.Speed](float time) {
        return RootPlace{Glide({}, speed, way, {}, braking, time)};
    };
    auto facing = [=](float time) { return course * (1.0f - Eased(0.22f, 0.62f, time)); };
    plan.Body = [=, ready = _ready, sprint = _sprint](float time, Posture& posture) {
        Posture start = Turned(sprint.At(0.0f, 0.0f), facing(time));
        Posture body = Mix(start, Turned(ready, facing(time)), Eased(0.05f, 0.5f, time));
        float brake = Eased(0.0f, 0.12f, time) * (1.0f - Eased(0.3f, 0.72f, time));
        body.hips.y -= 0.15f * brake;
        Lean(body, Towards(course), -26.0f * brake);
        KeepFeet(posture, body);
    };
    // One foot braces far ahead, the other one comes up to it; from then on one of them is always on the ground.
    Quaternion hips = Quaternion::AngleAxis(course, Vector3::Up());
    auto ahead = [&](float side, float on) { return way + hips * Vector3{side, 0.0f, on}; };
    plan.LeftFoot.Add({-1.0f, 0.08f, hips * Vector3{-0.08f, 0.0f, 0.15f}, course});
    plan.LeftFoot.Add({0.24f, 0.33f, ahead(-0.22f, -0.1f), course * 0.7f - 10.0f, 0.06f, 40.0f});
    plan.LeftFoot.Add({0.5f, 100.0f, way + Vector3{-0.27f, 0.0f, 0.02f}, -14.0f, 0.05f, 15.0f});
    plan.RightFoot.Add({-1.0f, -0.14f, hips * Vector3{0.08f, 0.0f, -0.2f}, course});
    plan.RightFoot.Add({0.07f, 0.54f, ahead(0.12f, 0.26f), course + 18.0f, 0.04f, 8.0f});
    plan.RightFoot.Add({0.74f, 100.0f, way + Vector3{0.27f, 0.0f, 0.02f}, 14.0f, 0.05f, 15.0f});
    return plan.Make();
}

std::shared_ptr<AnimationClip> DirectedMoves::Stop(float course) const
{
    BodyPlan plan;
    plan.Name = "stop";
    plan.Length = 0.55f;
    Vector3 way = Towards(course) * 0.25f;
    plan.Root = [=](float time) { return RootPlace{Glide({}, way * 7.0f, way, {}, 0.35f, time)}; };
    plan.Body = [=, ready = _ready](float time, Posture& posture) {
        Posture body = ready;
        float brake = std::sin(Pi * Clamp01(time / 0.45f));
        body.hips.y -= 0.05f * brake;
        Lean(body, Towards(course), -8.0f * brake);
        KeepFeet(posture, body);
    };
    bool isLeftFirst = course < 0.0f;
    plan.StandAtStart(0.5f);
    plan.StepAlong([](float) { return 0.0f; }, 0.14f, 0.5f, 0.18f, isLeftFirst, 0.54f);
    return plan.Make();
}

std::shared_ptr<AnimationClip> DirectedMoves::TurnBack(float course, float length) const
{
    BodyPlan plan;
    plan.Name = "turnBack";
    plan.EndsRunning = true;
    plan.Length = length;
    Vector3 speed = Towards(course) * _sprint.Speed;
    Vector3 end = Towards(course) * (-0.12f * length);
    plan.Root = [=](float time) { return RootPlace{Glide({}, speed * 0.8f, end, speed * -0.85f, length, time)}; };
    // Over the shoulder that looks at the net.
    float turn = course >= 0.0f ? -180.0f : 180.0f;
    auto facing = [=](float time) { return course + turn * Eased(0.25f * length, 0.8f * length, time); };
    plan.Body = [=, ready = _ready, sprint = _sprint](float time, Posture& posture) {
        float part = time / length;
        Posture run = sprint.At(1.0f + (time - length) / sprint.Round, 0.0f);
        float braking = Eased(0.0f, 0.3f, part) * (1.0f - Eased(0.6f, 0.95f, part));
        Posture body = Turned(Mix(run, ready, braking), facing(time));
        body.hips.y -= 0.13f * braking;
        Lean(body, Towards(course), -24.0f * Eased(0.0f, 0.25f, part) * (1.0f - Eased(0.8f, 1.0f, part)));
        KeepFeet(posture, body);
    };
    Quaternion hips = Quaternion::AngleAxis(course, Vector3::Up());
    plan.LeftFoot.Add({-1.0f, 100.0f, hips * Vector3{-0.1f, 0.0f, 0.1f}, course});
    plan.RightFoot.Add({-1.0f, 100.0f, hips * Vector3{0.1f, 0.0f, -0.4f}, course});
    plan.StepAlong(facing, length * 0.22f, length * 1.2f, length * 0.24f, false, 0.26f);
    return plan.Make();
}

std::shared_ptr<AnimationClip> DirectedMoves::Disappointment(float course) const
{
    BodyPlan plan;
    plan.Name = "disappointment";
    plan.Length = 3.4f;
    constexpr float slowing = 1.1f;
    Vector3 way = Towards(course) * 1.6f;
    plan.Root = [=](float time) { return RootPlace{Glide({}, Towards(course) * 4.0f, way, {}, slowing, time)}; };
    auto facing = [=](float) { return course; };
    plan.Body = [=, relaxed = _relaxed, sprint = _sprint](float time, Posture& posture) {
        Posture run = sprint.At(time / sprint.Round * (1.0f - 0.4f * time / slowing), 0.0f);
        Posture slumped = relaxed;
        float sigh = Eased(0.9f, 1.5f, time) * (1.0f - Eased(2.5f, 3.3f, time));
        slumped.hips.y -= 0.03f * sigh;
        slumped.shouldersTurn.y += 16.0f * sigh;
        // The head hangs and shakes.
        slumped.gaze = {0.5f * sigh * std::sin((time - 1.2f) * 6.0f) * (1.0f - Eased(2.2f, 2.6f, time)), -0.8f * sigh,
                        1.0f};
        Posture body = Mix(run, slumped, Eased(0.25f, 1.0f, time));
        body.hips.y -= 0.07f * std::sin(Pi * Clamp01(time / slowing));
        body = Turned(body, course);
        Lean(body, Towards(course), -12.0f * std::sin(Pi * Clamp01(time / slowing)));
        KeepFeet(posture, body);
    };
    Quaternion hips = Quaternion::AngleAxis(course, Vector3::Up());
    plan.LeftFoot.Add({-1.0f, 100.0f, hips * Vector3{-0.08f, 0.0f, 0.25f}, course});
    plan.RightFoot.Add({-1.0f, 100.0f, hips * Vector3{0.08f, 0.0f, -0.5f}, course});
    plan.StepAlong(facing, 0.2f, 1.35f, 0.28f, false, 0.24f);
    return plan.Make();
}

std::shared_ptr<AnimationClip> DirectedMoves::TurnOnSpot(float course) const
{
    BodyPlan plan;
    plan.Name = "turnOnSpot";
    plan.Length = 0.9f;
    auto turn = [=](float time) { return course * Eased(0.05f, 0.8f, time); };
    plan.Root = [=](float time) { return RootPlace{{}, turn(time)}; };
    plan.Body = [=, relaxed = _relaxed](float time, Posture& posture) {
        Posture body = relaxed;
        body.shouldersTurn.x += course * 0.12f * std::sin(Pi * Clamp01(time / 0.8f)); // the shoulders lead
        body.gaze = Towards(Clamp(course * 0.4f, -50.0f, 50.0f) * std::sin(Pi * Clamp01(time / 0.8f)));
        KeepFeet(posture, body);
    };
    plan.StandAtStart(0.3f);
    plan.StepAlong(turn, 0.3f, 0.9f, std::fabs(course) > 100.0f ? 0.2f : 0.3f, course < 0.0f, 0.3f);
    return plan.Make();
}

std::shared_ptr<AnimationClip> DirectedMoves::TurnIntoWalk(float course) const
{
    BodyPlan plan;
    plan.Name = "turnIntoWalk";
    plan.EndsRunning = true;
    plan.Length = 1.1f;
    float length = plan.Length;
    Vector3 speed = Towards(course) * _walk.Speed;
    auto turn = [=](float time) { return course * Eased(0.0f, 0.7f, time); };
    plan.Root = [=](float time) { return RootPlace{Glide({}, {}, speed * 0.62f, speed, length, time), turn(time)}; };
    plan.Body = [=, relaxed = _relaxed, walk = _walk](float time, Posture& posture) {
        Posture body = Mix(relaxed, walk.At(1.3f + (time - length) / walk.Round, 0.0f), Eased(0.2f, 0.9f, time));
        body.shouldersTurn.x += course * 0.1f * std::sin(Pi * Clamp01(time / 0.7f));
        body.gaze = Towards(Clamp(course * 0.4f, -50.0f, 50.0f) * std::sin(Pi * Clamp01(time / 0.7f)));
        KeepFeet(posture, body);
    };
    plan.StandAtStart(0.3f);
    plan.StepAlong(turn, 0.36f, length + 0.2f, 0.4f, course < 0.0f, 0.16f);
    return plan.Make();
}

} // namespace Orvanne::Kestrune
