// Rated matches that a referee plays again.

#include "engine/data/Fields.h"
#include "game/ai/JudgeReport.h"
#include "game/core/DictionaryReader.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/League.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/data/tables/GameData.h"
#include "game/replay/MatchBuild.h"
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
    // The size is that of the record written as text. The null that replaces too long a record
    // isn't a dictionary, so `KeepReport` refutes the match as if nothing had been sent.
    constexpr size_t longest = 160 * 1024; // 28 points with a gamepad are 45 KB
    auto deeds = call.Asked<Json>("Deeds", {});
    return deeds.Write().size() <= longest ? deeds : Json();
}

// Verdicts.

constexpr std::string_view Started = "started"; // nobody has claimed anything yet
// A report goes from started to waiting in `KeepReport`, to playing in `TakeReport` and to one of
// the last three in `Keep`; `ReturnReport` leads from playing back to waiting. These texts stand
// in the database, and some again inside the queries, so a change must reach those too.
constexpr std::string_view Waiting = "waiting";
constexpr std::string_view Playing = "playing";
constexpr std::string_view Confirmed = "confirmed";
constexpr std::string_view Refuted = "refuted";
constexpr std::string_view Unclear = "unclear";

/// People of the world are another day a little stronger, and games may have asked for one the day before.
JsonList FindOpponents(Call& call, const StartedMatch& match)
{
    // A player gives one document or none, a person of the world up to two: as at the match's
    // time, then a day before. An empty list makes `KeepReport` refute the match.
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

/// Whose trial he was offered, if any: 0 for none.
int OfferedRacket(Call& call, const StartedMatch& match)
{
    auto racket =
        match.Type == MatchTypes::League ? PlayerDataUtility::GetRacketToTry(call.Player(), call.Tables) : nullptr;
    return racket ? racket->Id : 0;
}

bool IsReported(Call& call, const StartedMatch& match)
{
    return call.Server.Settings.HasReferee && IsRatedMatchType(match.Type) && !call.IsDeveloper();
}

// The beginning of a report, from the player as he is at this call. `ReportMatch` adds the result
// to it and `KeepReport` looks for `Opponents` again, so the keys must agree.
Json DescribeMeeting(Call& call, const StartedMatch& match)
{
    return JsonDictionary{{"PlayerID", call.UserId},
                          {"MatchID", match.Fixture},
                          {"Type", EnumName(match.Type)},
                          {"Player", WritePublicDocument(call.Player())},
                          {"TrialRacket", OfferedRacket(call, match)},
                          {"Opponents", FindOpponents(call, match)}};
}

void Note(Call& call, const std::string& playerId, const std::string& text)
{
    call.LogAbout(playerId, "Referee", text);
}

/// What a higher rating has opened closes again, but for what he has taken from there.
void TakeBack(PlayerData& player, const Gain& gain, int rating, const GameData& data)
{
    PlayerDataUtility::TakeBackReward(player, gain.Reward);
    // `rating` is the match's own change, `gain.Rating` what came later. With 1000 points, 20 from
    // the match and 5 later, 975 stay; a loss counts as 0 and isn't given back.
    player.EloRating = std::max(player.EloRating - std::max(rating, 0) - gain.Rating, 0);
    // Comes after the line above, because the highest rating may not sink below the new current
    // one: 1010 that had risen by 10 falls to 1000.
    player.MaxEloRating = std::max(player.MaxEloRating - gain.MaxRating, player.EloRating);
    PlayerSeason& season = player.Season;
    season.MaxRating = std::max(season.MaxRating - gain.SeasonRating, player.EloRating);
    season.RatingLevel = data.Rating.RatingToLevel(season.MaxRating);
    for (RatingLevel& level : season.RatingLevels) {
        level.IsUnlocked &= level.IsRewardClaimed() || season.MaxRating >= level.Rating;
    }
    // The minimum lets the league fall, but never rise through taking something back.
    player.LeagueLevel = std::min(player.LeagueLevel, BalanceOf(player, data).GetLeagueLevel(player.EloRating));
    if (player.CurrentLeague) {
        player.CurrentLeague->Level = std::min(player.CurrentLeague->Level, player.LeagueLevel);
    }
}

/// Of the matches that he still has something from, the newest first.
void TakeBack(Call& call, const std::string& playerId, const std::vector<std::string>& matches)
{
    for (const std::string& match : matches) {
        // The row has to be there and its report must be the bare `Gain` that `Keep` has left; the
        // match's own rating stands in the column.
        auto [text, rating] = *call.Store().Find<std::string, int>(
            "SELECT report, rating FROM match_reports WHERE player_id = ? AND match_id = ?", playerId, match);
        // An empty report is the mark that it's taken back: `Refute` doesn't take it a second
        // time, and `AddGain` takes away at once what comes later.
        call.Store().Run("UPDATE match_reports SET report = '' WHERE player_id = ? AND match_id = ?", playerId, match);
        auto gain = FromJson<Gain>(Json::Parse(text));
        call.ChangePlayer(playerId, "Referee",
                          [&, rating = rating](PlayerData& player) { TakeBack(player, gain, rating, call.Tables); });
    }
}

/// In doubt a player is right. But who is wrong again and again loses what it has brought him.
void Refute(Call& call, const std::string& playerId, const std::string& matchId, const std::string& what)
{
    // Of his last 10 confirmed or refuted matches 3 refuted ones are too many. Up to two are only
    // noted; from the third on, those among them that still have a report are taken back, the
    // earlier ones too. Unclear matches don't count here.
    constexpr int looked = 10;
    constexpr size_t tooMany = 3;
    std::vector<std::string> refuted;
    std::vector<std::string> paid;
    for (auto& [match, verdict, isPaid] : call.Store().List<std::string, std::string, bool>(
             "SELECT match_id, verdict, LENGTH(report) FROM match_reports WHERE player_id = ? AND "
             "verdict IN ('confirmed', 'refuted') ORDER BY time DESC LIMIT ?",
             playerId, looked)) {
        if (verdict == Refuted) {
            refuted.push_back(match);
            if (isPaid) {
                paid.push_back(match);
            }
        }
    }
    bool isTakenBack = refuted.size() >= tooMany;
    Note(call, playerId, matchId + ": " + what + (isTakenBack ? ", taken back" : ""));
    if (isTakenBack) {
        TakeBack(call, playerId, paid);
    }
}

/// Games of another build are as good as any, and nobody here can judge them. But nobody climbs so high in a month:
/// from there on such a match brings nothing. Who plays as it seems has his rating soon, and wins as often as he loses.
bool ClimbsTooHigh(Call& call, const std::string& playerId)
{
    constexpr int highest = 2000;
    // Losses are negative and lower the sum: 120 wins of 20 and 20 losses of 20 make 2000, which
    // is still allowed. Waiting matches of another build count before they're judged.
    int climbed = *call.Store().Find<int>(
        "SELECT COALESCE(SUM(rating), 0) FROM match_reports WHERE player_id = ? AND time > ? AND "
        "(verdict = 'unclear' OR (verdict IN ('waiting', 'playing') AND build <> ?))",
        playerId, call.Now - TimeUtility::MonthLength, MatchBuild::Id());
    return climbed > highest;
}

void Doubt(Call& call, const std::string& playerId, const std::string& matchId, const std::string& what)
{
    constexpr int many = 20; // each time so many more
    int count =
        *call.Store().Find<int>("SELECT COUNT(*) FROM match_reports WHERE player_id = ? AND verdict = ? AND time > ?",
                                playerId, Unclear, call.Now - TimeUtility::MonthLength);
    bool isTakenBack = ClimbsTooHigh(call, playerId);
    if (count % many == 0) {
        Note(call, playerId,
             std::to_string(count) + " matches can't be judged: " + what + (isTakenBack ? ", taken back" : ""));
    }
    if (isTakenBack) {
        // `TakeBack` reads the rating from the row, so setting it to 0 must come after. Then the
        // match no longer adds to the sum in `ClimbsTooHigh`: 2010 with 20 from this one become
        // 1990. A loss keeps its number and goes on lowering the sum.
        TakeBack(call, playerId, {matchId});
        call.Store().Run("UPDATE match_reports SET rating = 0 WHERE player_id = ? AND match_id = ? AND rating > 0",
                         playerId, matchId);
    }
}

void Keep(Call& call, const std::string& playerId, const std::string& matchId, std::string_view verdict,
          const std::string& what)
{
    // What it has brought may still be taken back.
    auto report = Json::Parse(*call.Store().Find<std::string>(
        "SELECT report FROM match_reports WHERE player_id = ? AND match_id = ?", playerId, matchId));
    // A confirmed match keeps nothing. `gain` points into `report`, which must live until it's
    // written.
    const Json* gain = verdict != Confirmed ? ExpectDictionary(report).Find("Gain") : nullptr;
    // Stored before the calls below, because both count the rows of `match_reports` and take back
    // from what this line leaves.
    call.Store().Run("UPDATE match_reports SET verdict = ?, report = ? WHERE player_id = ? AND match_id = ?", verdict,
                     gain ? gain->Write() : std::string(), playerId, matchId);
    if (verdict == Refuted) {
        Refute(call, playerId, matchId, what);
    } else if (verdict == Unclear) {
        Doubt(call, playerId, matchId, what);
    }
}

/// For referees elsewhere, such as those of another build.
Json GetReportedMatches(Call& call)
{
    auto build = call.Asked<std::string>("Build", {});
    JsonList reports;
    for (int left = Clamp(call.Asked<int32_t>("Limit", 20), 1, 100); left > 0; --left) {
        Json report = TakeReport(call, build);
        if (report.IsNull()) {
            break;
        }
        reports.push_back(std::move(report));
    }
    return JsonDictionary{{"Matches", std::move(reports)}};
}

Json SaveVerdict(Call& call)
{
    KeepVerdict(call, call.Asked<std::string>("PlayerID"), call.Asked<std::string>("MatchID"),
                FromJson<MatchVerdict>(call.Arguments), call.Asked<std::string>("Build", {}));
    return {};
}

} // namespace

