/*
 * Binds the results of finished leagues and tournaments to their document keys. A tournament
 * carries its end as EndTS, in milliseconds. A league has no such key: its EndTime is worked out
 * from FirstDayUS, DayLengthInSec and MaxDays, so it depends on those three being read.
 */
#include "game/data/profile/LeagueResult.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void LeagueResult::Describe(Fields& fields)
{
    using Result = LeagueResult;
    fields("id", &Result::ID);
    fields("ClGames", &Result::ClGames);
    fields("DayLengthInSec", &Result::DayLengthInSec);
    fields("DurSec", &Result::DurSec);
    fields("FirstDayUS", &Result::FirstDayUS);
    fields("Games", &Result::Games);
    fields("Loses", &Result::Loses);
    fields("MaxDays", &Result::MaxDays);
    fields("Points", &Result::Points);
    fields("Wins", &Result::Wins);
    fields("Place", &Result::Place);
    fields("Level", &Result::Level);
}

void TournamentResult::Describe(Fields& fields)
{
    using Result = TournamentResult;
    fields("id", &Result::ScheduledTournamentId);
    fields("Place", &Result::Position);
    fields("EndTS", &Result::EndTime);
    fields("Level", &Result::Level);
}

} // namespace Orvanne::Kestrune
