#pragma once

#include "game/match/animation/AnimatedMotion.h"

namespace Orvanne::Kestrune {

/// How a character stands and what it does at the moment when its next motion is planned.
struct MotionSituation
{
    Vector3 Position;
    PlayerCourtSides CourtSide = PlayerCourtSides::BottomPlayer;
    /// What it can run, in m/s.
    float CharacterSpeed = 0.0f;
    GameStates GameState = GameStates::NotInGame;
    MatchTypes MatchType = MatchTypes::None;
    /// Nothing can be won by hurrying: the point is over, or the ball in play cannot be reached.
    bool IsPointDecided = false;

    Kestrune::MovementState MovementState = Kestrune::MovementState::Ready;
    CycleStates CycleState = CycleStates::Ready;
    /// None when it stands.
    const AnimatedMotion* CurrentMotion = nullptr;
    /// To the target of its last motion.
    float AngleToTargetPos = 0.0f;

    /// Every court has its net above the origin.
    float DistanceToNet() const { return std::fabs(Position.z); }
};

} // namespace Orvanne::Kestrune
