#pragma once

#include "game/match/animation/CharacterMotionEvents.h"

namespace Orvanne::Kestrune {

class AnimatedMovementSystem;

/// What a character shows when a motion or shot has ended and no other follows: it stands ready, or shows what it
/// thinks of a lost ball.
class MotionAftermath
{
public:
    MotionAftermath(AnimatedMovementSystem& system, Character& character) : _system(system), _character(character) {}

    void Play(const MotionEndParams& end);
    /// The pose to wait in.
    void TakeStance();

private:
    bool IsShotLost() const;
    void PlayDisapointment();

    AnimatedMovementSystem& _system;
    Character& _character;
};

} // namespace Orvanne::Kestrune
