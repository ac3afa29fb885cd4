/*
 * Judges the stakes of a match from its concrete type, found by dynamic_cast; a match of another
 * type is neither a final nor a league victory.
 */
#include "game/match/rules/Occasion.h"

#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/rules/LeagueMatchInfo.h"
#include "game/match/rules/TournamentMatchInfo.h"

#include <algorithm>
#include <limits>

namespace Orvanne::Kestrune {

int Occasion::RoundsLeft(const MatchInfo& match)
{
    const auto* round = dynamic_cast<const TournamentMatchInfo*>(&match);
    // Rounds count up to the final: of 4 rounds, round 4 leaves 0 and round 3 leaves 1. The
    // largest int keeps other matches out of both comparisons.
    return round && round->Tournament ? round->Tournament->Tournament->Rounds - round->Round
                                      : std::numeric_limits<int>::max();
}

bool Occasion::IsLeagueVictory(const MatchInfo& match, PlayerCourtSides winner)
{
    const auto* day = dynamic_cast<const LeagueMatchInfo*>(&match);
    if (!day || !day->League() || !day->IsLastRound() || !match.PlayerData || !IsBottom(winner)) {
        return false;
    }
    constexpr int mostLost = 2;
    const auto& fixtures = day->League()->Fixtures;
    // Fixtures not yet played are no losses; two lost ones still pass, a third does not.
    auto isLost = [](const auto& fixture) { return fixture->IsPlayed() && !fixture->IsVictory(); };
    return std::count_if(fixtures.begin(), fixtures.end(), isLost) <= mostLost;
}

} // namespace Orvanne::Kestrune
