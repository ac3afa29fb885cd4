#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Event.h"
#include "game/terms/PlayerCourtSides.h"

#include <string>

namespace Orvanne::Kestrune {

class Ball;
class Character;
class IKExecutor;

struct CharacterHeadIKStateChangeEventArgs
{
    PlayerCourtSides CourtSides = PlayerCourtSides::None;
    bool IsLookAtBallEnabled = false;
    /// At once, not blended.
    bool IsHardSet = false;
};

/// Turns a character's head after the ball, from each serve until the point is over.
class HeadIKController
{
public:
    /// Recorded, so that a replay looks the same.
    static inline StaticEvent<const CharacterHeadIKStateChangeEventArgs&> CharacterHeadIKStateChange_E;

    explicit HeadIKController(Character& character) : _character(character) {}

    void StartLookingAtBall();
    void StopLookingAtBall();
    /// Some animations turn the head themselves: as long as one is played, it is left to them.
    void OnCrossfade(int stateHash);
    /// As it was recorded.
    void SetHeadIKState(const CharacterHeadIKStateChangeEventArgs& state);
    void FixedUpdateCallback();
    /// For developers.
    std::string GetLog() const;

private:
    Vector3 HeadPosition() const;
    Vector3 FlatForward() const;
    Vector3 SeenPlace(const Ball& ball) const;
    IKExecutor& Executor() const;

    Character& _character;
    bool _isLookAtBall = false;
    bool _isLeftToAnimation = false;
    float _weight = 0.0f;
    float _sinceImpact = 0.0f; // of its own racket with the ball, in seconds
    /// From the head to the point that it looks at.
    Vector3 _lookDirection = Vector3::Forward();
};

} // namespace Orvanne::Kestrune
