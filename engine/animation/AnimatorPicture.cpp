/*
 * Turns the states that the layers play into bones to be seen. PoseBones samples the layers into
 * one pose, lays the upper body of a state just left over it, smooths it, plants the feet and lets
 * the listeners of IK_E correct it. The result is kept beside that of the step before, and
 * PlaceDrawnBones blends the two for the frame. ClipBone uses the sampling alone, so nothing done
 * for the picture changes its answer. Pictured makes the shared Picture when it is first needed;
 * many of the small accessors at the end need it to be there already.
 */
#include "engine/animation/AnimatorPicture.h"

#include "engine/animation/AnimatorMix.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"

namespace Orvanne {

Animator::Picture& Animator::Pictured()
{
    if (!_picture) {
        _picture = std::make_unique<Picture>();
    }
    return *_picture;
}

void Animator::SetPosed(bool isPosed)
{
    _isPosed = isPosed;
    // What was posed before is too old to go on from: the next PoseBones takes the way as zero and
    // starts with last equal to now.
    Pictured().wasPosed = false;
    if (isPosed) {
        _picture->smoother = {};
        // No time passes here, but the bones have their places at once and need not wait for the
        // next step.
        PoseBones(0.0f);
    }
}

namespace {

void MixIn(Pose& into, const Pose& other, float weight, HumanBones bones)
{
    ForEachBone(bones,
                [&](int bone) { into.turns[bone] = NormalizedLerp(into.turns[bone], other.turns[bone], weight); });
    // Bit 0 stands for the hips, the one bone whose position is mixed; the others only turn.
    if (bones & 1) {
        into.hips = LerpUnclamped(into.hips, other.hips, weight);
    }
}

} // namespace

// The playing comes by value, so what changes in it here doesn't reach the layer or the followed
// state.
void Animator::SampleState(const AnimatorState& state, Playing playing, Pose& pose, HumanBones bones) const
{
    TakeParameters(state, playing, false);
    Mix mix = MixOf(state, playing);
    auto sample = [&](const AnimatorMotion& motion, Pose& into) {
        if (motion.clip->poses) {
            motion.clip->poses->Sample(Mix::InRound(*motion.clip, playing.time), into, bones);
        } else {
            // A clip without poses leaves the turns as a fresh Pose has them, and the hips at the
            // figure's own height.
            into.hips = _figure->Offset(HumanBone::Hips);
        }
    };
    sample(*mix.first, pose);
    if (mix.weight > 0.0f) {
        Pose other;
        sample(*mix.second, other);
        MixIn(pose, other, mix.weight, bones);
    }
}

void Animator::SampleClips(int layer, Pose& pose, HumanBones bones, bool isSeen) const
{
    const Layer& sampled = _layers[layer];
    // A fade that counts as a jump is not blended in the picture: it shows the next state from the
    // start. ClipBone passes false for isSeen and gets the blend all the same.
    if (isSeen && layer == 0 && sampled.isFading && Layer::IsJump(sampled.fadeLength)) {
        SampleState(StateOf(layer, sampled.next), sampled.next, pose, bones);
        return;
    }
    SampleState(StateOf(layer, sampled.current), sampled.current, pose, bones);
    float fade = sampled.Fade();
    if (fade > 0.0f) {
        Pose next;
        SampleState(StateOf(layer, sampled.next), sampled.next, next, bones);
        // Eases in and out: a fade of 0.25 weighs 0.156, one of 0.5 stays 0.5.
        MixIn(pose, next, fade * fade * (3.0f - 2.0f * fade), bones);
    }
}

void Animator::AdvanceFollowThrough(float seconds)
{
    if (!_picture || !_picture->followed) {
        return;
    }
    Picture& picture = *_picture;
    const AnimatorState& state = *picture.followed;
    picture.following += seconds;
    // The time counts rounds, so seconds are divided by the length: 0.02 s of a clip of 0.5 s are
    // 0.04 rounds at speed 1.
    picture.followedAt.time += seconds * SpeedOf(state) / MixOf(state, picture.followedAt).Length();
    if (picture.following >= state.followThrough) {
        picture.followed = nullptr;
    }
}

/// The legs may run on while the arms finish their swing.
void Animator::FollowThrough(Pose& pose) const
{
    const Picture& picture = *_picture;
    if (!picture.followed) {
        return;
    }
    const AnimatorState& state = *picture.followed;
    constexpr HumanBones trunkAndArms = HumanBonesFrom(HumanBone::Spine, HumanBone::RightGrip);
    Pose followed;
    SampleState(state, picture.followedAt, followed, trunkAndArms);
    // Shows in full until the factor of 1.8 no longer reaches 1, then eases out. With a
    // followThrough of 0.4 s that is after 0.18 s; at 0.3 s left is 0.45 and the weight 0.425.
    // Division by zero can't happen, as Follow only takes states whose followThrough is above 0.
    float left = std::fmin(1.0f, (1.0f - picture.following / state.followThrough) * 1.8f);
    MixIn(pose, followed, left * left * (3.0f - 2.0f * left), trunkAndArms);
}

void Animator::SampleLayers(Pose& pose, HumanBones bones, bool isSeen) const
{
    SampleClips(0, pose, bones, isSeen);
    for (int layer = 1; layer < LayerCount(); ++layer) {
        float weight = Clamp01(_layers[layer].weight);
        HumanBones layerBones = bones & _controller->layers[layer].bones;
        if (weight <= 0.0f || layerBones == 0) {
            continue;
        }
        Pose over;
        SampleClips(layer, over, layerBones, isSeen);
        // Only turns are taken from the upper layers; the position of the hips stays that of the
        // first.
        ForEachBone(layerBones,
                    [&](int bone) { pose.turns[bone] = NormalizedLerp(pose.turns[bone], over.turns[bone], weight); });
    }
}

BonePlace Animator::ClipBone(HumanBone bone) const
{
    if (_layers.empty()) {
        return Here();
    }
    // The hips are always needed, and beyond them just the bones on the way up from the one asked
    // for; the rest is not sampled.
    HumanBones bones = 1;
    for (int at = static_cast<int>(bone); at > 0; at = Skeleton::Parent(at)) {
        bones |= 1u << at;
    }
    Pose pose;
    SampleLayers(pose, bones, false);
    BonePlace place;
    // Climbs from the bone towards the hips and sets what it has so far into the next parent. For
    // the hips themselves the loop doesn't run, and place stays as it was made.
    for (int at = static_cast<int>(bone); at > 0; at = Skeleton::Parent(at)) {
        place = BonePlace{_figure->Offset(static_cast<HumanBone>(at)), pose.turns[at]}.Child(place);
    }
    return Here().Child({pose.hips, pose.turns[0]}).Child(place);
}

void Animator::PlantFeet(float seconds, Vector3 way)
{
    Picture& picture = *_picture;
    constexpr float slow = 0.01f; // metres in a step: who walks or runs puts his feet right by himself
    bool isStanding = way.SquaredLength() < slow * slow;
    // A figure that gets on faster than its clips carry it makes longer steps.
    float speed = _velocity.Length();
    // Compares the way made with the way the velocity accounts for: at 4 m/s a step of 0.02 s
    // should bring 0.08 m, so 0.1 m make the steps 1.25 times as long. Below 0.5 m/s the quotient
    // would mean little, and with no time it would divide by zero.
    float wanted =
        speed > 0.5f && seconds > 0.0f ? Clamp(Dot(way, _velocity) / (speed * speed * seconds), 0.6f, 1.6f) : 1.0f;
    // Changes by at most 0.1 in a step of 0.02 s, so that the feet don't leap when the speed does.
    picture.stride = MoveTowards(picture.stride, wanted, 5.0f * seconds);
    Vector3 course = _velocity.Normalized();
    for (bool isLeft : {true, false}) {
        FootPlanter& foot = isLeft ? picture.leftFoot : picture.rightFoot;
        const FootPlanter& other = isLeft ? picture.rightFoot : picture.leftFoot;
        HumanBone ankle = isLeft ? HumanBone::LeftFoot : HumanBone::RightFoot;
        HumanBone toes = isLeft ? HumanBone::LeftToes : HumanBone::RightToes;
        float height = Here().position.y + Skeleton::SoleToAnkle + _figure->Offset(toes).y;
        Vector3 ball = picture.pose.Place(toes).position;
        // Stretches the foot's distance from the body along the course: 0.3 m ahead at a stride of
        // 1.2 become 0.36 m, and a foot behind goes farther back. The smoother's drift is taken
        // out first, or it would be stretched too.
        Vector3 longer =
            course * (Dot(ball - Here().position - picture.smoother.Drift(), course) * (picture.stride - 1.0f));
        // A foot learns here whether the other one is stepping, so that they take turns. The left
        // one goes first, and the right one sees what it has just begun.
        Vector3 offset = longer + foot.Hold(ball + longer, height, seconds, isStanding && !other.IsStepping());
        if (offset.SquaredLength() > 1e-8f) {
            picture.pose.SetGoalPosition(isLeft ? IKGoal::LeftFoot : IKGoal::RightFoot,
                                         picture.pose.Place(ankle).position + offset, 1.0f);
        }
    }
    picture.pose.Settle();
}

void Animator::PoseBones(float seconds)
{
    if (_layers.empty()) {
        return;
    }
    Picture& picture = Pictured();
    BonePlace here = Here();
    Pose pose;
    SampleLayers(pose, AllHumanBones, true);
    FollowThrough(pose);
    // Set after all layers and the follow-through, so no clip has a say in where the eyes look.
    pose[HumanBone::LeftEye] = pose[HumanBone::RightEye] = picture.eyes;
    constexpr float fastest = 20.0f; // degrees in one step; more is not a movement of the clips
    if (picture.wasPosed && Angle(here.rotation, picture.figure.rotation) > fastest) {
        picture.smoother.Jump();
    }
    Vector3 way = picture.wasPosed ? here.position - picture.figure.position : Vector3::Zero();
    picture.figure = here;
    picture.smoother.Apply(pose, here, seconds);
    picture.pose.Begin(*_figure, pose, here);
    PlantFeet(seconds, way);
    IK_E.Invoke();
    picture.pose.Finish();

    // Posing again without time replaces only now; last must stay the step before, or the frame
    // would have nothing to blend from.
    if (seconds > 0.0f) {
        picture.last = picture.now;
    }
    picture.now = picture.pose.Places();
    constexpr float farthest = 1.0f; // who moved farther in one step was put there
    // Without this a figure put elsewhere would be drawn gliding there through the frames of one
    // step.
    if (!picture.wasPosed || Distance(picture.last[0].position, picture.now[0].position) > farthest) {
        picture.last = picture.now;
        picture.wasPosed = true;
    }
    // Code that looks at the objects before the frame is drawn sees them as the step left them.
    for (int bone = 0; bone < HumanBoneCount; ++bone) {
        if (SceneObject* object = picture.objects[bone].Get()) {
            object->Transform().SetPosition(picture.now[bone].position);
            object->Transform().SetRotation(picture.now[bone].rotation);
        }
    }
}

void Animator::PlaceDrawnBones()
{
    if (!_isPosed || !_picture) {
        return;
    }
    Picture& picture = *_picture;
    // Between fixed steps the frame lies part of the way from last to now; in other modes part is
    // 1 and now is drawn as it is.
    float part = _mode == UpdateMode::FixedStep ? Time::StepFraction() : 1.0f;
    for (int bone = 0; bone < HumanBoneCount; ++bone) {
        picture.drawn[bone] = {LerpUnclamped(picture.last[bone].position, picture.now[bone].position, part),
                               NormalizedLerp(picture.last[bone].rotation, picture.now[bone].rotation, part)};
        if (SceneObject* object = picture.objects[bone].Get()) {
            object->Transform().SetPosition(picture.drawn[bone].position);
            object->Transform().SetRotation(picture.drawn[bone].rotation);
        }
    }
}

const std::array<BonePlace, HumanBoneCount>& Animator::DrawnBones() const
{
    return _picture->drawn;
}

SceneObject& Animator::BoneObject(HumanBone bone)
{
    Picture& picture = Pictured();
    int index = static_cast<int>(bone);
    // Made when first asked for, as a child of the figure's object. Before anything is posed it
    // gets its place from the bind pose; from then on PoseBones and PlaceDrawnBones move it.
    if (!picture.objects[index]) {
        SceneObject& object = SceneObject::Create(std::string(Skeleton::Name(bone)), &Object());
        BonePlace place = Here().Child(_figure->BindPose()[index]);
        if (picture.wasPosed) {
            place = picture.now[index];
        }
        object.Transform().SetPosition(place.position);
        object.Transform().SetRotation(place.rotation);
        picture.objects[index] = object;
    }
    return *picture.objects[index];
}

void Animator::SetEyeTurn(Quaternion turn)
{
    Pictured().eyes = turn;
}
// Needs a picture, like the accessors below except BodyDrift. The setters are meant for listeners
// of IK_E, which PoseBones raises between Begin and Finish, so that what they set still gets into
// the places it stores.
BonePlace Animator::Bone(HumanBone bone) const
{
    return _picture->pose.Place(bone);
}
Quaternion Animator::BoneLocalRotation(HumanBone bone) const
{
    return _picture->pose.Turn(bone);
}
void Animator::SetBoneLocalRotation(HumanBone bone, Quaternion rotation)
{
    _picture->pose.SetTurn(bone, rotation);
}
Vector3 Animator::BodyDrift() const
{
    return _picture ? _picture->smoother.Drift() : Vector3::Zero();
}
Vector3 Animator::BodyPosition() const
{
    return _picture->pose.Hips();
}
void Animator::SetBodyPosition(Vector3 position)
{
    _picture->pose.SetHips(position);
}
void Animator::SetLookAt(Vector3 position, float weight)
{
    _picture->pose.SetLookAt(position, weight);
}
void Animator::SetIKPosition(IKGoal goal, Vector3 position, float weight)
{
    _picture->pose.SetGoalPosition(goal, position, weight);
}
void Animator::SetIKRotation(IKGoal goal, Quaternion rotation, float weight)
{
    _picture->pose.SetGoalRotation(goal, rotation, weight);
}
void Animator::SettlePose()
{
    _picture->pose.Settle();
}

} // namespace Orvanne
