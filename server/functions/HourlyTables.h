#pragma once

#include "game/competitions/HourlyLeaderboardData.h"

#include <optional>

namespace Orvanne::Kestrune {

class Call;
class StoredMatchStatistics;
struct StartedMatch;

// The table of the hour, in which the player meets simulated matches of others. The game shows its own copy; the prize
// is paid by the server's, which has gone the same way.

/// None before the first one, and after its prize.
std::optional<HourlyLeaderboardData> FindHourlyTable(Call& call);
void KeepHourlyTable(Call& call, const HourlyLeaderboardData& table);
/// A new hour, unless this one's has begun. `participants`: as the game gets them.
void BeginHourlyTable(Call& call, const std::vector<LeaderboardRecord>& participants);
void AddHourlyPoints(Call& call, const StartedMatch& match, const StoredMatchStatistics& result);
/// The place that gets a prize, once its hour is over; 0 when none does. The next table may begin then.
int TakeHourlyPlace(Call& call);

} // namespace Orvanne::Kestrune
