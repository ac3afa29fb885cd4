#include "game/match/animation/clips/StepPattern.h"

namespace Orvanne::Kestrune {

void StepPattern::Step::Describe(Fields& fields)
{
    fields("left", &Step::IsLeft);
    fields("lift", &Step::Lift).Within(-30, 30);
    fields("land", &Step::Land).Within(-30, 30);
    fields("at", &Step::At);
    fields("turn", &Step::Turn);
    fields("height", &Step::Height);
}

void StepPattern::Describe(Fields& fields)
{
    fields("steps", &StepPattern::Steps);
    fields("passingSpeed", &StepPattern::PassingSpeed);
    fields("takeOff", &StepPattern::TakeOff).Within(-30, 30);
    fields("landing", &StepPattern::Landing).Within(-30, 30);
    fields("jumpHeight", &StepPattern::JumpHeight);
}

} // namespace Orvanne::Kestrune
