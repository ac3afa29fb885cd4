/*
 * Binds the settings of the simulated hourly participants, and the rewards for places, to their
 * names in the data.
 */
#include "game/data/tables/HourlyLeaderboardParameters.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void HourlyLeaderboardParameters::Describe(Fields& fields)
{
    using Parameters = HourlyLeaderboardParameters;
    fields("winChance", &Parameters::WinChanceCurve);
    fields("stopChance", &Parameters::StopPlayingChance);
    // As the upper bound is excluded, 2 and 5 allow 2, 3 or 4 matches.
    fields("minMatchesBeforeStop", &Parameters::MinMatchesBeforeStop);
    fields("maxMatchesBeforeStop", &Parameters::MaxMatchesBeforeStop);
    fields("minMatchesToStart", &Parameters::MinMatchesToStartPlay);
    fields("maxMatchesToStart", &Parameters::MaxMatchesToStartPlay);
}

void HourlyLeaderboardReward::Describe(Fields& fields)
{
    // With entries for leagues 1 and 5 at the same place, leagues 1 to 4 use the first.
    fields("league", &HourlyLeaderboardReward::LeagueLvl);
    fields("place", &HourlyLeaderboardReward::Place);
    fields("reward", &HourlyLeaderboardReward::RewardSet);
}

} // namespace Orvanne::Kestrune
