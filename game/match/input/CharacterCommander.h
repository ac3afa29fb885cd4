#pragma once

#include "engine/data/Reasons.h"
#include "engine/math/Vector3.h"
#include "game/match/characters/CharacterComponent.h"
#include "game/match/characters/CharacterTypes.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/terms/ShotTypes.h"

#include <optional>
#include <string>

namespace Orvanne::Kestrune {

struct SetHitPointEventArgs;

/// One for both events and the motion: what a listener changes reaches the motion.
struct SetMovePointCommandEventArgs
{
    Vector3 Position;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
    CommanderTypes CommandSource = CommanderTypes::None;
    bool IsFastMotion = false;
    bool IsForseWeakRecovery = false;
    /// By a stick, which leads the move elsewhere while it lasts.
    bool IsSteered = false;
};

/// Decides where its character moves and hits: a human's input, a scripted opponent or a learning agent.
class CharacterCommander : public CharacterComponent
{
public:
    virtual CommanderTypes CommanderType() const = 0;

    /// Told at every change of commander, whether it drives the character from now on.
    virtual void SetInCommand(bool isInCommand) { SetEnabled(isInCommand); }

    using AgentRole = IMatchPlayer::AgentRole;
    /// For a learning agent: what it does in this match, and where its choices begin.
    virtual void SetAgentRole(AgentRole role) {}
    virtual void SeedAgent(int32_t seed) {}
    /// For reports and recordings.
    struct AgentState
    {
        bool IsActing = false;
        bool IsLearning = false;
        bool IsGraphAgeEnabled = false;
        bool IsRLEnabled = false;
        /// The bytes of its two halves, "(1200;800)"; empty for an agent that knows nothing.
        std::string Knowledge;
        /// Where that came from: the file, and for whom.
        std::string FileName;
        std::string FileParent;
    };
    virtual std::optional<AgentState> DescribeAgent() const { return std::nullopt; }

    /// Every match starts without what a lesson has changed.
    virtual void ResetModifiers() {}
    /// A practice match begins.
    virtual void StartTraining() {}

    /// The ball is about to be hit and no shot point is set: the last moment to set one. `sinceLastHit`: seconds since
    /// the character's last own hit.
    virtual void ProvideShotPoint(float sinceLastHit) {}

    /// Of the swipe that is being drawn; none otherwise.
    virtual ShotTypes LastShotType() const { return ShotTypes::None; }
    /// The local player's swipe has become one for another shot.
    static inline StaticEvent<const SetHitPointEventArgs&> ChangeShotType_E;

    /// Why fingers move nobody, or hit nothing, for a while.
    enum class Silence
    {
        PointIsOver,
        Serving,
        Simulation
    };
    Reasons<Silence> NoMovePoints;
    Reasons<Silence> NoHitPoints;

    /// Every move command, first to those who may still change it, then to those who follow it.
    static inline StaticEvent<SetMovePointCommandEventArgs&> PrepareSetMovePointCommand_E;
    static inline StaticEvent<SetMovePointCommandEventArgs&> SetMovePointCommand_E;
};

} // namespace Orvanne::Kestrune