Json TakeReport(Call& call, const std::string& build)
{
    // A day serves twice: a report that has been out for longer becomes unclear, and one that has
    // waited longer goes to a referee of whatever build.
    constexpr int64_t patience = TimeUtility::DayLength;
    for (auto& [player, match] :
         call.Store().List<std::string, std::string>("SELECT player_id, match_id FROM match_reports WHERE verdict = ? "
                                                     "AND time < ?",
                                                     Playing, call.Now - patience)) {
        Note(call, player, match + ": the referee didn't come back from it");
        Keep(call, player, match, Unclear, "the referee didn't come back");
    }
    // Where no referee of its build comes, another one tries: he may find that it's true, but never that it isn't.
    auto found = call.Store().Find<std::string, std::string, std::string>(
        "SELECT player_id, match_id, report FROM match_reports WHERE verdict = ? AND (build = ? OR time < ?) "
        "ORDER BY time LIMIT 1",
        Waiting, build, call.Now - patience);
    if (!found) {
        return {};
    }
    auto& [player, match, report] = *found;
    // Marked before it's handed out, so that the next call finds another. `time` now tells when it
    // went out: the patience above runs from here, and so does the month in `ClimbsTooHigh` and
    // `Doubt`.
    call.Store().Run("UPDATE match_reports SET verdict = ?, time = ? WHERE player_id = ? AND match_id = ?", Playing,
                     call.Now, player, match);
    return Json::Parse(report);
}

