#pragma once

#include "engine/data/Fields.h"

#include <map>
#include <memory>
#include <optional>

namespace Orvanne::Kestrune {

class LeagueFixtures;
class TournamentScheduleRecord;
class TournamentsData;

/// The tournament that the player is in.
class PlayerTournamentsData
{
public:
    /// Scheduled id; empty when he is in none.
    std::string CurrentTournament;
    /// Unix milliseconds.
    int64_t EndTime = 0;
    int32_t Level = 0;
    /// One a round.
    std::vector<std::shared_ptr<LeagueFixtures>> Fixtures;

    /// None when all are played, which is reported: the server ends a tournament with its last match.
    std::shared_ptr<LeagueFixtures> NextFixture() const;

    /// Null when he is in none.
    Json Write() const;
};

/// A player's history with one scheduled tournament. Dates are Unix milliseconds.
struct TournamentInstance
{
    std::string TournamentId;
    int32_t Attempts = 0;
    std::optional<int32_t> LastPlace;
    std::optional<int32_t> BestPlace;
    std::optional<int64_t> LastWinDate;
    std::optional<int64_t> LastGameDate;
    std::optional<int32_t> LastWinSeason;
    std::optional<int32_t> LastGameSeason;

    bool IsCompleted() const { return BestPlace == 1; }

    static void Describe(Fields& fields);
};

class PlayerTournaments
{
public:
    /// Made on first use.
    TournamentInstance& GetTournamentInstance(const TournamentScheduleRecord& record);
    /// None when the player never tried it.
    const TournamentInstance* Find(const TournamentScheduleRecord& record) const;
    const std::map<std::string, TournamentInstance>& All() const { return _tournamentsMap; }
    void Reset() { _tournamentsMap.clear(); }

    /// Never for an unlimited one.
    bool IsTournamentCompleted(const TournamentScheduleRecord& record) const;
    // 0 when there was none.
    int64_t GetTournamentTryTime(const TournamentScheduleRecord& record) const;
    int64_t GetTournamentWinTime(const TournamentScheduleRecord& record) const;
    int GetTournamentLastPlace(const TournamentScheduleRecord& record) const;
    std::optional<int32_t> GetTournamentTrySeason(const TournamentScheduleRecord& record) const;
    std::optional<int32_t> GetTournamentWinSeason(const TournamentScheduleRecord& record) const;

    /// Entries that the calendar doesn't have are logged and left out.
    void Read(const Json& json, const TournamentsData& calendar);

private:
    /// By scheduled id.
    std::map<std::string, TournamentInstance> _tournamentsMap;
};

} // namespace Orvanne::Kestrune
