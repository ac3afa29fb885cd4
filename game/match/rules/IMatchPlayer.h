#pragma once

#include "engine/math/Vector3.h"
#include "game/match/characters/CharacterTypes.h"
#include "game/terms/ShotTypes.h"

#include <cstdint>

namespace Orvanne::Kestrune {

class PlayerData;
struct BallHitStatisticsData;
struct ShotPoint;

/// One of the two players as the judge sees and places him. A component beside the character implements it; what a
/// simple player lacks it leaves out.
class IMatchPlayer
{
public:
    virtual ~IMatchPlayer() = default;

    /// Whose look and skills these are; none for a player without a profile.
    virtual PlayerData* Profile() const = 0;
    virtual CommanderTypes CommanderType() const { return CommanderTypes::None; }
    /// Played on another device.
    virtual bool IsRemote() const { return false; }

    // How he stands.

    virtual Vector3 Position() const = 0;
    virtual GameStates GameState() const { return GameStates::NotInGame; }
    /// On his way somewhere.
    virtual bool IsMoving() const { return false; }
    /// None when no shot is planned.
    virtual const ShotPoint* NextShotPoint() const { return nullptr; }
    /// None when he has not hit yet.
    virtual const ShotPoint* ExecutedShotPoint() const { return nullptr; }
    /// He has looked for a way to meet the ball, and found none.
    virtual bool HasGivenUpBall() const { return false; }
    /// The ball came where he could hit it, and he had no shot in mind.
    virtual bool HasLetBallPass() const { return false; }
    /// Fills in his power shot and animation.
    virtual void DescribeHit(BallHitStatisticsData& hit) const {}

    // Kept with every serve.

    virtual float Stamina() const { return 0.0f; }
    virtual void SetStamina(float stamina) {}
    virtual bool IsNeverMiss() const { return false; }
    virtual void SetIsNeverMiss(bool isNeverMiss) {}

    // Between points.

    /// At once.
    virtual void PlaceAt(Vector3 position) = 0;
    virtual void WalkTo(Vector3 position) {}
    /// He serves the next point, or receives.
    virtual void SetServeMode(bool isMyServe) {}
    /// The local player serves: the serve game stands ready for his timing.
    virtual void PrepareServeGame() {}
    /// While off, touches neither move him nor make him hit.
    virtual void SetIsTakingCommands(bool isTaking) {}

    // The kind of match.

    virtual void SetFreeHits(bool isOn) {}
    /// What his learning agent does meanwhile.
    enum class AgentRole
    {
        Idle,
        Learning,
        Playing
    };
    virtual void SetCommander(CommanderTypes type, AgentRole agentRole) {}
    virtual void SeedAgent(int32_t seed) {}
    virtual void SetIsAssisted(bool isAssisted) {}
    /// A lesson has become a training match: he plays freely, and does not miss.
    virtual void StartTraining() {}
    /// Ends what a serve has begun by itself.
    virtual void StopServing() {}
    /// Puts back what lessons change.
    virtual void ResetModifiers() {}
    /// Puts back what matches change: he may miss, has no boost, and meets balls by himself.
    virtual void OnMatchEnd() = 0;
};

} // namespace Orvanne::Kestrune
