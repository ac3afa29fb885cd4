#pragma once

#include "engine/animation/AnimatorController.h"
#include "engine/animation/AnimatorStateInfo.h"
#include "engine/animation/FigurePose.h"
#include "engine/animation/NameHash.h"
#include "engine/runtime/Component.h"

#include <array>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

namespace Orvanne {

class AnimatorBehaviour;

/// Plays a controller's states on a figure.
///
/// An update advances all layers, raises clip events, calls the states' behaviours, offers the new place of the root
/// and, where there is a picture, poses the bones. Without a picture it computes only what a game reads: states, times,
/// events, root motion and parameter curves.
class Animator final : public Component
{
public:
    enum class UpdateMode
    {
        FixedStep, // at the end of every fixed step
        Frame,     // after the frame's routines
    };

    Animator();
    ~Animator() override;

    const std::shared_ptr<const AnimatorController>& Controller() const { return _controller; }
    /// Starts anew: first states, parameters and layer weights as the controller has them.
    void SetController(std::shared_ptr<const AnimatorController> controller);
    UpdateMode Mode() const { return _mode; }
    void SetMode(UpdateMode mode) { _mode = mode; }
    /// How fast everything plays, cross-fades included.
    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }

    /// Moves on by hand. 0 seconds takes in new parameters and poses the figure, but moves nothing.
    void Update(float seconds);

    // Parameters, by name or by `NameHash`. One that the controller doesn't have reads 0 and is not written.

    float Float(int hash) const;
    /// By `AnimatorController::ParameterIndex`, for who reads many at each step.
    float FloatAt(int parameterIndex) const { return _parameters[parameterIndex]; }
    int Int(int hash) const { return static_cast<int>(Float(hash)); }
    bool Bool(int hash) const { return Float(hash) != 0.0f; }
    void SetFloat(int hash, float value);
    void SetInt(int hash, int value) { SetFloat(hash, static_cast<float>(value)); }
    void SetBool(int hash, bool value) { SetFloat(hash, value ? 1.0f : 0.0f); }
    void SetTrigger(int hash) { SetBool(hash, true); }
    void ResetTrigger(int hash) { SetBool(hash, false); }
    float Float(std::string_view name) const { return Float(NameHash(name)); }
    int Int(std::string_view name) const { return Int(NameHash(name)); }
    bool Bool(std::string_view name) const { return Bool(NameHash(name)); }
    void SetFloat(std::string_view name, float value) { SetFloat(NameHash(name), value); }
    void SetInt(std::string_view name, int value) { SetInt(NameHash(name), value); }
    void SetBool(std::string_view name, bool value) { SetBool(NameHash(name), value); }
    void SetTrigger(std::string_view name) { SetTrigger(NameHash(name)); }
    void ResetTrigger(std::string_view name) { ResetTrigger(NameHash(name)); }

    // States.

    /// Blends over to a state within `seconds`; 0 is at once. `startTime` is a fraction of the state's round, whatever
    /// its length. While a cross-fade runs, a new one starts from the state that was being blended to.
    void CrossFade(int stateHash, float seconds, int layer = 0, float startTime = 0.0f);
    void Play(int stateHash, int layer = 0, float startTime = 0.0f) { CrossFade(stateHash, 0.0f, layer, startTime); }
    bool HasState(int stateHash, int layer = 0) const;

    int LayerCount() const { return static_cast<int>(_layers.size()); }
    bool IsInTransition(int layer = 0) const { return _layers[layer].isFading; }
    AnimatorStateInfo CurrentState(int layer = 0) const;
    /// The state being blended to; the current one when there is no cross-fade.
    AnimatorStateInfo NextState(int layer = 0) const;
    /// Its time alone, which costs nothing.
    float NextStateTime(int layer = 0) const { return _layers[layer].Latest().time; }
    AnimatorTransitionInfo Transition(int layer = 0) const;
    /// How far the next state's clips have carried the root since it began, seen from there.
    Vector3 NextStateRootMotion() const;
    float LayerWeight(int layer) const { return _layers[layer].weight; }
    void SetLayerWeight(int layer, float weight) { _layers[layer].weight = weight; }

    /// By its name: "OnHitEnd". Only the state that was entered last raises them.
    Event<std::string_view> ClipEvent_E;

    // Root motion.

    /// Off: the clips don't move the figure.
    bool DoesApplyRootMotion() const { return _doesApplyRootMotion; }
    void SetApplyRootMotion(bool doesApply) { _doesApplyRootMotion = doesApply; }
    /// Where the clips would put the object now. Who listens puts it there, or elsewhere; without a listener the
    /// animator does it. Raised by every update, also by one of 0 seconds.
    Event<> Move_E;
    Vector3 RootPosition() const { return _root.position; }
    Quaternion RootRotation() const { return _root.rotation; }
    /// Metres a second, in the world, over the last update that took time.
    Vector3 Velocity() const { return _velocity; }

    /// Where a bone stands in the world by the clips alone: without corrections of the pose, so the same with and
    /// without a picture. This is what a game may decide by; a racket's strings are at `ClipPoint(HumanBone::RightGrip,
    /// {0, 0, 0.42f})`.
    BonePlace ClipBone(HumanBone bone) const;
    Vector3 ClipPoint(HumanBone bone, Vector3 local) const { return ClipBone(bone).Point(local); }

