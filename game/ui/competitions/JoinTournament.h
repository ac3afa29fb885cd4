#pragma once

#include <memory>

namespace Orvanne::Kestrune {

class TournamentScheduleRecord;

/// The player pays and enters: his club moves to where the tournament is played, and the league window shows its
/// bracket. Who can't pay hears what is missing; a refusal leaves everything as it was.
void JoinTournament(std::shared_ptr<const TournamentScheduleRecord> tournament);

} // namespace Orvanne::Kestrune
