/*
 * Keeps race points beside the usual score and names the leader from both. The score never ends
 * the match; the clock does.
 */
#include "game/match/rules/ESportMatchLogic.h"

#include "game/match/rules/MatchStatisticsData.h"

#include <algorithm>

namespace Orvanne::Kestrune {

void ESportMatchLogic::AddPlayerScore(PlayerCourtSides player, GoalReasonTypes reason, TimingState shotTiming,
                                      Score& score)
{
    // A perfect shot that forces an error brings 52 and costs the other player 2; he loses 3 if
    // the error was unforced. Totals may fall below zero.
    int won = 50;
    if (shotTiming == TimingState::Perfect) {
        won = 52;
    } else if (shotTiming == TimingState::Good || shotTiming == TimingState::LateGood) {
        won = 51;
    }
    int lost = IsUnforcedError(reason) ? 3 : 2;
    _bottomPlayerScore += IsTop(player) ? -lost : won;
    _topPlayerScore += IsTop(player) ? won : -lost;
    score.AddPointPlayerScore(player);
    // Remembered for the leader check, where the last scorer breaks a full tie.
    SetLastBall(LastBallStatusType::None, player);
}

PlayerCourtSides ESportMatchLogic::GetLeadingPlayer(const Score& score) const
{
    if (_bottomPlayerScore == _topPlayerScore) {
        PlayerCourtSides leader = score.GetLeadingPlayer();
        return leader == PlayerCourtSides::None ? LastBallPlayer() : leader;
    }
    return _bottomPlayerScore > _topPlayerScore ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
}

float ESportMatchLogic::GetRemainingTime(const MatchStatisticsData& statistics) const
{
    // Play may run past the limit: 125 seconds of 120 leave 0, not -5.
    return std::max(0.0f, _timeLimit - statistics.Duration);
}

} // namespace Orvanne::Kestrune