    // The picture.

    /// On: every update poses the bones, and between fixed steps they are drawn on their way.
    bool IsPosed() const { return _isPosed; }
    void SetPosed(bool isPosed);
    const Skeleton& Figure() const { return *_figure; }
    void SetFigure(const Skeleton& figure) { _figure = &figure; }

    /// An object that goes with the bone, made as a child of this one when it is first asked for.
    SceneObject& BoneObject(HumanBone bone);
    /// In the world, as they are to be drawn in this frame: what a skinned mesh follows. Only while posed; up to date
    /// when drawing begins.
    const std::array<BonePlace, HumanBoneCount>& DrawnBones() const;
    /// Clips leave the eyes alone.
    void SetEyeTurn(Quaternion turn);

    // Corrections of the pose, only while `IK_E` runs, and for this pose only. Places are in the world.

    Event<> IK_E;
    /// As the clips have it.
    BonePlace Bone(HumanBone bone) const;
    Quaternion BoneLocalRotation(HumanBone bone) const;
    void SetBoneLocalRotation(HumanBone bone, Quaternion rotation);
    /// What the body, which changes its speed no faster than a body can, is away from where its clips have it.
    Vector3 BodyDrift() const;
    /// Where the hips are.
    Vector3 BodyPosition() const;
    void SetBodyPosition(Vector3 position);
    void SetLookAt(Vector3 position, float weight);
    /// A foot's goal is its ankle, turned with z along the toes; a hand's is its grip.
    void SetIKPosition(IKGoal goal, Vector3 position, float weight);
    void SetIKRotation(IKGoal goal, Quaternion rotation, float weight);
    /// Works in what was corrected so far: what follows starts from there.
    void SettlePose();

    /// All that decides how it plays on; taking it again into the same snapshot allocates nothing.
    struct Snapshot;
    void Save(Snapshot& snapshot) const;
    /// The controller must be the one it had then. States are not entered anew.
    void Restore(const Snapshot& snapshot);

    HookOrder Order() const override { return {HookOrder::Animators, 0, -HookOrder::Animators}; }
    void Enabled() override;
    void FixedStep() override;
    void LateFrame() override;
    void Disabled() override;

private:
    struct Playing
    {
        int state = 0;
        float time = 0.0f;
        int part = -1;      // of a motion that chooses one, once it is chosen
        float blend = 0.0f; // a state that is being left keeps it
    };
    struct Layer
    {
        Playing current;
        Playing next;
        float fadeLength = 0.0f;
        float fadeTime = 0.0f;
        float weight = 1.0f;
        bool isFading = false;

        Playing& Latest() { return isFading ? next : current; }
        const Playing& Latest() const { return isFading ? next : current; }
        float Fade() const { return !isFading ? 0.0f : fadeTime < fadeLength ? fadeTime / fadeLength : 1.0f; }
        /// Quicker than a body changes its pose: what is seen jumps, smoothly, and leaves the machine to itself.
        static bool IsJump(float fadeLength) { return fadeLength < 0.19f; }
    };
    struct Mix;
    struct Picture;

    const AnimatorLayer& StatesOf(int layer) const;
    const AnimatorState& StateOf(int layer, const Playing& playing) const;
    Mix MixOf(const AnimatorState& state, const Playing& playing) const;
    float SpeedOf(const AnimatorState& state) const;
    AnimatorStateInfo InfoOf(int layer, const Playing& playing) const;
    void TakeParameters(const AnimatorState& state, Playing& playing, bool isLatest) const;

    void Advance(int layer, float seconds, AnimationClip::RootPlace& rootMotion);
    bool IsNumber(float value) const;
    void Enter(int layer, int state, float seconds, float startTime);
    void LeaveByItself(int layer);
    bool Passes(const AnimatorTransition& transition, const Playing& playing) const;
    void WriteCurves();
    template <class Call>
    void CallBehaviours(int layer, const Playing& playing, Call call);
    void Move(const AnimationClip::RootPlace& motion, float seconds);

    void SampleState(const AnimatorState& state, Playing playing, Pose& pose, HumanBones bones) const;
    void SampleClips(int layer, Pose& pose, HumanBones bones, bool isSeen) const;
    void SampleLayers(Pose& pose, HumanBones bones, bool isSeen) const;
    void AdvanceFollowThrough(float seconds);
    void FollowThrough(Pose& pose) const;
    void PlantFeet(float seconds, Vector3 way);
    BonePlace Here() const;
    void PoseBones(float seconds);
    void PlaceDrawnBones();
    Picture& Pictured();

    std::shared_ptr<const AnimatorController> _controller;
    std::vector<float> _parameters;
    std::vector<Layer> _layers;
    std::vector<std::unique_ptr<AnimatorBehaviour>> _behaviours;
    const Skeleton* _figure = &Skeleton::Man();
    std::unique_ptr<Picture> _picture;
    BonePlace _root;
    Vector3 _velocity;
    float _speed = 1.0f;
    UpdateMode _mode = UpdateMode::FixedStep;
    bool _doesApplyRootMotion = true;
    bool _isPosed = false;
};

struct Animator::Snapshot
{
    std::vector<float> parameters;
    std::vector<Layer> layers;
    float speed = 1.0f;
};

} // namespace Orvanne
