/*
 * Fills the messages that tell the server of a match's start and its result, and names the fields
 * of these and of the recording and file requests. Constructors copy what is needed out of the
 * match, the fixture and the statistics; the `Describe` methods tie each member to its key. The
 * save requests share a base that settles the scores first, so that derived constructors can use
 * them to decide on a forced place. Throughout, the player is the bottom side: `Score0` is his,
 * `Score1` the opponent's.
 */
#include "game/backend/MatchRequests.h"

#include "engine/data/Format.h"
#include "game/backend/RequestSignature.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/rules/MatchInfo.h"

#include <cmath>

namespace Orvanne::Kestrune {

namespace {

// Empty when the match has no opponent data.
std::string OpponentOf(const MatchInfo& match)
{
    return match.OpponentData ? match.OpponentData->ID : std::string();
}

// A canceled match is never a win, even if the player's side was ahead.
bool IsWon(const StoredMatchStatistics& statistics)
{
    return !statistics.IsCanceled && IsBottom(statistics.WinSide());
}

/// None unless the fixture is the league's last.
std::optional<int32_t> FinalPlace(const League* league, const LeagueFixtures& fixture,
                                  const StoredMatchStatistics& statistics)
{
    // Days count from 1, so among 7 fixtures only day 7 is the last. The check for an empty list
    // matters: day 0 would equal its size, and `std::prev` would step before the beginning.
    if (!league || league->Fixtures.empty() || fixture.day != static_cast<int>(league->Fixtures.size())) {
        return std::nullopt;
    }
    // One place further down for each match that was not won.
    auto last = std::prev(league->Fixtures.end());
    // The last fixture is left out because its result comes from `statistics` below; counted here
    // too, a win would move the player up twice. Fixtures not yet played count as not won.
    auto wins = std::count_if(league->Fixtures.begin(), last,
                              [](const auto& played) { return played->IsPlayed() && IsWon(played->Stats); });
    // With 7 fixtures, 4 earlier wins and a win now: 1 + (7 - 4) - 1 = 3. Seven wins give place 1,
    // none gives place 8.
    return 1 + static_cast<int32_t>(league->Fixtures.size() - static_cast<size_t>(wins)) - IsWon(statistics);
}

} // namespace

StartFixtureRequest::StartFixtureRequest(const MatchInfo& match, const LeagueFixtures& fixture)
    : FixtureId(fixture.id), SetsCount(match.SetsCount), GamesCount(match.GamesCount), OpponentId(OpponentOf(match))
{
}
StartFriendlyMatchRequest::StartFriendlyMatchRequest(const MatchInfo& match)
    : SetsCount(match.SetsCount), GamesCount(match.GamesCount)
{
}
StartQuickMatchRequest::StartQuickMatchRequest(const MatchInfo& match)
    : SetsCount(match.SetsCount), GamesCount(match.GamesCount), OpponentId(OpponentOf(match)), ForAds(match.ForAds)
{
}
StartTournamentMatchRequest::StartTournamentMatchRequest(const MatchInfo& match, const LeagueFixtures& fixture)
    : FixtureId(fixture.id), SetsCount(match.SetsCount), GamesCount(match.GamesCount)
{
}
// A tutorial goes as "Basic" whatever training type the match holds; others go by their enum name.
StartTrainingRequest::StartTrainingRequest(const MatchInfo& match)
    : SetsCount(match.SetsCount), GamesCount(match.GamesCount),
      TrainingType(match.Type == MatchTypes::Tutorial ? "Basic" : EnumName(match.TrainingType)),
      IsTutorial(match.IsFirstTutorialMatch)
{
}

// A full game is scored in sets, anything shorter in points. Two sets to one thus give 2 and 1,
// and the points of the last game are not looked at.
AbstractSaveMatchRequest::AbstractSaveMatchRequest(const StoredMatchStatistics& statistics)
    : MatchStats(statistics),
      Score0(statistics.FullGame ? statistics.SetBottomPlayerScore() : statistics.BottomPlayer.Points),
      Score1(statistics.FullGame ? statistics.SetTopPlayerScore() : statistics.TopPlayer.Points),
      MatchTime(statistics.Duration)
{
}

// Joins fixture, both scores and the rounded duration without separators: "f7", whole scores 2 and
// 1 and 83.6 seconds make "f72184". Halves go to the even number in the default rounding mode, so
// 82.5 becomes 82. Changing the order or the rounding changes the signature.
std::string AbstractSaveMatchRequest::SignResult(const std::string& fixtureId, int64_t timestamp) const
{
    std::string text = fixtureId + std::to_string(Score0) + std::to_string(Score1) +
                       std::to_string(static_cast<int64_t>(std::nearbyint(MatchTime)));
    return RequestSignature::Make(RequestSignature::Kind::Claim, text, timestamp, fixtureId);
}

// `ForcePlace` stays without a value until the league's last fixture. `hadHelp` keeps the
// opponent's rating from being updated.
SavePlayedFixtureRequest::SavePlayedFixtureRequest(const PlayerData& player, const LeagueFixtures& fixture,
                                                   const StoredMatchStatistics& statistics, bool hadHelp)
    : AbstractSaveMatchRequest(statistics), FixtureId(fixture.id), OpponentId(fixture.playerID_1),
      ForcePlace(FinalPlace(player.CurrentLeague.get(), fixture, statistics)), NotUpdateOpponentElo(hadHelp)
{
}

SavePlayedTournamentRequest::SavePlayedTournamentRequest(const PlayerData& player, const LeagueFixtures& fixture,
                                                         const StoredMatchStatistics& statistics)
    : AbstractSaveMatchRequest(statistics), FixtureId(fixture.id), OpponentId(fixture.playerID_1)
{
    const PlayerTournamentsData& tournament = player.ActiveTournamentData;
    // As in the league, the final is the fixture whose day equals the number of fixtures: day 3 of
    // 3.
    bool isFinal = !tournament.CurrentTournament.empty() && fixture.day == static_cast<int>(tournament.Fixtures.size());
    // The base constructor has already set the scores. Without a win by score in the final,
    // `ForceFirstPlace` keeps its initial value.
    if (!isFinal || Score0 <= Score1 || statistics.IsCanceled) {
        return;
    }
    // Score and statistics must agree on the winner. At 2 to 1 with the top side as `WinSide`, the
    // place is not forced, and a report is sent with the numbers that contradict each other.
    ForceFirstPlace = IsWon(statistics);
    if (!ForceFirstPlace) {
        Grid::BugReporter().SendAutoReport(
            "Tournament ForceWin for losing match (according to Stats)",
            Format("Score0: {0}; Score1: {1}, match duration: {2}", Score0, Score1, statistics.Duration));
    }
}

SavePlayedTrainingRequest::SavePlayedTrainingRequest(std::string trainingId, const StoredMatchStatistics& statistics)
    : AbstractSaveMatchRequest(statistics), TrainingId(std::move(trainingId))
{
}
SaveQuickMatchRequest::SaveQuickMatchRequest(const MatchInfo& match, const StoredMatchStatistics& statistics)
    : AbstractSaveMatchRequest(statistics), OpponentId(OpponentOf(match))
{
}

void StartFixtureRequest::Describe(Fields& fields)
{
    using Request = StartFixtureRequest;
    // The keys are spelled differently from request to request: "OpponentID" here, "OpponentId"
    // for a quick match. Making them alike would change what is sent.
    fields("FixtureID", &Request::FixtureId)("Sets", &Request::SetsCount)("Games", &Request::GamesCount)(
        "OpponentID", &Request::OpponentId)
        .WriteNulls();
}
void StartFriendlyMatchRequest::Describe(Fields& fields)
{
    using Request = StartFriendlyMatchRequest;
    fields("Sets", &Request::SetsCount)("Games", &Request::GamesCount).WriteNulls();
}
void StartQuickMatchResponse::Describe(Fields& fields)
{
    fields("Currency", &StartQuickMatchResponse::Currency)("QMID", &StartQuickMatchResponse::FixtureId);
}
void StartQuickMatchRequest::Describe(Fields& fields)
{
    using Request = StartQuickMatchRequest;
    fields("Sets", &Request::SetsCount)("Games", &Request::GamesCount)("OpponentId",
                                                                       &Request::OpponentId)("ForAd", &Request::ForAds)
        .WriteNulls();
}
void StartTournamentMatchRequest::Describe(Fields& fields)
{
    using Request = StartTournamentMatchRequest;
    fields("FixtureID", &Request::FixtureId)("Sets", &Request::SetsCount)("Games", &Request::GamesCount).WriteNulls();
}
void StartTrainingRequest::Describe(Fields& fields)
{
    using Request = StartTrainingRequest;
    fields("Sets", &Request::SetsCount)("Games", &Request::GamesCount)("TrainingType", &Request::TrainingType)(
        "Tutorial", &Request::IsTutorial)
        .WriteNulls();
}

void SaveMatchResponse::Describe(Fields& fields)
{
    using Response = SaveMatchResponse;
    // A 1 at the end of a rating key marks the opponent, as in "Score1"; "OldELO" without it is
    // the player's.
    fields("PlayerStats", &Response::PlayerStats)("OldELO", &Response::OldEloRating)(
        "ELO1", &Response::OpponentEloRating)("OldELO1", &Response::OpponentOldEloRating)("reward", &Response::Reward)(
        "ratingReward", &Response::RatingReward)("fixtureStatus", &Response::FixtureStatus)("nextLeague",
                                                                                            &Response::NextLeague);
}
void AbstractSaveMatchRequest::Describe(Fields& fields)
{
    using Request = AbstractSaveMatchRequest;
    fields("Stats", &Request::MatchStats)("Score0", &Request::Score0)("Score1", &Request::Score1)("MatchTime",
                                                                                                  &Request::MatchTime)
        .WriteNulls();
}
void SavePlayedFixtureRequest::Describe(Fields& fields)
{
    using Request = SavePlayedFixtureRequest;
    // The shared fields go first into the same `Fields` object; without this call the statistics,
    // scores and time would be missing.
    AbstractSaveMatchRequest::Describe(fields);
    fields("FixtureID", &Request::FixtureId)("OpponentId", &Request::OpponentId)("ForcePlace", &Request::ForcePlace)(
        "NotUpdateOpponentElo", &Request::NotUpdateOpponentElo);
}
void SavePlayedTournamentRequest::Describe(Fields& fields)
{
    using Request = SavePlayedTournamentRequest;
    AbstractSaveMatchRequest::Describe(fields);
    fields("FixtureID", &Request::FixtureId)("OpponentId", &Request::OpponentId)("ForceFirstPlace",
                                                                                 &Request::ForceFirstPlace);
}
void SavePlayedTrainingRequest::Describe(Fields& fields)
{
    AbstractSaveMatchRequest::Describe(fields);
    // The key is shorter than the "TrainingType" of the start request, and the two are filled from
    // different sources.
    fields("TType", &SavePlayedTrainingRequest::TrainingId);
}
void SaveQuickMatchRequest::Describe(Fields& fields)
{
    AbstractSaveMatchRequest::Describe(fields);
    fields("OpponentId", &SaveQuickMatchRequest::OpponentId);
}

void SaveRecordingForFixtureRequest::Describe(Fields& fields)
{
    using Request = SaveRecordingForFixtureRequest;
    // Here the scores go as "score_0" and "score_1", unlike in the save requests. Both statements
    // add to the same object.
    fields("FixtureID", &Request::FixtureId)("OpponentId", &Request::OpponentId)("Recording", &Request::Recording)(
        "score_0", &Request::PlayerScore)("score_1", &Request::OpponentScore)("TieBreak", &Request::IsTieBreak)(
        "HR", &Request::HighlightRating)("NOOP", &Request::NoRecordingForOpponent)("Format", &Request::Format);
    fields("matchType", &Request::MatchType)("totalMatches", &Request::TotalMatches)("ratedMatches",
                                                                                     &Request::RatedMatches)(
        "theseMatches", &Request::TheseMatches)("isVictory", &Request::IsVictory)("platform", &Request::Platform)
        .WriteNulls();
}
void FileInfo::Describe(Fields& fields)
{
    fields("FileName", &FileInfo::FileName)("Url", &FileInfo::Url)("DateUS", &FileInfo::Timestamp);
}
void GetGameFilesRequest::Describe(Fields& fields)
{
    using Request = GetGameFilesRequest;
    // Ends without `WriteNulls`, unlike the requests that start a match.
    fields("Login", &Request::Login)("Name", &Request::Name)("Limit", &Request::Limit);
}

} // namespace Orvanne::Kestrune
