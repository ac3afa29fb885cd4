#include "game/match/animation/clips/StepPattern.h"

namespace Orvanne::Kestrune {

void StepPattern::Step::Describe(Fields& fields)
{
    fields("left", &Step::IsLeft)("lift", &Step::Lift)("land", &Step::Land)("at", &Step::At)("turn", &Step::Turn);
    fields("height", &Step::Height);
}

void StepPattern::Describe(Fields& fields)
{
    fields("steps", &StepPattern::Steps)("passingSpeed", &StepPattern::PassingSpeed);
    fields("takeOff", &StepPattern::TakeOff)("landing", &StepPattern::Landing)("jumpHeight", &StepPattern::JumpHeight);
}

} // namespace Orvanne::Kestrune
