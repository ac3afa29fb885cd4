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
    Pictured().wasPosed = false;
    if (isPosed) {
        _picture->smoother = {};
        PoseBones(0.0f);
    }
}

void Animator::SampleClips(int layer, Pose& pose) const
{
    auto mixIn = [](Pose& into, const Pose& other, float weight) {
        into.hips = LerpUnclamped(into.hips, other.hips, weight);
        for (int bone = 0; bone < HumanBoneCount; ++bone) {
            into.turns[bone] = NormalizedLerp(into.turns[bone], other.turns[bone], weight);
        }
    };
    auto sample = [&](const Playing& playing, Pose& into) {
        const AnimatorState& state = StateOf(layer, playing);
        Playing seen = playing;
        TakeParameters(state, seen, false);
        Mix mix = MixOf(state, seen);
        auto sampleOne = [&](const AnimatorMotion& motion, Pose& one) {
            if (motion.clip->poses) {
                motion.clip->poses->Sample(Mix::InRound(*motion.clip, playing.time), one);
            } else {
                one.hips = _figure->Offset(HumanBone::Hips);
            }
        };
        sampleOne(*mix.first, into);
        if (mix.weight > 0.0f) {
            Pose other;
            sampleOne(*mix.second, other);
            mixIn(into, other, mix.weight);
        }
    };
    const Layer& sampled = _layers[layer];
    sample(sampled.current, pose);
    float fade = sampled.Fade();
    if (fade > 0.0f) {
        Pose next;
        sample(sampled.next, next);
        mixIn(pose, next, fade * fade * (3.0f - 2.0f * fade));
    }
}

void Animator::SampleLayers(Pose& pose) const
{
    SampleClips(0, pose);
    for (int layer = 1; layer < LayerCount(); ++layer) {
        float weight = Clamp01(_layers[layer].weight);
        if (weight <= 0.0f) {
            continue;
        }
        Pose over;
        SampleClips(layer, over);
        for (int bone = 0; bone < HumanBoneCount; ++bone) {
            if (_controller->layers[layer].bones[bone]) {
                pose.turns[bone] = NormalizedLerp(pose.turns[bone], over.turns[bone], weight);
            }
        }
    }
}

BonePlace Animator::ClipBone(HumanBone bone) const
{
    if (_layers.empty()) {
        return Here();
    }
    Pose pose;
    SampleLayers(pose);
    BonePlace place;
    for (int at = static_cast<int>(bone); at > 0; at = Skeleton::Parent(at)) {
        place = BonePlace{_figure->Offset(static_cast<HumanBone>(at)), pose.turns[at]}.Child(place);
    }
    return Here().Child({pose.hips, pose.turns[0]}).Child(place);
}

void Animator::PoseBones(float seconds)
{
    if (_layers.empty()) {
        return;
    }
    Picture& picture = Pictured();
    BonePlace here = Here();
    Pose pose;
    SampleLayers(pose);
    pose[HumanBone::LeftEye] = pose[HumanBone::RightEye] = picture.eyes;
    constexpr float fastest = 20.0f; // degrees in one step; more is not a movement of the clips
    if (picture.wasPosed && Angle(here.rotation, picture.figure.rotation) > fastest) {
        picture.smoother.Jump();
    }
    picture.figure = here;
    picture.smoother.Apply(pose, here, seconds);
    picture.pose.Begin(*_figure, pose, here);
    IK_E.Invoke();
    picture.pose.Finish();

    if (seconds > 0.0f) {
        picture.last = picture.now;
    }
    picture.now = picture.pose.Places();
    constexpr float farthest = 1.0f; // who moved farther in one step was put there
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

void Animator::SetEyeTurn(Quaternion turn) { Pictured().eyes = turn; }
BonePlace Animator::Bone(HumanBone bone) const { return _picture->pose.Place(bone); }
Quaternion Animator::BoneLocalRotation(HumanBone bone) const { return _picture->pose.Turn(bone); }
void Animator::SetBoneLocalRotation(HumanBone bone, Quaternion rotation) { _picture->pose.SetTurn(bone, rotation); }
Vector3 Animator::BodyPosition() const { return _picture->pose.Hips(); }
void Animator::SetBodyPosition(Vector3 position) { _picture->pose.SetHips(position); }
void Animator::SetLookAt(Vector3 position, float weight) { _picture->pose.SetLookAt(position, weight); }
void Animator::SetIKPosition(IKGoal goal, Vector3 position, float weight) { _picture->pose.SetGoalPosition(goal, position, weight); }
void Animator::SetIKRotation(IKGoal goal, Quaternion rotation, float weight) { _picture->pose.SetGoalRotation(goal, rotation, weight); }

} // namespace Orvanne
