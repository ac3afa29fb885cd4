#pragma once

#include "engine/data/Fields.h"

#include <string>
#include <utility>

namespace Orvanne::Kestrune {

/// What a player has won in one scheduled tournament. Times are Unix milliseconds.
struct TournamentCups
{
    int32_t GoldCups = 0;
    int32_t GoldLevel = 0;
    int32_t SilverCups = 0;
    int32_t SilverLevel = 0;
    int64_t GoldTimestamp = 0;
    int64_t SilverTimestamp = 0;

    static void Describe(Fields& fields);
};

class TournamentsStats
{
public:
    using Entry = std::pair<std::string, TournamentCups>;

    int TotalGoldCups() const;
    int TotalSilverCups() const;
    /// Made on first use.
    TournamentCups& GetStatsForTournament(const std::string& scheduledId);

    size_t Count() const { return _stats.size(); }
    auto begin() const { return _stats.begin(); }
    auto end() const { return _stats.end(); }

    void Read(const Json& json);
    Json Write() const;

private:
    /// In the order received.
    std::vector<Entry> _stats;
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
/// {"paris202605": {"G": 1, …}, …}
template <>
struct JsonForm<Kestrune::TournamentsStats>
{
    static void Read(const Json& json, Kestrune::TournamentsStats& value) { value.Read(json); }
    static Json Write(const Kestrune::TournamentsStats& value) { return value.Write(); }
};
} // namespace Orvanne
