#include "game/match/animation/clips/MoveSketch.h"

namespace Orvanne::Kestrune {

void MoveSketch::WayPoint::Describe(Fields& fields)
{
    fields("t", &WayPoint::Time).Within(-30, 30);
    fields("at", &WayPoint::At);
    fields("turn", &WayPoint::Turn);
}

void MoveSketch::Event::Describe(Fields& fields)
{
    fields("t", &Event::Time).Within(-30, 30);
    fields("name", &Event::Name);
}

void MoveSketch::Stand::Describe(Fields& fields)
{
    fields("at", &Stand::At);
    fields("turn", &Stand::Turn);
}

void MoveSketch::Describe(Fields& fields)
{
    fields("length", &MoveSketch::Length).Within(0.01, 60);
    fields("loops", &MoveSketch::IsLooping);
    fields("keys", &MoveSketch::Keys);
    fields("steps", &MoveSketch::Steps);
    fields("way", &MoveSketch::Way);
    fields("events", &MoveSketch::Events);
    fields("left", &MoveSketch::Left);
    fields("right", &MoveSketch::Right);
}

std::shared_ptr<AnimationClip> MoveSketch::Make(const std::string& name) const
{
    BodyPlan plan;
    plan.Name = name;
    plan.Length = Length;
    plan.IsLooping = IsLooping;
    if (!Way.empty()) {
        Channel<Vector3> place;
        Channel<float> turn;
        for (const WayPoint& point : Way) {
            place.Add(point.Time, {point.At.x, 0.0f, point.At.y});
            turn.Add(point.Time, point.Turn);
        }
        plan.Root = [place, turn](float time) { return AnimationClip::RootPlace{place.At(time), turn.At(time)}; };
    }
    plan.Body = [track = PostureTrack(Keys)](float time, Posture& posture) { posture = track.At(time, posture); };
    auto stand = [](Footwork& foot, const Stand& start) {
        foot.Add({-1.0f, 1000.0f, {start.At.x, 0.0f, start.At.y}, start.Turn});
    };
    stand(plan.LeftFoot, Left);
    stand(plan.RightFoot, Right);
    for (const StepPattern::Step& step : Steps) {
        Footwork& foot = step.IsLeft ? plan.LeftFoot : plan.RightFoot;
        foot.Plants().back().to = step.Lift;
        foot.Add({step.Land, 1000.0f, {step.At.x, 0.0f, step.At.y}, step.Turn, step.Height});
    }
    std::shared_ptr<AnimationClip> clip = plan.Make();
    for (const Event& event : Events) {
        clip->events.push_back({event.Time / Length, event.Name});
    }
    return clip;
}

} // namespace Orvanne::Kestrune