void ReturnReport(Call& call, const std::string& playerId, const std::string& matchId)
{
    // Works only while it's still out, so a verdict saved meanwhile stays. `time` isn't touched.
    call.Store().Run("UPDATE match_reports SET verdict = ? WHERE player_id = ? AND match_id = ? AND verdict = ?",
                     Waiting, playerId, matchId, Playing);
}

void KeepVerdict(Call& call, const std::string& playerId, const std::string& matchId, const MatchVerdict& verdict,
                 const std::string& build)
{
    auto played = call.Store().Find<std::string>(
        "SELECT build FROM match_reports WHERE player_id = ? AND match_id = ? AND verdict = ?", playerId, matchId,
        Playing);
    if (!played) {
        return; // too late, or judged already
    }
    // A negative verdict needs the same build on both sides. Played with A and judged by B, a
    // clear no is still only unclear, whereas a yes counts from either.
    bool isSure = verdict.IsClear && *played == build;
    Keep(call, playerId, matchId,
         verdict.IsConfirmed ? Confirmed
         : isSure            ? Refuted
                             : Unclear,
         *played == build ? verdict.Text : "played with another game, " + *played);
}

void NoteMeeting(Call& call, const StartedMatch& match)
{
    if (!IsReported(call, match)) {
        return;
    }
    // Noting the same match again renews report and time only until it's claimed; afterwards the
    // row stays as it is.
    call.Store().Run("INSERT INTO match_reports (player_id, match_id, build, report, verdict, rating, coins, time) "
                     "VALUES (?, ?, '', ?, ?, 0, 0, ?) ON CONFLICT (player_id, match_id) DO UPDATE SET "
                     "report = excluded.report, time = excluded.time WHERE match_reports.verdict = 'started'",
                     call.UserId, match.Fixture, DescribeMeeting(call, match).Write(), Started, call.Now);
}

Json ReportMatch(Call& call, const StartedMatch& match, const StoredMatchStatistics& result)
{
    if (!IsReported(call, match) || result.IsCanceled) {
        return {};
    }
    // The report noted at the beginning goes first, since it holds both as they were then;
    // `DescribeMeeting` now would show what has changed since.
    auto noted = call.Store().Find<std::string>(
        "SELECT report FROM match_reports WHERE player_id = ? AND match_id = ? AND verdict = ?", call.UserId,
        match.Fixture, Started);
    Json report = noted ? Json::Parse(*noted) : DescribeMeeting(call, match); // the server had no referee then
    JsonDictionary& fields = *report.AsDictionary();
    fields["Seconds"] = static_cast<double>(call.Now - match.Time) / 1000.0;
    fields["Score0"] = result.BottomPlayer.Points;
    fields["Score1"] = result.TopPlayer.Points;
    fields["Deeds"] = ReadDeeds(call);
    return report;
}

