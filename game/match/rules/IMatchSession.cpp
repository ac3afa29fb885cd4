/*
 * Reads the local player's experience from the statistics in his profile; without a profile all
 * counts are 0 and the win rate stays empty.
 */
#include "game/match/rules/IMatchSession.h"

#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune {

IMatchSession::Experience IMatchSession::PlayerExperience() const
{
    std::shared_ptr<PlayerData> player = LocalPlayer();
    if (!player) {
        return {};
    }
    const PlayerStatistics& statistics = player->Statistics;
    return {statistics.MatchesPlayed(), statistics.LeagueMatchesPlayed, statistics.TrainingMatchesPlayed,
            statistics.WinRate()};
}

} // namespace Orvanne::Kestrune
