#pragma once

#include "engine/animation/AnimatorController.h"

#include <memory>

namespace Orvanne::Kestrune {

/// Everything an athlete can play in a match, as one controller that all of them share. It has a state for every
/// `MovementState`; layers and parameters are those of `CharacterAnimatorParameters`.
class AthleteAnimations
{
public:
    /// Put together from the authored clips on first use.
    static std::shared_ptr<const AnimatorController> Controller();
};

} // namespace Orvanne::Kestrune
