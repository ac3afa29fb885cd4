#pragma once

#include "game/match/input/MatchJoystickState.h"

namespace Orvanne::Kestrune {

class Character;
class PlayerInputCharacterCommander;

/// Plays the local player's character with a gamepad, as `MatchJoystickState` reads it.
class JoystickCommands
{
public:
    JoystickCommands(PlayerInputCharacterCommander& commander, Character& character)
        : _commander(commander), _character(character)
    {
    }

    void Frame();

private:
    bool Move();
    void Serve();
    void Hit();
    void TapShot();
    void SwipeShot();

    Vector3 SelectMovePosition(Vector3 direction) const;
    Vector3 PredictHeading(Vector3 direction) const;
    bool IsLeavingGameArea(Vector3 position) const;
    /// Keeps a shot so far inside that its circle mostly is.
    Vector3 KeepInside(Vector3 position, ShotTypes type) const;

    PlayerInputCharacterCommander& _commander;
    Character& _character;
    MatchJoystickState _pad;
};

} // namespace Orvanne::Kestrune
