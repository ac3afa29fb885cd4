// Rated matches that a referee plays again.

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/rules/Ratings.h"
#include "server/ServerSettings.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/PublicDocuments.h"
#include "server/functions/ReportedMatches.h"
#include "server/functions/StartedMatches.h"
#include "server/world/World.h"

namespace Orvanne::Kestrune {

namespace {

/// None when there are none, or more than anybody can do.
Json ReadDeeds(Call& call)
{
    constexpr size_t longest = 64 * 1024;
    auto deeds = call.Asked<Json>("Deeds", {});
    return deeds.Write().size() <= longest ? deeds : Json();
}

// Verdicts.

constexpr std::string_view Waiting = "waiting";
constexpr std::string_view Playing = "playing";
constexpr std::string_view Confirmed = "confirmed";
constexpr std::string_view Refuted = "refuted";
constexpr std::string_view Unclear = "unclear";

/// People of the world are another day a little stronger, and games may have asked for one the day before.
JsonList FindOpponents(Call& call, const StartedMatch& match)
{
    JsonList opponents;
    if (!World::IsPerson(match.Opponent)) {
        auto opponent = call.FindPlayer(match.Opponent);
        return opponent ? JsonList{WritePublicDocument(*opponent)} : JsonList();
    }
    for (int64_t time : {match.Time, match.Time - TimeUtility::DayLength}) {
        if (auto opponent = call.Server.World.FindProfile(match.Opponent, time)) {
            opponents.push_back(WritePublicDocument(*opponent));
        }
    }
    return opponents;
}

void Note(Call& call, const std::string& playerId, const std::string& text)
{
    call.Store().Run("INSERT INTO log (player_id, kind, text, time) VALUES (?, 'Referee', ?, ?)", playerId, text,
                     call.Now);
}

/// In doubt a player is right. But who is wrong again and again loses what it has brought him.
void Refute(Call& call, const std::string& playerId, const std::string& matchId, const std::string& what)
{
    constexpr int looked = 10;
    constexpr int tooMany = 3;
    auto verdicts = call.Store().List<std::string>("SELECT verdict FROM reported_matches WHERE player_id = ? AND "
                                                   "verdict IN ('confirmed', 'refuted') ORDER BY time DESC LIMIT ?",
                                                   playerId, looked);
    bool isTakenBack = std::count(verdicts.begin(), verdicts.end(), Refuted) >= tooMany;
    Note(call, playerId, matchId + ": " + what + (isTakenBack ? ", taken back" : ""));
    if (!isTakenBack) {
        return;
    }
    auto [rating, coins] = *call.Store().Find<int, int64_t>(
        "SELECT rating, coins FROM reported_matches WHERE player_id = ? AND match_id = ?", playerId, matchId);
    call.ChangePlayer(playerId, "Referee", [&](PlayerData& player) {
        PlayerDataUtility::UpdateEloRating(player, std::max(player.EloRating - std::max(rating, 0), 0), call.Tables);
        player.Currency.GoldCoins = static_cast<int32_t>(std::max<int64_t>(player.Currency.GoldCoins - coins, 0));
    });
}

void KeepVerdict(Call& call, const std::string& playerId, const std::string& matchId, std::string_view verdict,
                 const std::string& what)
{
    call.Store().Run("UPDATE reported_matches SET verdict = ?, report = '' WHERE player_id = ? AND match_id = ?",
                     verdict, playerId, matchId);
    if (verdict == Refuted) {
        Refute(call, playerId, matchId, what);
    } else if (verdict == Unclear) {
        constexpr int many = 20; // each time so many more
        int count = *call.Store().Find<int>("SELECT COUNT(*) FROM reported_matches WHERE player_id = ? AND verdict = ?",
                                            playerId, Unclear);
        if (count % many == 0) {
            Note(call, playerId, std::to_string(count) + " matches can't be judged");
        }
    }
}

/// The oldest first. Each is given out once: one that ends the referee must not end the next.
Json GetReportedMatches(Call& call)
{
    for (auto& [player, match] : call.Store().List<std::string, std::string>(
             "SELECT player_id, match_id FROM reported_matches WHERE verdict = ? AND time < ?", Playing,
             call.Now - TimeUtility::DayLength)) {
        Note(call, player, match + ": the referee didn't come back from it");
        KeepVerdict(call, player, match, Unclear, {});
    }
    JsonList reports;
    for (auto& [player, match, report] : call.Store().List<std::string, std::string, std::string>(
             "SELECT player_id, match_id, report FROM reported_matches WHERE verdict = ? ORDER BY time LIMIT ?",
             Waiting, Clamp(call.Asked<int32_t>("Limit", 20), 1, 100))) {
        call.Store().Run("UPDATE reported_matches SET verdict = ? WHERE player_id = ? AND match_id = ?", Playing,
                         player, match);
        reports.push_back(Json::Parse(report));
    }
    return JsonDictionary{{"Matches", std::move(reports)}};
}

Json SaveVerdict(Call& call)
{
    auto player = call.Asked<std::string>("PlayerID");
    auto match = call.Asked<std::string>("MatchID");
    auto what = call.Asked<std::string>("Text", {});
    bool isConfirmed = call.Asked<bool>("IsConfirmed");
    KeepVerdict(call, player, match, isConfirmed ? Confirmed : call.Asked<bool>("IsClear") ? Refuted : Unclear, what);
    return {};
}

} // namespace

Json ReportMatch(Call& call, const StartedMatch& match, const StoredMatchStatistics& result)
{
    if (call.Server.Settings.ServiceAccount.empty() || !IsRatedMatchType(match.Type) || result.IsCanceled ||
        call.IsDeveloper()) {
        return {};
    }
    return JsonDictionary{{"PlayerID", call.UserId},
                          {"MatchID", match.Fixture},
                          {"Type", EnumName(match.Type)},
                          {"Seconds", static_cast<double>(call.Now - match.Time) / 1000.0},
                          {"Score0", result.BottomPlayer.Points},
                          {"Score1", result.TopPlayer.Points},
                          {"Player", WritePublicDocument(call.Player())},
                          {"Opponents", FindOpponents(call, match)},
                          {"Deeds", ReadDeeds(call)}};
}

void KeepReport(Call& call, const StartedMatch& match, const Json& report, const CountedMatch& counted)
{
    const JsonDictionary* fields = report.AsDictionary();
    if (!fields) {
        return;
    }
    call.Store().Run("INSERT INTO reported_matches (player_id, match_id, report, verdict, rating, coins, time) "
                     "VALUES (?, ?, ?, ?, ?, ?, ?) ON CONFLICT DO NOTHING",
                     call.UserId, match.Fixture, report.Write(), Waiting, counted.Outcome.RatingChange,
                     static_cast<int64_t>(counted.Outcome.Reward.Coins), call.Now);
    if (fields->Find("Deeds")->IsNull()) {
        KeepVerdict(call, call.UserId, match.Fixture, Refuted, "The game doesn't tell what the player did");
    }
}

void AddRefereeFunctions(FunctionTable& table)
{
    table.Add("GetReportedMatches", GetReportedMatches, Caller::ServiceAccount);
    table.Add("SaveVerdict", SaveVerdict, Caller::ServiceAccount);
}

} // namespace Orvanne::Kestrune
