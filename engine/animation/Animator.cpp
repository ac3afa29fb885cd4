/*
 * Plays the states of an AnimatorController on a figure. An update moves the times and fades of
 * all layers on, takes the transitions that are due, writes curves into parameters, sends clip
 * events, calls the behaviours, and then moves the root and poses the bones. The controller is
 * shared and stays unchanged; what changes lies in the parameters, layers and behaviours, which
 * SetController rebuilds so that the controller's indices fit them. Behaviours and listeners may
 * set another controller meanwhile, so an update checks for that between its steps.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/AnimatorBehaviour.h"
#include "engine/animation/AnimatorMix.h"
#include "engine/animation/AnimatorPicture.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"

#include <algorithm>

namespace Orvanne {

/// One wrong time or speed would stay in a body for ever, and leave the poses of its clips.
bool Animator::IsNumber(float value) const
{
    if (!std::isfinite(value)) {
        EngineLog::Warning("Animator of " + Object().Name() + ": a time or a parameter is no number");
        return false;
    }
    return true;
}

Animator::Animator() = default;
Animator::~Animator() = default;

// The behaviours of the old states are told first, while the old controller and its layers still
// fit together. With none given everything stays empty: Float then returns 0 and Update does
// nothing.
void Animator::SetController(std::shared_ptr<const AnimatorController> controller)
{
    Disabled(); // the old states end without being left
    _controller = std::move(controller);
    _parameters.clear();
    _layers.clear();
    _behaviours.clear();
    if (!_controller) {
        return;
    }
    for (const AnimatorParameter& parameter : _controller->parameters) {
        _parameters.push_back(parameter.value);
    }
    for (const AnimatorLayer& layer : _controller->layers) {
        _layers.emplace_back().weight = layer.weight;
        for (const AnimatorState& state : layer.states) {
            for (const auto& make : state.behaviours) {
                // Made in the order of layers and states. CallBehaviours finds them by the state's
                // firstBehaviour plus an offset, so this order must not change.
                _behaviours.push_back(make());
            }
        }
    }
    if (_picture) {
        _picture->smoother = {};
        _picture->followed = nullptr;
    }
    // Before the behaviours are called, so that they already see the parameters which the first
    // state's curves write.
    WriteCurves();
    for (int layer = 0; layer < LayerCount(); ++layer) {
        CallBehaviours(layer, _layers[layer].current, &AnimatorBehaviour::StateEntered);
    }
}

void Animator::Enabled()
{
    Listen(Loop::Layout_E, &Animator::PlaceDrawnBones);
}

// While a layer fades, two states are alive, and the behaviours of both are told. The layers
// themselves stay as they are.
void Animator::Disabled()
{
    for (int layer = 0; layer < LayerCount(); ++layer) {
        const Layer& ended = _layers[layer];
        CallBehaviours(layer, ended.current, &AnimatorBehaviour::Disabled);
        if (ended.isFading) {
            CallBehaviours(layer, ended.next, &AnimatorBehaviour::Disabled);
        }
    }
}

// This and LateFrame both ask for the mode, so a body is updated by one of them and doesn't run at
// double speed.
void Animator::FixedStep()
{
    if (_mode == UpdateMode::FixedStep) {
        Update(Time::FixedDeltaTime());
    }
}

void Animator::LateFrame()
{
    if (_mode == UpdateMode::Frame) {
        Update(Time::DeltaTime());
    }
}

// Parameters.

float Animator::Float(int hash) const
{
    // Without a controller, or for a name that it doesn't know, the answer is 0 and no warning is
    // given.
    int index = _controller ? _controller->ParameterIndex(hash) : -1;
    return index < 0 ? 0.0f : _parameters[index];
}

void Animator::SetFloat(int hash, float value)
{
    int index = _controller ? _controller->ParameterIndex(hash) : -1;
    // An unknown parameter is passed over silently. For a value that is no number a warning is
    // logged, and the old one stays.
    if (index >= 0 && IsNumber(value)) {
        _parameters[index] = value;
    }
}

// States.

const AnimatorLayer& Animator::StatesOf(int layer) const
{
    // A layer can borrow the states of another one and still keep its own time and weight. The
    // borrowing goes one step: the layer named here isn't asked whether it borrows too.
    int shared = _controller->layers[layer].sharesStatesOf;
    return _controller->layers[shared < 0 ? layer : shared];
}

const AnimatorState& Animator::StateOf(int layer, const Playing& playing) const
{
    return StatesOf(layer).states[playing.state];
}

bool Animator::HasState(int stateHash, int layer) const
{
    return layer < LayerCount() && StatesOf(layer).IndexOf(stateHash) >= 0;
}

// A state that the layer doesn't have is logged, and what plays goes on undisturbed.
void Animator::CrossFade(int stateHash, float seconds, int layer, float startTime)
{
    int state = layer < LayerCount() ? StatesOf(layer).IndexOf(stateHash) : -1;
    if (state < 0) {
        EngineLog::Warning("Animator of " + Object().Name() + ": no state " + std::to_string(stateHash) + " in layer " +
                           std::to_string(layer));
        return;
    }
    Enter(layer, state, seconds, startTime);
}

// A layer holds two states at most. If A fades to B and C enters over 0.2 s, A is left at once and
// B fades to C; with 0 s both A and B are left and C plays alone. If A plays alone and C fades in,
// A is left later, when Advance ends the fade.
void Animator::Enter(int layer, int state, float seconds, float startTime)
{
    Layer& entered = _layers[layer];
    // Must come before the layer is changed, since the picture needs the state that was playing
    // until now. It follows the base layer only.
    if (layer == 0 && _picture) {
        if (entered.isFading || Layer::IsJump(seconds)) {
            _picture->smoother.Jump();
        }
        _picture->Follow(StateOf(0, entered.Latest()), StateOf(0, {state}), entered.Latest());
    }
    Playing left = entered.current;
    bool hasLeft = entered.isFading || seconds <= 0.0f;
    if (entered.isFading) {
        entered.current = entered.next;
    }
    Playing alsoLeft = entered.current;
    bool hasAlsoLeft = entered.isFading && seconds <= 0.0f;

    Playing playing{state, IsNumber(startTime) ? startTime : 0.0f};
    entered.isFading = seconds > 0.0f;
    entered.fadeLength = seconds;
    entered.fadeTime = 0.0f;
    (entered.isFading ? entered.next : entered.current) = playing;

    // Behaviours are called when the layer is complete, because one of them may start the next
    // fade from here. Those of the states that are left come before those of the new one.
    if (hasLeft) {
        CallBehaviours(layer, left, &AnimatorBehaviour::StateExited);
    }
    if (hasAlsoLeft) {
        CallBehaviours(layer, alsoLeft, &AnimatorBehaviour::StateExited);
    }
    CallBehaviours(layer, playing, &AnimatorBehaviour::StateEntered);
}

// Works on a copy. A state that has just been entered has chosen no part yet, and a mere question
// mustn't make that choice for it.
AnimatorStateInfo Animator::InfoOf(int layer, const Playing& playing) const
{
    const AnimatorState& state = StateOf(layer, playing);
    Playing seen = playing;
    TakeParameters(state, seen, false);
    Mix mix = MixOf(state, seen);
    return {state.nameHash, playing.time, mix.Length(), state.speed, mix.first->clip->isLooping};
}

AnimatorStateInfo Animator::CurrentState(int layer) const
{
    return InfoOf(layer, _layers[layer].current);
}

AnimatorStateInfo Animator::NextState(int layer) const
{
    return InfoOf(layer, _layers[layer].Latest());
}

AnimatorTransitionInfo Animator::Transition(int layer) const
{
    const Layer& asked = _layers[layer];
    return asked.isFading ? AnimatorTransitionInfo{asked.fadeLength, asked.Fade()} : AnimatorTransitionInfo{};
}

// The way that the state has made from its time 0 up to now, even if it was entered further on.
// The turn is left out.
Vector3 Animator::NextStateRootMotion() const
{
    Playing playing = _layers[0].Latest();
    const AnimatorState& state = StateOf(0, playing);
    TakeParameters(state, playing, false);
    return MixOf(state, playing).RootMotion(0.0f, playing.time).position;
}

// Layers that borrow their states stay silent, else a behaviour would be called for the same state
// once per layer. The pointer held below keeps the state alive, and the loop ends as soon as a
// behaviour has set another controller.
template <class Call>
void Animator::CallBehaviours(int layer, const Playing& playing, Call call)
{
    const AnimatorState& state = StateOf(layer, playing);
    if (state.behaviours.empty() || _controller->layers[layer].sharesStatesOf >= 0) {
        return;
    }
    auto controller = _controller; // a behaviour may change it
    AnimatorStateInfo info = InfoOf(layer, playing);
    for (size_t i = 0; i < state.behaviours.size() && _controller == controller; ++i) {
        ((*_behaviours[state.firstBehaviour + i]).*call)(*this, info, layer);
    }
}

// How the clips of a state are weighted.

/// A state that is being left keeps the mix that it had, so that parameters meant for the next one don't bend it.
void Animator::TakeParameters(const AnimatorState& state, Playing& playing, bool isLatest) const
{
    const AnimatorMotion* motion = &state.motion;
    bool isFirst = playing.part < 0;
    if (motion->kind == AnimatorMotion::Kind::Nearest) {
        // The choice is made once and kept for as long as the state plays, even if the parameter
        // moves on. With parts at 0, 1 and 2 a value of 0.7 takes the one at 1; at 0.5 two are
        // equally near, and the first of them wins.
        if (isFirst) {
            float value = _parameters[motion->parameterIndex];
            auto isNearer = [value](const AnimatorMotion::Part& a, const AnimatorMotion::Part& b) {
                return std::fabs(a.at - value) < std::fabs(b.at - value);
            };
            auto nearest = std::min_element(motion->parts.begin(), motion->parts.end(), isNearer);
            playing.part = static_cast<int>(nearest - motion->parts.begin());
        }
        motion = &motion->parts[playing.part].motion;
    } else if (isFirst) {
        // There is nothing to choose here, but a part of 0 marks that the state has taken its
        // parameters. Otherwise it would count as new each time, and a state being left would go
        // on following the parameter.
        playing.part = 0;
    }
    if (motion->kind != AnimatorMotion::Kind::Clip && (isLatest || isFirst)) {
        playing.blend = _parameters[motion->parameterIndex];
    }
}

// Finds the two neighbours of the blend value and the weight of the second. With parts at 0 and 2,
// a value of 0.5 gives both, the second with 0.25.
Animator::Mix Animator::MixOf(const AnimatorState& state, const Playing& playing) const
{
    const AnimatorMotion* motion = &state.motion;
    if (motion->kind == AnimatorMotion::Kind::Nearest) {
        motion = &motion->parts[std::max(playing.part, 0)].motion;
    }
    if (motion->kind == AnimatorMotion::Kind::Clip) {
        return {motion, motion, 0.0f};
    }
    const std::vector<AnimatorMotion::Part>& parts = motion->parts;
    bool isRound = motion->kind == AnimatorMotion::Kind::Round;
    // On a circle just the fraction counts, so -0.25 and 1.75 both mean 0.75.
    float value = isRound ? playing.blend - std::floor(playing.blend) : playing.blend;
    size_t after = 0;
    while (after < parts.size() && parts[after].at <= value) {
        ++after;
    }
    // Beyond the first or last part nothing is extrapolated: the part at that end plays alone.
    if (!isRound && (after == 0 || after == parts.size())) {
        const AnimatorMotion* end = &parts[after == 0 ? 0 : after - 1].motion;
        return {end, end, 0.0f};
    }
    const AnimatorMotion::Part& from = parts[after == 0 ? parts.size() - 1 : after - 1];
    const AnimatorMotion::Part& to = parts[after == parts.size() ? 0 : after];
    // Across the seam one neighbour is moved by a whole round. With the last part at 0.75 and the
    // first at 0, a value of 0.9 lies between 0.75 and 1.0, which gives a weight of 0.6.
    float start = after == 0 ? from.at - 1.0f : from.at;
    float end = after == parts.size() ? to.at + 1.0f : to.at;
    return {&from.motion, &to.motion, InverseLerp(start, end, value)};
}

// All parameters are multiplied in, so a single 0 stops the state, and a negative product plays it
// backwards.
float Animator::SpeedOf(const AnimatorState& state) const
{
    float speed = state.speed;
    for (int parameter : state.speedParameterIndices) {
        speed *= _parameters[parameter];
    }
    return speed;
}

// An update.

void Animator::Update(float seconds)
{
    if (!_controller || _layers.empty()) {
        return;
    }
    auto controller = _controller; // what hears of the update may change it
    auto isStill = [&] { return _controller == controller; };
    float elapsed = seconds; // a body settles in its own time, even when the machine stands still
    seconds *= _speed;
    AdvanceFollowThrough(elapsed); // first: a state that is left in this update has already played its time

    // Noted before the layers advance. Clip events are sent below only if the same state still
    // plays and its time has grown; a state entered in this very update sends none yet.
    float before = _layers[0].Latest().time;
    int state = _layers[0].Latest().state;
    AnimationClip::RootPlace motion;
    for (int layer = 0; layer < LayerCount() && isStill(); ++layer) {
        AnimationClip::RootPlace unused;
        Advance(layer, seconds, layer == 0 ? motion : unused);
    }
    if (!isStill()) {
        return;
    }
    // After all layers have advanced and before anybody is told, so that listeners and behaviours
    // see the parameters of this moment.
    WriteCurves();

    const Playing latest = _layers[0].Latest();
    if (seconds > 0.0f && latest.state == state && latest.time > before) {
        Mix mix = MixOf(StateOf(0, latest), latest);
        // Of two blended clips the heavier one sends its events, so a step in both isn't heard
        // twice.
        const AnimationClip& clip = *(mix.weight < 0.5f ? mix.first : mix.second)->clip;
        for (const AnimationClip::Event& event : clip.events) {
            // Takes the event to the first round in which it isn't before `before`. At 0.1, with
            // the time going from 1.9 to 2.15, ceil(1.8) = 2 gives 2.1, and it is sent. An event
            // exactly at the new time waits for the next update, which begins there, so it isn't
            // sent twice.
            float round = clip.isLooping ? std::ceil(before - event.time) : 0.0f;
            float time = event.time + round;
            if (time >= before && time < latest.time) {
                ClipEvent_E.Invoke(event.name);
            }
        }
    }
    for (int layer = 0; layer < LayerCount() && isStill(); ++layer) {
        // Copies, because a behaviour may start another fade while these two are being told.
        Playing current = _layers[layer].current;
        Playing next = _layers[layer].next;
        bool isFading = _layers[layer].isFading;
        CallBehaviours(layer, current, &AnimatorBehaviour::StateUpdated);
        if (isFading && isStill()) {
            CallBehaviours(layer, next, &AnimatorBehaviour::StateUpdated);
        }
    }
    Move(motion, seconds);
    if (_isPosed && isStill()) {
        PoseBones(elapsed);
    }
}

// Moves the states of one layer on and adds what the base layer's clips travel to `rootMotion`.
// After that, either a transition is looked for or a finished fade is closed.
void Animator::Advance(int layer, float seconds, AnimationClip::RootPlace& rootMotion)
{
    Layer& advanced = _layers[layer];
    float fadeBefore = advanced.Fade();
    advanced.fadeTime += seconds;
    // The mean of the fade before and after this step, so that the travel is shared as it was
    // during the step. If the fade goes from 0.2 to 0.3, the weight is 0.25, and the state being
    // left gives 0.75 of its way.
    float weight = advanced.isFading ? (fadeBefore + advanced.Fade()) * 0.5f : 0.0f;

    auto play = [&](Playing& playing, bool isLatest, float share) {
        const AnimatorState& state = StateOf(layer, playing);
        TakeParameters(state, playing, isLatest);
        Mix mix = MixOf(state, playing);
        float from = playing.time;
        // Time is counted in rounds of the mix and not in seconds: 0.02 s of a clip that lasts 0.5
        // s add 0.04. If the division gives no finite number, the time stays where it is.
        if (float played = seconds * SpeedOf(state) / mix.Length(); IsNumber(played)) {
            playing.time += played;
        }
        if (layer == 0 && share > 0.0f && playing.time != from) {
            AnimationClip::RootPlace way = mix.RootMotion(from, playing.time);
            rootMotion.position += way.position * share;
            rootMotion.turn += way.turn * share;
        }
    };
    play(advanced.current, !advanced.isFading, 1.0f - weight);
    // Transitions are looked for only when no fade is running. A trigger set during a fade keeps
    // its value until then.
    if (!advanced.isFading) {
        LeaveByItself(layer);
        return;
    }
    play(advanced.next, true, StateOf(layer, advanced.next).goesItsWholeWay ? 1.0f : weight);
    if (advanced.fadeTime >= advanced.fadeLength - 1e-5f) { // ten steps of 0.02 s make 0.2 s
        Playing left = advanced.current;
        advanced.current = advanced.next;
        advanced.isFading = false;
        CallBehaviours(layer, left, &AnimatorBehaviour::StateExited);
    }
}

// Those that may start from any state are tried before the state's own, and the first that passes
// is taken. A layer that borrows its states doesn't look for itself; the one it borrows from takes
// it along.
void Animator::LeaveByItself(int layer)
{
    const AnimatorLayer& authored = _controller->layers[layer];
    if (authored.sharesStatesOf >= 0) {
        return;
    }
    const Playing playing = _layers[layer].current;
    auto take = [&](const AnimatorTransition& transition) {
        // The triggers are used up before the new state is entered, so one of them causes one
        // transition. Those of a transition that wasn't taken stay set.
        for (const AnimatorTransition::Condition& condition : transition.conditions) {
            if (_controller->parameters[condition.parameterIndex].kind == AnimatorParameterKind::Trigger) {
                _parameters[condition.parameterIndex] = 0.0f;
            }
        }
        auto controller = _controller;
        for (int other = 0; other < LayerCount() && _controller == controller; ++other) {
            if (other == layer || controller->layers[other].sharesStatesOf == layer) {
                Enter(other, transition.toIndex, transition.duration, transition.startTime);
            }
        }
    };
    for (const AnimatorTransition& transition : authored.anyTransitions) {
        // A transition from any state isn't taken into the state that already plays, which it
        // would otherwise begin anew again and again.
        if (transition.toIndex != playing.state && Passes(transition, playing)) {
            return take(transition);
        }
    }
    for (const AnimatorTransition& transition : authored.states[playing.state].transitions) {
        if (Passes(transition, playing)) {
            return take(transition);
        }
    }
}

// A negative exit time means that there is none. The time runs on over the rounds, so an exit time
// of 0.9 passes in later rounds too. Without conditions all_of is true, and the time alone
// decides.
bool Animator::Passes(const AnimatorTransition& transition, const Playing& playing) const
{
    if (transition.exitTime >= 0.0f && playing.time < transition.exitTime) {
        return false;
    }
    return std::all_of(transition.conditions.begin(), transition.conditions.end(), [&](const auto& condition) {
        float value = _parameters[condition.parameterIndex];
        switch (condition.test) {
        case AnimatorTransition::Test::Equal:
            return value == condition.value;
        case AnimatorTransition::Test::NotEqual:
            return value != condition.value;
        case AnimatorTransition::Test::Greater:
            return value > condition.value;
        case AnimatorTransition::Test::Less:
            return value < condition.value;
        }
        return false;
    });
}

// Just the base layer writes. Each value is worked out from the parameter's authored value and not
// from the present one, so nothing adds up from update to update. During a fade it lies between
// those of the two states.
void Animator::WriteCurves()
{
    if (_layers.empty() || _controller->writtenParameters.empty()) {
        return;
    }
    const Layer& base = _layers[0];
    float fade = base.Fade();
    for (int parameter : _controller->writtenParameters) {
        float start = _controller->parameters[parameter].value;
        auto valueIn = [&](const Playing& playing) {
            Mix mix = MixOf(StateOf(0, playing), playing);
            return mix.Curve(parameter, playing.time, start);
        };
        float value = valueIn(base.current);
        _parameters[parameter] = base.isFading ? LerpUnclamped(value, valueIn(base.next), fade) : value;
    }
}

// Works out the new root first, from a motion seen from where the body stands. Listeners of Move_E
// take the placing over entirely; without them the transform follows if root motion is to be
// applied.
void Animator::Move(const AnimationClip::RootPlace& motion, float seconds)
{
    BonePlace here = Here();
    _root = {here.Point(motion.position), here.rotation};
    if (motion.turn != 0.0f) {
        _root.rotation = here.rotation * Quaternion::AngleAxis(motion.turn, Vector3::Up());
    }
    // With a step of 0 the last velocity stays, and nothing is divided by zero.
    if (seconds > 0.0f) {
        _velocity = (_root.position - here.position) / seconds;
    }
    if (Move_E.HasListeners()) {
        Move_E.Invoke();
    } else if (_doesApplyRootMotion) {
        Transform().SetPosition(_root.position);
        Transform().SetRotation(_root.rotation);
    }
}

BonePlace Animator::Here() const
{
    return {Transform().Position(), Transform().Rotation()};
}

void Animator::Save(Snapshot& snapshot) const
{
    snapshot.parameters = _parameters;
    snapshot.layers = _layers;
    snapshot.speed = _speed;
}

// The snapshot holds neither the controller nor its behaviours, so it fits only while the
// controller is set with which it was saved: its parameters and states are indices into that one.
// No behaviour is told of the change.
void Animator::Restore(const Snapshot& snapshot)
{
    _parameters = snapshot.parameters;
    _layers = snapshot.layers;
    _speed = snapshot.speed;
}

} // namespace Orvanne
