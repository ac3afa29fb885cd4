#include "engine/animation/AnimatorController.h"

#include "engine/animation/NameHash.h"

#include <algorithm>
#include <stdexcept>

namespace Orvanne {

namespace {

class Linker
{
public:
    explicit Linker(AnimatorController& controller)
        : _controller(controller)
    {
    }

    void Link()
    {
        for (AnimatorParameter& parameter : _controller.parameters) {
            parameter.nameHash = NameHash(parameter.name);
        }
        _controller.behaviourCount = 0;
        _controller.writtenParameters.clear();
        for (AnimatorLayer& layer : _controller.layers) {
            for (AnimatorState& state : layer.states) {
                state.nameHash = NameHash(state.name);
            }
            for (AnimatorState& state : layer.states) {
                LinkState(layer, state);
            }
            for (AnimatorTransition& transition : layer.anyTransitions) {
                LinkTransition(layer, transition);
            }
        }
    }

private:
    [[noreturn]] void Fail(const std::string& what) const
    {
        throw std::runtime_error("Animator controller " + _controller.name + ": " + what);
    }

    int Parameter(const std::string& name) const
    {
        int index = _controller.ParameterIndex(NameHash(name));
        if (index < 0) {
            Fail("no parameter " + name);
        }
        return index;
    }

    void LinkState(AnimatorLayer& layer, AnimatorState& state)
    {
        if (layer.Find(state.nameHash) != &state) {
            Fail("two states " + state.name);
        }
        LinkMotion(state, state.motion, 0);
        state.speedParameterIndices.clear();
        for (const std::string& name : state.speedParameters) {
            state.speedParameterIndices.push_back(Parameter(name));
        }
        for (AnimatorTransition& transition : state.transitions) {
            LinkTransition(layer, transition);
        }
        state.firstBehaviour = _controller.behaviourCount;
        _controller.behaviourCount += static_cast<int>(state.behaviours.size());
    }

    void LinkMotion(const AnimatorState& state, AnimatorMotion& motion, int depth)
    {
        if (motion.kind == AnimatorMotion::Kind::Clip) {
            if (!motion.clip || !(motion.clip->length > 0.0f)) {
                Fail("the state " + state.name + " has no clip");
            }
            motion.curveParameters.clear();
            for (const AnimationClip::ParameterCurve& curve : motion.clip->curves) {
                int index = Parameter(curve.parameter);
                motion.curveParameters.push_back(index);
                auto& written = _controller.writtenParameters;
                if (std::find(written.begin(), written.end(), index) == written.end()) {
                    written.push_back(index);
                }
            }
            return;
        }
        // The machine holds one choice and one blend for a state.
        bool isChoice = motion.kind == AnimatorMotion::Kind::Nearest;
        if (motion.parts.empty() || depth > 1 || (depth == 1 && isChoice)) {
            Fail("the state " + state.name + " blends nothing, or blends of blends");
        }
        motion.parameterIndex = Parameter(motion.parameter);
        for (AnimatorMotion::Part& part : motion.parts) {
            if (!isChoice && part.motion.kind != AnimatorMotion::Kind::Clip) {
                Fail("the state " + state.name + " blends blends");
            }
            LinkMotion(state, part.motion, depth + 1);
        }
    }

    void LinkTransition(const AnimatorLayer& layer, AnimatorTransition& transition) const
    {
        const AnimatorState* to = layer.Find(NameHash(transition.to));
        if (!to) {
            Fail("no state " + transition.to + " to go to");
        }
        transition.toIndex = static_cast<int>(to - layer.states.data());
        for (AnimatorTransition::Condition& condition : transition.conditions) {
            condition.parameterIndex = Parameter(condition.parameter);
        }
    }

    AnimatorController& _controller;
};

} // namespace

const AnimatorState* AnimatorLayer::Find(int nameHash) const
{
    for (const AnimatorState& state : states) {
        if (state.nameHash == nameHash) {
            return &state;
        }
    }
    return nullptr;
}

int AnimatorController::ParameterIndex(int nameHash) const
{
    for (size_t i = 0; i < parameters.size(); ++i) {
        if (parameters[i].nameHash == nameHash) {
            return static_cast<int>(i);
        }
    }
    return -1;
}

void AnimatorController::Link()
{
    Linker(*this).Link();
}

} // namespace Orvanne
