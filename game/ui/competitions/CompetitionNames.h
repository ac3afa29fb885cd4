#pragma once

#include <cstdint>
#include <string>

namespace Orvanne::Kestrune {

class LeagueFixtures;
struct HistoryRecord;

/// The drawing of the cup for a place; nothing for places without one. Leagues have three, tournaments two.
std::string CupIcon(int place, int cups = 3);

std::string NameOf(const HistoryRecord& record);
/// "2nd place"; a tournament that he lost before its final tells how far he came: "Quarterfinal".
std::string PlaceIn(const HistoryRecord& record);
/// "Semifinal", "Round 1".
std::string RoundName(int round, int rounds);
/// "Advanced league · Match 3": where the player has played it.
std::string CompetitionOf(const LeagueFixtures& match);
/// "7 : 5", or that he has left the match.
std::string ResultOf(const LeagueFixtures& match);
/// "24:10", for less than an hour.
std::string ClockText(int64_t milliseconds);

} // namespace Orvanne::Kestrune
