#pragma once

#include "engine/data/Json.h"
#include "game/data/tables/RewardData.h"

namespace Orvanne::Kestrune {

class Call;
class StoredMatchStatistics;
struct CountedMatch;
struct MatchVerdict;
struct StartedMatch;

// A server can't see what is played. So where it has a referee, rated matches wait for him, and he plays them again.
// Nobody waits for him: the result counts at once, and what a match has brought that didn't come out so is taken back.

/// A match begins: the referee must know both players as they are now, whatever they buy or learn meanwhile.
void NoteMeeting(Call& call, const StartedMatch& match);
/// The rest that he must know: what the player did, and what he claims. None for a match that needs no referee.
Json ReportMatch(Call& call, const StartedMatch& match, const StoredMatchStatistics& result);
void KeepReport(Call& call, const StartedMatch& match, Json report, const CountedMatch& counted);

/// What goes back with a match, beside the rating that it has brought itself.
struct Gain
{
    RewardData Reward;
    int32_t Rating = 0;
    // By how much the player's highest ratings have risen.
    int32_t MaxRating = 0;
    int32_t SeasonRating = 0;

    static void Describe(Fields& fields);
};
/// A match brings more later: its reward again for an advert, or its tournament's prize.
void AddGain(Call& call, const std::string& matchId, const Gain& gain);

/// The one that has waited longest for a referee of that build; null when none does. Nobody else gets it: a match that
/// ends one referee must not end the next.
Json TakeReport(Call& call, const std::string& build);
/// The referee has to go before he has a verdict: the next one gets it.
void ReturnReport(Call& call, const std::string& playerId, const std::string& matchId);
/// `build`: the referee's.
void KeepVerdict(Call& call, const std::string& playerId, const std::string& matchId, const MatchVerdict& verdict,
                 const std::string& build);

} // namespace Orvanne::Kestrune
