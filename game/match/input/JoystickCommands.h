#pragma once

#include "engine/runtime/Event.h"
#include "game/match/characters/CharacterComponent.h"
#include "game/match/input/MatchJoystickState.h"

#include <array>

namespace Orvanne::Kestrune {

class PlayerInputCharacterCommander;

/// Plays the local player's character with a gamepad. All of it happens in fixed steps and follows from what the player
/// holds, so a match is played again from that.
class JoystickCommands final : public CharacterComponent
{
public:
    /// The player holds something else from this step on.
    static inline StaticEvent<const HeldGamepad&> Held_E;
    /// In a match that is played again.
    void Replay(const HeldGamepad& held) { _held = held; }

    /// Where he seems to run to: his agent learns that he goes there.
    Vector3 AgentLearnMovePosition;
    /// Where the character was half a second ago, while it runs back into position: tells where it is heading. Zero
    /// while it does anything else.
    Vector3 LastMotionPosition() const
    {
        return _recoveryCount > 0 ? _recoveryPositions[_recoveryCount - 1] : Vector3::Zero();
    }

    void Init(Character& character) override;
    void Enabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return OrderIn(StepRow::Gamepad); }

private:
    HeldGamepad WhatCounts() const;
    void OnNewServe();
    void RememberWay();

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

    PlayerInputCharacterCommander* _commander = nullptr;
    HeldGamepad _held;
    /// Since the last serve began.
    bool _isInUse = false;
    MatchJoystickState _pad;
    /// Of its way back into position, the newest first.
    std::array<Vector3, 5> _recoveryPositions;
    size_t _recoveryCount = 0;
    float _recoveryTimer = 0.0f;
};

} // namespace Orvanne::Kestrune
