#pragma once

#include "game/data/profile/StoredMatchStatistics.h"
#include "game/data/rules/MatchResults.h"
#include "server/players/PlayerNotes.h"

namespace Orvanne::Kestrune {

class Call;

// From the start of a match to its result. The player pays at the start, and what he may win is fixed there.

/// He can't choose a victim: an opponent whose rating lies too far away counts as one at the bound, and whom he has
/// chosen himself again and again is never worth more than his like.
StartedMatch NoteStart(Call& call, MatchTypes type, std::string fixture, const std::string& opponentId);
void PayForStart(Call& call, MatchTypes type, TrainingType training = TrainingType::None, bool isForAdvert = false);

/// What a game tells of a match. One that can't have been played so counts as canceled: lost, and without reward.
StoredMatchStatistics ReadResult(Call& call, const StartedMatch& match);
StoredMatchStatistics CanceledResult();

struct CountedMatch
{
    MatchOutcome Outcome;
    /// Of the league that it has ended.
    RewardData LeaguePrize;
    int OldRating = 0;
    int OldMaxRating = 0;
    int OldSeasonRating = 0;
    int OldOpponentRating = 0;
    int OpponentRating = 0;
    /// The next one has begun.
    bool IsLeagueOver = false;

    /// In the form in which all results are answered.
    JsonDictionary Write(const PlayerData& player) const;
};
/// The match is over, and with it perhaps his league or tournament. `report`: for a referee, if he is to judge it.
CountedMatch CountMatch(Call& call, StartedMatch match, const StoredMatchStatistics& result, Json report = {});

} // namespace Orvanne::Kestrune
