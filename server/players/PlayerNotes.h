#pragma once

#include "game/data/rules/PartnerOffers.h"
#include "game/data/tables/RewardData.h"
#include "game/terms/MatchTypes.h"

#include <optional>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// A match that the player has begun and not saved yet. Times are Unix milliseconds.
struct StartedMatch
{
    MatchTypes Type = MatchTypes::None;
    Kestrune::TrainingType TrainingType = Kestrune::TrainingType::None;
    /// Empty for matches that have none.
    std::string Fixture;
    std::string Opponent;
    int32_t OpponentRating = 0;
    int64_t Time = 0;

    static void Describe(Fields& fields);
};

/// What the server remembers of a player beside his profile. Nobody else reads it, the player neither.
struct PlayerNotes
{
    /// Of the game, at the last log-in.
    int32_t ClientVersion = 0;

    // Matches.

    /// The last one of each kind.
    std::vector<StartedMatch> Started;
    /// Ids of those whom he was given for the next match: in the league, in his tournament.
    std::string LeagueOpponent;
    std::string TournamentOpponent;
    /// The last ones, the newest first.
    std::vector<std::string> MetOpponents;
    /// Of the last match, for as long as an advert can double it.
    std::optional<RewardData> LastReward;
    int64_t LastRewardTime = 0;
    /// With which match it goes back, if a referee says so.
    std::string LastRewardMatch;
    /// Of the last match that counts in the table of the hour.
    int32_t LastRatedPoints = 0;
    int64_t LastRatedPointTime = 0;
    /// The end of the last hour whose prize he has got.
    int64_t RewardedHour = 0;
    /// Since when his season is one that is still to come; 0 when it isn't.
    int64_t FutureSeasonSince = 0;

    // Counted each day.

    int64_t Day = 0;
    int32_t AdvertsToday = 0;
    int32_t EntriesToday = 0;
    int32_t ObjectsToday = 0;
    int32_t StrangeToday = 0;
    int64_t LastAdvertTime = 0;

    PartnerProgress Partners;

    /// Lately.
    bool HasMet(const std::string& opponent) const;
    StartedMatch* FindStarted(MatchTypes type);
    /// Takes the place of the last one of its kind.
    void Start(StartedMatch match);
    void Forget(MatchTypes type);
    /// What has happened has happened by now, whatever an earlier clock said. Gives whether something was to be mended.
    bool ForgetFuture(int64_t now);
    /// A new day starts the counts again.
    void BeginDay(int64_t now);

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
