/*
 * Decides when the local player gets hidden help and carries part of it out. Each match start
 * clears the state and picks the help, points then move two separate counters, and IsOn joins the
 * result with the pause between uses. The opponent's code asks CanUseReduction for its turn, while
 * bad recoveries are made here, by rewriting the target of a move command before it is carried
 * out.
 */
#include "game/match/rules/GameplayDifficultyTunningController.h"

#include "engine/data/Format.h"
#include "engine/math/Random.h"
#include "engine/runtime/Time.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"

#include <cmath>
#include <limits>

namespace Orvanne::Kestrune {

GameplayDifficultyTunningController::GameplayDifficultyTunningController(Judge& judge) : _judge(judge) {}

void GameplayDifficultyTunningController::SubscribeAndInit(MatchTypes type)
{
    // Without this, a second start would leave two sets of listeners, and each command would be
    // handled twice.
    Unsubscribe();
    Reset();
    _isAllowedByJudge = false;
    _wasOnceOut = false;
    _lastPointsCounter = 0;
    // A match must go alike whatever was played before.
    _nextReduction = 0;
    // Minus infinity plus the pause is still minus infinity, so IsPauseOver holds from the start
    // and no use in an earlier match delays this one.
    _lastTimeUsage = -std::numeric_limits<float>::infinity();
    _uses = {};
    _help = {};
    _canFixFaultRecovery = false;
    OnNewServe();
    // Stands before the return below because the first tutorial match needs it, and because other
    // matches must have the flag cleared.
    HelpInFirstMatch(_judge.Score());
    // Matches of the league that are played without the players are nobody's to help.
    if (IsLesson(type) || type == MatchTypes::Server) {
        return;
    }

    const auto& match = _judge.CurrentOrPreviousMatch();
    // Help recorded with the match goes before what the player's record would give him now.
    _help = match && match->RecordedHelp ? *match->RecordedHelp : HiddenHelp::For(type);
    _canFixFaultRecovery = !IsFreePractice(type);
    _subscriptions.push_back(
        CharacterCommander::PrepareSetMovePointCommand_E.Add([this](auto& args) { OnPrepareMove(args); }));
    _subscriptions.push_back(CharacterGameBehaviour::HitBall_E.Add([this](auto& args) { OnHit(args.ShotFromSide); }));

    UpdateDevLog();
}

// Clears only what OnGoal counts towards weak recoveries. The allowance, the turn and the numbers
// of uses stay until SubscribeAndInit.
void GameplayDifficultyTunningController::Reset()
{
    _lostPointsInRow = 0;
    _isWeakOpponentRecovery = false;
}

void GameplayDifficultyTunningController::OnNewServe()
{
    _isBottomFaultRecovery = false;
    _isTopFaultRecovery = false;
    if (IsDevUI) {
        _devStates = {};
    }
}

void GameplayDifficultyTunningController::OnGoal(const GoalEventArgs& args)
{
    using enum GoalReasonTypes;
    if (IsTop(args.GoalOfPlayer)) {
        // Two lost points in a row switch weak recoveries on. A point won restarts the count but
        // leaves them on until Reset.
        if (++_lostPointsInRow >= 2) {
            _isWeakOpponentRecovery = true;
        }
        // Once set it lasts for the whole match; CanBottomNeverMiss gives nothing before it.
        _wasOnceOut |= args.GoalReason == BounceOutOfCourt || args.GoalReason == BounceOutOfServeArea ||
                       args.GoalReason == SecondBounceOutOfCourt || args.GoalReason == BallOutOfGameArea;
    } else if (IsBottom(args.GoalOfPlayer)) {
        _lostPointsInRow = 0;
    }
    HelpInFirstMatch(args.Score);
}

/// His shots stay in until he leads by two points.
void GameplayDifficultyTunningController::HelpInFirstMatch(const Score& score)
{
    const MatchInfo* match = _judge.CurrentOrPreviousMatch().get();
    if (IMatchPlayer* bottom = _judge.GetPlayer(PlayerCourtSides::BottomPlayer)) {
        // Set anew after each point, so it can come back: off at 2:0, on again at 2:1.
        bottom->SetIsNeverMiss(match && match->IsFirstTutorialMatch &&
                               !score.IsCharacterLeadingWithPoints(PlayerCourtSides::BottomPlayer, 2));
    }
}

// Keeps a signed run of points and switches help with a gap between on and off. Points lost, won,
// won, won give -1, 1, 2, 3: with LostPointsToTurnOn at -1, help starts at the first, survives the
// next two and ends at 3.
void GameplayDifficultyTunningController::UpdateMatchScore(PlayerCourtSides side)
{
    if (IsTop(side)) {
        _lastPointsCounter = _lastPointsCounter < 0 ? _lastPointsCounter - 1 : -1;
    } else if (IsBottom(side)) {
        _lastPointsCounter = _lastPointsCounter > 0 ? _lastPointsCounter + 1 : 1;
    }
    if (_lastPointsCounter <= _help.LostPointsToTurnOn) {
        _isAllowedByJudge = true;
    } else if (_lastPointsCounter >= 3) {
        _isAllowedByJudge = false;
    }
}

bool GameplayDifficultyTunningController::IsPauseOver() const
{
    constexpr float pause = 2.0f;
    return Time::Now() > _lastTimeUsage + pause;
}

bool GameplayDifficultyTunningController::IsOn() const
{
    const MatchInfo* match = _judge.CurrentOrPreviousMatch().get();
    return _help.HasReductions && _isAllowedByJudge && IsPauseOver() && match && !match->IsNetworked;
}

// Granting changes the state, so it should be asked only when the opponent is ready to act on it.
// A kind that is refused keeps its turn: while ForcedOut waits for a second lost point in a row,
// those behind it wait too.
bool GameplayDifficultyTunningController::CanUseReduction(ReductionType type)
{
    bool isGranted = IsOn() && type == static_cast<ReductionType>(_nextReduction) &&
                     (type != ReductionType::ForcedOut || _lastPointsCounter <= -2);
    if (isGranted) {
        _devStates[_nextReduction] = "wasn't use";
        _lastTimeUsage = Time::Now();
        ++_uses.Reductions[_nextReduction];
        // After the last kind, (3 + 1) % 4 leads back to 0. _devStates must therefore have one
        // entry for each ReductionType.
        _nextReduction = (_nextReduction + 1) % static_cast<int>(_devStates.size());
        _judge.MatchStatistics()->MatchReducedDifficulty = true;
    }
    UpdateDevLog();
    return isGranted;
}

void GameplayDifficultyTunningController::WasUsage(ReductionType type, const std::string& info)
{
    _devStates[static_cast<size_t>(type)] = Format("Use {0}. {1}", type, info);
    UpdateDevLog();
}

bool GameplayDifficultyTunningController::CanBottomNeverMiss()
{
    // The number is drawn only when the first two conditions hold; another order would change how
    // many numbers are taken from the shared source.
    _canBottomNeverMiss = IsOn() && _wasOnceOut && UniformRandom::Shared().Value() <= 0.4f;
    _uses.SafeShots += _canBottomNeverMiss;
    return _canBottomNeverMiss;
}

// A hit ends the run that was corrected, so the mark is dropped for the side that has hit.
void GameplayDifficultyTunningController::OnHit(PlayerCourtSides side)
{
    (IsBottom(side) ? _isBottomFaultRecovery : _isTopFaultRecovery) = false;
}

void GameplayDifficultyTunningController::OnPrepareMove(SetMovePointCommandEventArgs& args)
{
    constexpr float maxDistanceForRecoveryToCenterAxis = 2.5f;
    _isWeakRecoveryUsed = false;
    const IMatchPlayer* player = _judge.GetPlayer(args.CourtSide);
    if (!player) {
        return;
    }
    bool isAgent = args.CommandSource == CommanderTypes::PluginAI;
    bool isServing = player->GameState() == GameStates::ServePreparation;
    const PlayerData* profile = player->Profile();
    // Only for an opponent run by an AI and without a FacebookId, in about seven of ten
    // recoveries. The developer's switch and the forced flag below skip all these conditions.
    bool isWeak = IsTop(args.CourtSide) && IsWeakRecoveryUsedInMatch() && (!profile || profile->FacebookId.empty()) &&
                  (isAgent || args.CommandSource == CommanderTypes::WallAI) && !isServing &&
                  UniformRandom::Shared().Value() >= 0.3f;
    if (isWeak || IsConstantWeakRecovery || args.IsForseWeakRecovery) {
        // One step of the way.
        args.Position = player->Position() + (args.Position - player->Position()).Normalized();
        args.Position.y = 0.0f;
        _isWeakRecoveryUsed = true;
        ++_uses.WeakRecoveries;
    } else if (_canFixFaultRecovery && isAgent && std::fabs(args.Position.x) > maxDistanceForRecoveryToCenterAxis &&
               !isServing && player->GameState() != GameStates::PrepareReceiveServe && !player->IsRemote()) {
        (IsBottom(args.CourtSide) ? _isBottomFaultRecovery : _isTopFaultRecovery) = true;
        ++_uses.FaultRecoveries;
        // A spot just beside the centre axis, on the side where the player stands and at his
        // present depth. From x = 2, a target at x = -3 becomes 0.35; a player at exactly 0 gets
        // -0.35.
        args.Position = {player->Position().x > 0.0f ? 0.35f : -0.35f, 0.0f, player->Position().z};
    }
}

std::string GameplayDifficultyTunningController::GetLog() const
{
    std::string log =
        _help.HasReductions ? Format("\nnextType : {0}", static_cast<ReductionType>(_nextReduction)) : "\nnextType : ";
    log += "\n----------";
    for (size_t type = 0; type < _devStates.size(); ++type) {
        log += Format("\n{0}: {1}", static_cast<ReductionType>(type), _devStates[type]);
    }
    return log + Format("\n----------\nisOn : {0}\nisAllowToUseByStatistics : {1}\nisAllowToUseByTimer : "
                        "{2}\nlastTimeUsage : {3}"
                        "\nlastPointsCounter : {4}\n----------\nCanBottomNeverMiss : {5}\nonceOutWas : {6}\n----------"
                        "\nIs Match Can Have Weak Recovery: {7}\nIs Week Recovery: {8}\nIs Week Recovery used: {9}",
                        IsOn(), _help.HasReductions, IsPauseOver(), _lastTimeUsage, _lastPointsCounter,
                        _canBottomNeverMiss, _wasOnceOut, _help.HasWeakRecovery, _isWeakOpponentRecovery,
                        _isWeakRecoveryUsed);
}

void GameplayDifficultyTunningController::UpdateDevLog()
{
    if (IsDevUI) {
        DevEvent_e.Invoke(GetLog());
    }
}

} // namespace Orvanne::Kestrune
