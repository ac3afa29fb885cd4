#include "engine/animation/AnimatorController.h"

#include "engine/animation/NameHash.h"

#include <algorithm>
#include <bit>
#include <stdexcept>

namespace Orvanne {

namespace {

class Linker
{
public:
    explicit Linker(AnimatorController& controller) : _controller(controller) {}

    void Link()
    {
        std::vector<int> hashes;
        for (AnimatorParameter& parameter : _controller.parameters) {
            parameter.nameHash = NameHash(parameter.name);
            hashes.push_back(parameter.nameHash);
        }
        _controller.parameterPlaces = NamePlaces(hashes);
        _controller.behaviourCount = 0;
        _controller.writtenParameters.clear();
        for (AnimatorLayer& layer : _controller.layers) {
            hashes.clear();
            for (AnimatorState& state : layer.states) {
                state.nameHash = NameHash(state.name);
                if (std::find(hashes.begin(), hashes.end(), state.nameHash) != hashes.end()) {
                    Fail("two states " + state.name);
                }
                hashes.push_back(state.nameHash);
            }
            layer.statePlaces = NamePlaces(hashes);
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
        transition.toIndex = layer.IndexOf(NameHash(transition.to));
        if (transition.toIndex < 0) {
            Fail("no state " + transition.to + " to go to");
        }
        for (AnimatorTransition::Condition& condition : transition.conditions) {
            condition.parameterIndex = Parameter(condition.parameter);
        }
    }

    AnimatorController& _controller;
};

} // namespace

NamePlaces::NamePlaces(const std::vector<int>& hashes) : _slots(std::bit_ceil(4 * hashes.size() + 1))
{
    for (size_t place = 0; place < hashes.size(); ++place) {
        size_t at = static_cast<uint32_t>(hashes[place]) & (_slots.size() - 1);
        while (_slots[at].place >= 0) {
            at = (at + 1) & (_slots.size() - 1);
        }
        _slots[at] = {hashes[place], static_cast<int>(place)};
    }
}

void AnimatorController::Link()
{
    Linker(*this).Link();
}

} // namespace Orvanne
