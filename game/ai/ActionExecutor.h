#pragma once

#include "engine/math/Random.h"
#include "game/ai/TennisActionExt.h"
#include "game/replay/format/GameFrame.h"

#include <deque>
#include <optional>

namespace Orvanne::Kestrune {

/// Turns one decision of an agent into what its character does, each thing in its own step: the places on its way, a
/// walk to where it serves from, a power shot before the stroke. Where the agent had no answer, a plain one stands in.
class ActionExecutor
{
public:
    struct Config
    {
        bool UseForcedServes = false;
        bool UseForcedMoves = false;
        bool UseForcedShots = false;
        /// Straight to the target.
        bool DisableRecoveryMidpoints = false;
    };

    ActionExecutor() = default;
    explicit ActionExecutor(Config config) : _config(config) {}
    void SetSeed(int32_t seed) { _random.SetSeed(seed); }
    /// A shot that stands in goes away from the opponent, instead of to either side.
    bool IsDynamicShotActionFallback = false;

    /// In place of what was still to be done. `delay`: more steps before a recovery.
    void Reset(TennisActionExt action, const PlayerFrame& player, const PlayerFrame& opponent, int32_t frameNumber,
               int32_t delay);
    void Clear();
    /// A decision is being carried out: no other is needed.
    bool IsInitialized() const { return _isExecuting; }
    /// What the character does now. Its next state of the game ends everything.
    std::optional<TennisAction> Execute(const PlayerFrame& player, int32_t frameNumber);

private:
    struct Step
    {
        TennisAction Action;
        /// From the decision.
        int32_t Delay = 0;
    };

    void Queue(const TennisAction& action, int32_t delay = 0) { _queue.push_back({action, delay}); }
    void Expand(TennisActionExt& action, const PlayerFrame& player, const PlayerFrame& opponent);
    void Walk(const TennisActionExt& action, const TennisAction& last, GameStates state);
    TennisAction AutomaticServe(const PlayerFrame& player);
    TennisAction FallbackShot(const PlayerFrame& player, const PlayerFrame& opponent);

    Config _config;
    UniformRandom _random;
    std::deque<Step> _queue;
    bool _isExecuting = false;
    GameStates _previousState = GameStates::NotInGame;
    int32_t _startFrame = 0;
    int32_t _lastShotFrame = 0;
};

} // namespace Orvanne::Kestrune
