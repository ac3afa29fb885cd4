/*
 * Declares the messages that open a match, save its result, and store or ask for files. Each
 * request carries the server function's name as a constant, its arguments as fields, a Response
 * type to read the answer into, and a Describe that ties the fields to their keys. Start requests
 * are built from the match at hand, save requests from its stored statistics. The save requests
 * share one base, and those for fixtures and tournaments also sign the result with the fixture's
 * id.
 */
#pragma once

#include "game/backend/FileRef.h"
#include "game/data/profile/PlayerCurrency.h"
#include "game/data/profile/PlayerStatistics.h"
#include "game/data/profile/StoredMatchStatistics.h"

namespace Orvanne::Kestrune {

// Forward declarations are enough here, since the constructors take these types by reference; the
// source that defines the constructors needs the full headers.
class LeagueFixtures;
class MatchInfo;
class PlayerData;

// What the game asks of the server around a match: each record is one function with its arguments, and names the kind
// of answer that it gets.

// Starts. The server takes the price.

struct StartFixtureRequest
{
    static constexpr const char* Function = "OnFixtureStarted";
    using Response = Json;

    StartFixtureRequest(const MatchInfo& match, const LeagueFixtures& fixture);

    std::string FixtureId;
    // Optional, so that a match without a number of sets can be told from one with 0. The same
    // holds for the games, and in the other start requests.
    std::optional<int32_t> SetsCount;
    std::optional<int32_t> GamesCount;
    std::string OpponentId;

    static void Describe(Fields& fields);
};

struct StartFriendlyMatchRequest
{
    static constexpr const char* Function = "OnFriendlyStarted";
    using Response = Json;

    explicit StartFriendlyMatchRequest(const MatchInfo& match);

    std::optional<int32_t> SetsCount;
    std::optional<int32_t> GamesCount;

    static void Describe(Fields& fields);
};

// The quick match's request has no fixture id to send; the answer brings one. Currency is
// optional, so an answer without it differs from one with zero amounts.
struct StartQuickMatchResponse
{
    std::optional<PlayerCurrency> Currency;
    std::string FixtureId;

    static void Describe(Fields& fields);
};

struct StartQuickMatchRequest
{
    static constexpr const char* Function = "OnQMStarted";
    using Response = StartQuickMatchResponse;

    explicit StartQuickMatchRequest(const MatchInfo& match);

    std::optional<int32_t> SetsCount;
    std::optional<int32_t> GamesCount;
    std::string OpponentId;
    bool ForAds = false;

    static void Describe(Fields& fields);
};

struct StartTournamentMatchRequest
{
    static constexpr const char* Function = "OnTMStarted";
    using Response = Json;

    StartTournamentMatchRequest(const MatchInfo& match, const LeagueFixtures& fixture);

    std::string FixtureId;
    std::optional<int32_t> SetsCount;
    std::optional<int32_t> GamesCount;

    static void Describe(Fields& fields);
};

struct StartTrainingRequest
{
    static constexpr const char* Function = "OnTrainingStarted";
    using Response = Json;

    explicit StartTrainingRequest(const MatchInfo& match);

    std::optional<int32_t> SetsCount;
    std::optional<int32_t> GamesCount;
    std::string TrainingType;
    bool IsTutorial = false;

    static void Describe(Fields& fields);
};

// Results.

/// What the match brought.
struct SaveMatchResponse
{
    PlayerStatistics PlayerStats;
    // The ratings are plain numbers that start at 0, so one that was never filled in looks like a
    // rating of 0. FixtureStatus is optional and can tell the two apart.
    int32_t OldEloRating = 0;
    int32_t OpponentEloRating = 0;
    int32_t OpponentOldEloRating = 0;
    RewardData Reward;
    int32_t RatingReward = 0;
    std::optional<int32_t> FixtureStatus;
    /// After the league's last match; `PlayerData::ParseNextLeague` reads it.
    Json NextLeague;

    static void Describe(Fields& fields);
};

// Holds what the saved matches have in common. Describe is static, not virtual: a derived record
// that declares its own hides this one and has to see to the shared fields itself, or the score
// and the statistics would be missing from its message.
struct AbstractSaveMatchRequest
{
    using Response = SaveMatchResponse;

    explicit AbstractSaveMatchRequest(const StoredMatchStatistics& statistics);

    StoredMatchStatistics MatchStats;
    int32_t Score0 = 0;
    int32_t Score1 = 0;
    /// Seconds.
    float MatchTime = 0.0f;

