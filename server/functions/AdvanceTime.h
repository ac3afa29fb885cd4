#pragma once

#include "game/data/rules/Tournaments.h"

namespace Orvanne::Kestrune {

class Call;

/// What has become due since the player was last heard of: a tournament whose time is up, a season that has ended.
/// Messages tell him. False when nothing was.
bool AdvanceTime(Call& call);

/// After its last match, or when its time is up. A message brings the prize, but for one without a window after a
/// match: that comes with the match's result.
TournamentOutcome EndTournament(Call& call, bool isAfterMatch);
/// The match to which he owes his place, however he has left the next one. Empty when he has won none.
std::string LastWonRound(const PlayerData& player);
/// From the third place on there is none.
bool HasPrizeWindow(const TournamentOutcome& outcome);

} // namespace Orvanne::Kestrune
