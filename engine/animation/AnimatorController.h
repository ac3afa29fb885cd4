#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/animation/HumanBone.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne {

class AnimatorBehaviour;

/// Finds the place of a name in a list by its hash: each step asks some dozens of times.
class NamePlaces
{
public:
    NamePlaces() = default;
    explicit NamePlaces(const std::vector<int>& hashes);
    /// -1 when there is none.
    int Find(int nameHash) const
    {
        for (size_t at = static_cast<uint32_t>(nameHash);; ++at) {
            const Slot& slot = _slots[at & (_slots.size() - 1)];
            if (slot.hash == nameHash || slot.place < 0) {
                return slot.place;
            }
        }
    }

private:
    struct Slot
    {
        int hash = 0;
        int place = -1;
    };
    /// A power of two, and most of them free. What is taken already has the next one.
    std::vector<Slot> _slots = std::vector<Slot>(1);
};

enum class AnimatorParameterKind
{
    Float,
    Int,
    Bool,
    Trigger
};

struct AnimatorParameter
{
    std::string name;
    AnimatorParameterKind kind = AnimatorParameterKind::Float;
    float value = 0.0f; // at the start
    int nameHash = 0;   // by `AnimatorController::Link`, like all numbers below that have a name beside them
};

/// What a state plays: one clip, or several side by side that a parameter chooses from.
struct AnimatorMotion
{
    enum class Kind
    {
        Clip,
        Blend,   // between the two neighbours of the parameter's value
        Round,   // the same, but the parameter is a fraction of a full turn: the last one's neighbour is the first one
        Nearest, // only the one nearest to the parameter's value in the first update of the state; may hold blends
    };
    struct Part;

    Kind kind = Kind::Clip;
    std::shared_ptr<const AnimationClip> clip;
    std::string parameter;
    std::vector<Part> parts; // in order of `at`

    int parameterIndex = -1;
    std::vector<int> curveParameters; // of the clip's curves
};

struct AnimatorMotion::Part
{
    float at = 0.0f;
    AnimatorMotion motion;
};

/// A way out of a state that the machine takes by itself.
struct AnimatorTransition
{
    enum class Test
    {
        Equal,
        NotEqual,
        Greater,
        Less
    };
    struct Condition
    {
        std::string parameter;
        Test test = Test::Equal;
        float value = 1.0f;
        int parameterIndex = -1;
    };

    std::string to;
    float duration = 0.2f; // seconds
    float startTime = 0.0f;
    /// Not before so much of the state has played; below 0 at any time.
    float exitTime = -1.0f;
    std::vector<Condition> conditions; // all of them; triggers are used up
    int toIndex = -1;
};

struct AnimatorState
{
    std::string name;
    AnimatorMotion motion;
    float speed = 1.0f;
    std::vector<std::string> speedParameters; // each multiplies the speed; below 0 plays backwards
    /// Moves the root its whole way from the first moment: what it takes over from coasts on beside it. For a movement
    /// that must end at a planned place.
    bool goesItsWholeWay = false;
    /// After the machine has left it, the body above the hips is still seen playing it for so many seconds. Only a
    /// picture knows of it, and the next state must not do the same.
    float followThrough = 0.0f;
    std::vector<AnimatorTransition> transitions;
    std::vector<std::function<std::unique_ptr<AnimatorBehaviour>()>> behaviours;

    int nameHash = 0;
    int firstBehaviour = 0; // among all of the controller's
    std::vector<int> speedParameterIndices;
};

/// Machines that run side by side, each over the ones before it. The first moves the root, raises clip events and
/// writes parameter curves; the others only pose the bones they name.
struct AnimatorLayer
{
    std::string name;
    float weight = 1.0f; // at the start
    HumanBones bones = AllHumanBones;
    std::vector<AnimatorState> states; // starts in the first
    /// Plays the states of that layer instead, and goes along when one of them moves on by itself.
    int sharesStatesOf = -1;
    std::vector<AnimatorTransition> anyTransitions; // out of whatever state it is in, but not into itself

    NamePlaces statePlaces;
    /// The state's place; -1 when there is none.
    int IndexOf(int stateHash) const { return statePlaces.Find(stateHash); }
};

/// The states a figure can be in and how they play: authored content, shared by all animators that use it.
struct AnimatorController
{
    std::string name;
    std::vector<AnimatorParameter> parameters;
    std::vector<AnimatorLayer> layers;

    NamePlaces parameterPlaces;
    int behaviourCount = 0;
    std::vector<int> writtenParameters; // by the clips' curves; at their start value where no clip has one

    /// Finds the numbers behind all names; throws when one means nothing. Call it once after filling the fields.
    void Link();
    int ParameterIndex(int nameHash) const { return parameterPlaces.Find(nameHash); }
};

} // namespace Orvanne