    static void Describe(Fields& fields);

protected:
    // Protected, because the base has no fixture id of its own: a derived record that has one
    // passes it in together with the time.
    std::string SignResult(const std::string& fixtureId, int64_t timestamp) const;
};

struct SavePlayedFixtureRequest : AbstractSaveMatchRequest
{
    static constexpr const char* Function = "SavePlayedFixture";

    // The player is needed for ForcePlace, which depends on the other fixtures of his league. In
    // the test, three wins before the last match give place 4 if that match is won and 5 if it is
    // lost; for an earlier match the place stays unset.
    SavePlayedFixtureRequest(const PlayerData& player, const LeagueFixtures& fixture,
                             const StoredMatchStatistics& statistics, bool hadHelp = false);

    std::string FixtureId;
    std::string OpponentId;
    /// Where the player ends in his league, after its last match.
    std::optional<int32_t> ForcePlace;
    /// The player had hidden help.
    bool NotUpdateOpponentElo = false;

    // The first parameter is the player's id, as in the signatures of ProfileRequests.h. It has no
    // name because a match result is signed by its fixture's id and the time.
    std::string CalculateSignature(std::string_view, int64_t time) const { return SignResult(FixtureId, time); }
    static void Describe(Fields& fields);
};

struct SavePlayedTournamentRequest : AbstractSaveMatchRequest
{
    static constexpr const char* Function = "SavePlayedTM";

    SavePlayedTournamentRequest(const PlayerData& player, const LeagueFixtures& fixture,
                                const StoredMatchStatistics& statistics);

    std::string FixtureId;
    std::string OpponentId;
    /// It was the final, and he has won it.
    bool ForceFirstPlace = false;

    std::string CalculateSignature(std::string_view, int64_t time) const { return SignResult(FixtureId, time); }
    static void Describe(Fields& fields);
};

// Adds no fields, so it takes over the base's constructor, Response and Describe as they are.
struct SavePlayedFriendlyRequest : AbstractSaveMatchRequest
{
    static constexpr const char* Function = "SavePlayedFriendly";
    using AbstractSaveMatchRequest::AbstractSaveMatchRequest;
};

struct SavePlayedTrainingRequest : AbstractSaveMatchRequest
{
    static constexpr const char* Function = "SavePlayedTraining";

    SavePlayedTrainingRequest(std::string trainingId, const StoredMatchStatistics& statistics);

    std::string TrainingId;

    static void Describe(Fields& fields);
};

// Names the opponent and no fixture, so it has no fixture id to give to SignResult.
struct SaveQuickMatchRequest : AbstractSaveMatchRequest
{
    static constexpr const char* Function = "SavePlayedQM";

    SaveQuickMatchRequest(const MatchInfo& match, const StoredMatchStatistics& statistics);

    std::string OpponentId;

    static void Describe(Fields& fields);
};

// Files.

struct SaveRecordingForFixtureRequest
{
    static constexpr const char* Function = "SaveRecordingForFixture";
    using Response = Json;

    std::string FixtureId;
    std::string OpponentId;
    FileRef Recording;
    int32_t PlayerScore = 0;
    int32_t OpponentScore = 0;
    bool IsTieBreak = false;
    std::optional<int32_t> HighlightRating;
    bool NoRecordingForOpponent = false;
    int32_t Format = 0;
    std::string MatchType;
    int32_t TotalMatches = 0;
    int32_t RatedMatches = 0;
    int32_t TheseMatches = 0;
    bool IsVictory = false;
    std::string Platform;

    static void Describe(Fields& fields);
};

/// A file in a list of the server's.
struct FileInfo
{
    std::string FileName;
    std::string Url;
    /// Unix milliseconds.
    int64_t Timestamp = 0;

    /// The newest first.
    bool operator<(const FileInfo& other) const { return Timestamp > other.Timestamp; }
    static void Describe(Fields& fields);
};

/// By login or id, or by the player's name.
struct GetGameFilesRequest
{
    static constexpr const char* Function = "GetUserGameFiles";
    using Response = std::vector<FileInfo>;

    // Both are optional because a search goes by one of them. The record itself doesn't enforce
    // that, so the caller has to fill in the right one.
    std::optional<std::string> Login;
    std::optional<std::string> Name;
    int32_t Limit = 0;

    static void Describe(Fields& fields);
};

/// Matches that the simulation shall play.
struct GetServerPlayFixturesRequest
{
    static constexpr const char* Function = "GetServerPlayFixtures";
    using Response = Json;

    std::optional<std::string> Label;

    // WriteNulls keeps the key in the message when there is no label: it then goes out as null.
    static void Describe(Fields& fields) { fields("Label", &GetServerPlayFixturesRequest::Label).WriteNulls(); }
};

} // namespace Orvanne::Kestrune
