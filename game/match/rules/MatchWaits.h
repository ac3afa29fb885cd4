#pragma once

#include "game/core/WaitForEvent.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/rules/Judge.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

// What the tutorial and other stories around a match wait for.

struct WaitForMatchStarted final : WaitForEvent
{
    WaitForMatchStarted() : WaitForEvent(Judge::MatchStarted) {}
};

struct WaitForNewServe final : WaitForEvent
{
    WaitForNewServe() : WaitForEvent(Judge::NewServeStarted) {}
};

struct WaitForServeIdealPosition final : WaitForEvent
{
    WaitForServeIdealPosition() : WaitForEvent(ServeGame::ServeIdealPos_E) {}
};

struct WaitForGoal final : WaitForEvent
{
    WaitForGoal() : WaitForEvent(Judge::GoalScored) {}
};

struct WaitForHit final : WaitForEvent
{
    explicit WaitForHit(PlayerCourtSides side)
        : WaitForEvent(CharacterGameBehaviour::HitBall_E,
                       [side](HitBallEventArgs& hit) { return hit.ShotFromSide == side; })
    {
    }
};

/// A point, the end of a serve, or a hit from that side; `None` takes any hit.
struct WaitForHitOrGoal final : WaitForEvent
{
    explicit WaitForHitOrGoal(PlayerCourtSides side) : WaitForEvent(Judge::GoalScored)
    {
        EndWith(Judge::ServeEnd_E);
        EndWith(CharacterGameBehaviour::HitBall_E,
                [side](HitBallEventArgs& hit) { return side == PlayerCourtSides::None || hit.ShotFromSide == side; });
    }
};

/// The player of that side has come back to where he awaits the next ball.
struct WaitForRecoveryPoint final : WaitForEvent
{
    explicit WaitForRecoveryPoint(PlayerCourtSides side)
        : WaitForEvent(side == PlayerCourtSides::TopPlayer ? AnimatedMovementSystem::RecoveryPointForTopPlayer_E
                                                           : AnimatedMovementSystem::RecoveryPointForBottomPlayer_E)
    {
        if (side == PlayerCourtSides::None) {
            throw std::invalid_argument("side");
        }
    }
};

} // namespace Orvanne::Kestrune
