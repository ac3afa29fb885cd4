#pragma once

#include "engine/runtime/Task.h"

#include <memory>

namespace Orvanne::Kestrune {

class PlayerData;
class TournamentScheduleRecord;

namespace Commands {

// Whom the player meets next, as the server chooses. He stands in the fixture when the task ends.
Task<std::shared_ptr<PlayerData>> FindLeagueOpponent();
Task<std::shared_ptr<PlayerData>> FindTournamentOpponent();
Task<std::shared_ptr<PlayerData>> FindTrainingOpponent();
/// In the next league match: somebody whom the game has chosen.
void Meet(const std::shared_ptr<PlayerData>& opponent);

Task<> JoinTournament(std::shared_ptr<const TournamentScheduleRecord> tournament);
/// The one that he is in, as the server has it.
Task<> UpdateTournament();

} // namespace Commands
} // namespace Orvanne::Kestrune
