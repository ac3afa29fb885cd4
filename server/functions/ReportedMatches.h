#pragma once

#include "engine/data/Json.h"

namespace Orvanne::Kestrune {

class Call;
class StoredMatchStatistics;
struct CountedMatch;
struct StartedMatch;

// A server can't see what is played. Where it has an account that plays matches for it, rated ones wait for a referee,
// who plays them again (`leagueplayer`, "Mode=Referee"). Nobody waits for him: the result counts at once, and what a
// match has brought that didn't come out so is taken back.

/// What the referee must know: both players as they are before the match counts, what the player did and what he
/// claims. None for a match that needs no referee.
Json ReportMatch(Call& call, const StartedMatch& match, const StoredMatchStatistics& result);
void KeepReport(Call& call, const StartedMatch& match, const Json& report, const CountedMatch& counted);

} // namespace Orvanne::Kestrune
