#pragma once

#include "game/data/profile/StoredMatchStatistics.h"
#include "game/terms/MatchTypes.h"

namespace Orvanne::Kestrune {

class PlayerData;

// Numbers are stored.
enum class FixtureState
{
    NotPlayed,
    Played,
    Reserved
};

/// How an opponent was found.
enum class LastOpponentType
{
    No,
    LB,
    GR,
    FR,
    LR
};

/// A match to play or played, with its result. Side 0 owns it.
class LeagueFixtures
{
public:
    std::string id;
    std::string playerID_0;
    std::string playerID_1;
    /// Of the league, or the round of a tournament; from 1.
    int32_t day = 0;
    FixtureState status = FixtureState::NotPlayed;
    // Of the tiebreak, when one decided.
    int32_t score_0 = 0;
    int32_t score_1 = 0;
    std::string GameFileID;
    std::string replayUrl;
    /// Seconds.
    int32_t matchTime = 0;
    int32_t PlayedType = 0;
    MatchTypes MType = MatchTypes::Free;
    StoredMatchStatistics Stats;
    /// Of the client that played it.
    std::optional<int32_t> GameVersion;
    /// The player's agent played in his place, on the top side.
    bool IsAgentMatch = false;
    bool done = false;
    std::optional<int32_t> PlayerRating;
    /// The opponent, when he is known.
    std::shared_ptr<PlayerData> TopPlayer;
    LastOpponentType OpponentType = LastOpponentType::No;
    float OpponentWinrateFromLeaderboards = 0.0f;

    LeagueFixtures() = default;
    LeagueFixtures(std::string player, std::string opponent, MatchTypes type)
        : playerID_0(std::move(player)), playerID_1(std::move(opponent)), MType(type)
    {
    }

    bool IsPlayed() const { return status == FixtureState::Played; }
    bool IsVictory() const;
    bool IsLost() const;
    bool IsRecordingAvailable() const { return !replayUrl.empty(); }
    /// "2 : 1": sets, or the points of a tiebreak.
    std::string ScoreString() const;
    /// Today's game cannot play recordings of much older versions.
    void DropOldReplay();

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