void KeepReport(Call& call, const StartedMatch& match, Json report, const CountedMatch& counted)
{
    JsonDictionary* fields = report.AsDictionary();
    if (!fields) {
        return;
    }
    // `ReportMatch` sets `Deeds` in each report it makes, even to null, so `Find` has something to
    // return; null isn't a dictionary and leaves `deeds` empty.
    const JsonDictionary* deeds = fields->Find("Deeds")->AsDictionary();
    constexpr size_t longestName = 40;
    std::string build = deeds ? DictionaryReader::ReadString(*deeds, "V").substr(0, longestName) : std::string();
    // Has to be the player after counting: a highest rating of 1215 against 1200 before gives a
    // rise of 15. `Gain.Rating` stays 0 here, because the match's own change goes into the column
    // `rating` and `TakeBack` subtracts both.
    const PlayerData& player = call.Player();
    (*fields)["Gain"] = ToJson(Gain{.Reward = counted.Outcome.Reward + counted.LeaguePrize,
                                    .MaxRating = player.MaxEloRating - counted.OldMaxRating,
                                    .SeasonRating = player.Season.MaxRating - counted.OldSeasonRating});
    call.Store().Run("INSERT INTO match_reports (player_id, match_id, build, report, verdict, rating, coins, time) "
                     "VALUES (?, ?, ?, ?, ?, ?, ?, ?) ON CONFLICT (player_id, match_id) DO UPDATE SET "
                     "build = excluded.build, report = excluded.report, verdict = excluded.verdict, "
                     "rating = excluded.rating, coins = excluded.coins, time = excluded.time "
                     "WHERE match_reports.verdict = 'started'",
                     call.UserId, match.Fixture, build, report.Write(), Waiting, counted.Outcome.RatingChange,
                     static_cast<int64_t>(counted.Outcome.Reward.Coins), call.Now);
    const JsonList* opponents = fields->Find("Opponents")->AsList();
    // The row is stored first, because `Keep` reads it and `ClimbsTooHigh` counts it. In these
    // three cases the verdict falls at once, without a referee.
    if (!deeds) {
        Keep(call, call.UserId, match.Fixture, Refuted, "The game doesn't tell what the player did");
    } else if (!opponents || opponents->empty()) {
        Keep(call, call.UserId, match.Fixture, Refuted, "Played against nobody");
    } else if (build != MatchBuild::Id() && ClimbsTooHigh(call, call.UserId)) {
        Keep(call, call.UserId, match.Fixture, Unclear, "played with another game, " + build); // no need to wait
    }
}

// These names are in the stored reports: a renamed field wouldn't be found in the old ones.
void Gain::Describe(Fields& fields)
{
    fields("reward", &Gain::Reward)("rating", &Gain::Rating)("maxRise", &Gain::MaxRating)("seasonRise",
                                                                                          &Gain::SeasonRating);
}

void AddGain(Call& call, const std::string& matchId, const Gain& gain)
{
    auto found = call.Store().Find<std::string, std::string>(
        "SELECT verdict, report FROM match_reports WHERE player_id = ? AND match_id = ?", call.UserId, matchId);
    if (!found) {
        return;
    }
    auto& [verdict, text] = *found;
    // Nothing to remember: a match not yet claimed has no gain, and a confirmed one keeps what it
    // brings.
    if (verdict == Started || verdict == Confirmed) {
        return;
    }
    if (text.empty()) { // the rest is taken back already
        // Expects that the player already has the gain, for it's subtracted here. The rating is 0
        // because the match's own change is gone already.
        TakeBack(call.Player(), gain, 0, call.Tables);
        return;
    }
    Json report = Json::Parse(text);
    // Before a verdict the gain is a part of the report, afterwards it's the whole of it. `kept`
    // refers into `report` either way, so the sum is written with it.
    Json* part = report.AsDictionary()->Find("Gain"); // judged ones have nothing else
    Json& kept = part ? *part : report;
    auto all = FromJson<Gain>(kept);
    all.Reward += gain.Reward;
    all.Rating += gain.Rating;
    all.MaxRating += gain.MaxRating;
    all.SeasonRating += gain.SeasonRating;
    kept = ToJson(all);
    call.Store().Run("UPDATE match_reports SET report = ? WHERE player_id = ? AND match_id = ?", report.Write(),
                     call.UserId, matchId);
}

void AddRefereeFunctions(FunctionTable& table)
{
    table.Add("GetReportedMatches", GetReportedMatches, Caller::ServiceAccount);
    table.Add("SaveVerdict", SaveVerdict, Caller::ServiceAccount);
}

} // namespace Orvanne::Kestrune
