#pragma once

#include "engine/runtime/Event.h"
#include "game/match/rules/HiddenHelp.h"
#include "game/terms/PlayerCourtSides.h"

#include <array>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class Judge;
struct GoalEventArgs;
struct Score;
struct SetMovePointCommandEventArgs;

/// How an opponent may weaken himself. They come in turns.
enum class ReductionType
{
    Recovery,
    Responce,
    ForcedOut,
    ForcedClose
};

/// Helps new and weak players without telling them. After lost points the opponent recovers badly, answers slowly, hits
/// out or close to the player, and some of the player's shots can't miss. The opponent's own code asks before each of
/// these.
class GameplayDifficultyTunningController
{
public:
    explicit GameplayDifficultyTunningController(Judge& judge);

    /// Decides by the player's record whether he gets help in this match.
    void SubscribeAndInit(MatchTypes type);
    void Unsubscribe() { _subscriptions.clear(); }
    void Reset();
    void OnNewServe();
    void OnGoal(const GoalEventArgs& args);
    void UpdateMatchScore(PlayerCourtSides side);

    bool IsOn() const;
    /// True grants it and moves on to the next kind. At most one in two seconds.
    bool CanUseReduction(ReductionType type);
    /// For the developers' view: what came of it.
    void WasUsage(ReductionType type, const std::string& info);
    /// Asked for each new shot of the player; draws a random number.
    bool CanBottomNeverMiss();

    // The opponent doesn't run back to where he should.
    bool IsWeakRecoveryUsedInMatch() const
    {
        return _isWeakOpponentRecovery && (_help.HasWeakRecovery || IsConstantWeakRecovery);
    }
    /// For every command, whoever gives it: a developer's switch.
    bool IsConstantWeakRecovery = false;
    /// The last recovery was aimed too far to the side, and was corrected.
    bool IsBottomCharacterFaultRecovery() const { return _isBottomFaultRecovery; }
    bool IsTopCharacterFaultRecovery() const { return _isTopFaultRecovery; }

    const HiddenHelp& Help() const { return _help; }
    /// How often each help was given in this match.
    struct Uses
    {
        std::array<int, 4> Reductions = {};
        int WeakRecoveries = 0;
        int FaultRecoveries = 0;
        int SafeShots = 0;
    };
    const Uses& UsesInMatch() const { return _uses; }

    // Developers watch it.
    bool IsDevUI = false;
    Event<const std::string&> DevEvent_e;
    std::string GetLog() const;

private:
    void OnPrepareMove(SetMovePointCommandEventArgs& args);
    void OnHit(PlayerCourtSides side);
    void HelpInFirstMatch(const Score& score);
    bool IsPauseOver() const;
    void UpdateDevLog();

    Judge& _judge;
    std::vector<Subscription> _subscriptions;

    HiddenHelp _help;
    int _lostPointsInRow = 0;
    bool _isWeakOpponentRecovery = false;
    bool _canFixFaultRecovery = false;
    bool _isWeakRecoveryUsed = false;
    bool _isBottomFaultRecovery = false;
    bool _isTopFaultRecovery = false;

    bool _isAllowedByJudge = false;
    /// Goes on from match to match.
    int _nextReduction = 0;
    /// Points won in a row by the local player; negative when the opponent won them.
    int _lastPointsCounter = 0;
    float _lastTimeUsage = 0.0f;
    bool _wasOnceOut = false;
    bool _canBottomNeverMiss = false;
    std::array<std::string, 4> _devStates;
    Uses _uses;
};

} // namespace Orvanne::Kestrune
