/*
 * Brings a player up to the present. AdvanceTime first mends times that a wrong clock has left
 * behind, then ends the tournament and then the season if their time is up, and each end is told
 * through call.Tell. Ends are judged by CalendarNow(), which is shifted for the player, but timers
 * and started matches by the plain call.Now. EndTournament also serves a tournament that ends with
 * a match, so it takes care of what the message may repeat.
 */
#include "server/functions/AdvanceTime.h"

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Seasons.h"
#include "game/data/rules/Timers.h"
#include "server/files/StoredFiles.h"
#include "server/functions/Call.h"
#include "server/functions/Rankings.h"
#include "server/functions/ReportedMatches.h"

namespace Orvanne::Kestrune {

namespace {

/// It ends in the season and the tournament in which it began.
bool IsPlaying(Call& call)
{
    // A start counts for one hour: begun at 10:00 it still counts at 10:59, and at 11:00 no more.
    const auto& started = call.Notes().Started;
    return std::any_of(started.begin(), started.end(),
                       [&](const StartedMatch& match) { return call.Now < match.Time + TimeUtility::HourLength; });
}

void EndSeason(Call& call)
{
    PlayerData& player = call.Player();
    // This goes before FinishSeason, while player.Season is still the season that ends.
    UpdateRankings(call);
    SeasonOutcome outcome = PlayerDataUtility::FinishSeason(player, call.Tables, call.CalendarNow());
    // A reference taken after FinishSeason: it shows the season that now begins.
    const PlayerSeason& next = player.Season;
    JsonDictionary result{{"AchievedPosition", player.Statistics.SeasonStatistics.CountryRankPosition.value_or(0)},
                          {"CareerBestPosition", player.Statistics.SeasonStatistics.BestCountryPosition.value_or(0)},
                          {"seasonRating", outcome.SeasonRating},
                          {"newRating", outcome.NewRating},
                          {"ratingReset", outcome.NewRating != outcome.SeasonRating},
                          {"seasonLevel", outcome.SeasonLevel},
                          {"bonusLevel", outcome.BonusBankLevel},
                          {"reward", JsonDictionary()},
                          {"nextId", next.Id},
                          {"nextType", next.SeasonType},
                          {"nextStartTime", next.StartTime},
                          {"nextEndTime", next.EndTime}};
    // Call::Wallet looks for this key and holds its reward back until the message is read. Without
    // a bonus the key stays away.
    if (outcome.BonusBankLevel > 0) {
        result["bonusReward"] = ToJson(outcome.BonusBankReward);
    }
    call.Tell("SeasonResult", std::move(result));
}

/// A clock that was ahead has brought him there: its steps would stay closed until then. But with a clock that is
/// behind it looks the same, and that must not cost him the season that he is in. So it takes a week.
bool LeaveFutureSeason(Call& call)
{
    constexpr int64_t patience = 7 * TimeUtility::DayLength;
    int64_t now = call.CalendarNow();
    // Zero means that no season lies in the future. Otherwise it is the time at which that was
    // first seen.
    int64_t& since = call.Notes().FutureSeasonSince;
    if (call.Player().Season.StartTime <= now + TimeUtility::DayLength) {
        // Back in order: the note is cleared, and only if there was one does this count as a
        // change.
        return std::exchange(since, 0) != 0;
    }
    // A note later than now comes from a clock that has since gone back, so the week begins anew.
    // First seen on day 10, the season is kept through day 16 and left on day 17.
    if (since == 0 || since > now) {
        since = now;
        return true;
    }
    if (now < since + patience) {
        return false;
    }
    PlayerDataUtility::ReturnToSeason(call.Player(), call.Tables, now);
    since = 0;
    return true;
}

} // namespace

bool AdvanceTime(Call& call)
{
    // Who has asked for his match in time gets it, however long his device loads. But nobody holds a season or a
    // tournament open by beginning one match after the other.
    constexpr int64_t longestLoading = TimeUtility::MinuteLength;
    constexpr int64_t longestMatch = 2 * TimeUtility::HourLength;
    bool isMended = PlayerDataUtility::ShortenTimers(call.Player(), call.Tables, call.Now);
    // This goes before IsPlaying, where a start with a time still to come would count as a match
    // under way. The |= runs each mend even when an earlier one has changed something.
    isMended |= call.Notes().ForgetFuture(call.Now);
    isMended |= LeaveFutureSeason(call);
    isMended |= call.Server.Files.Readdress(call.Player());
    bool isPlaying = IsPlaying(call);
    // The grace is taken off the present. A tournament that ends at 12:00 stays open for about a
    // minute, or until about 14:00 while a match is under way.
    bool isTournamentOver = PlayerDataUtility::IsTournamentExpired(
        call.Player(), call.CalendarNow() - (isPlaying ? longestMatch : longestLoading));
    if (isTournamentOver) {
        EndTournament(call, false);
    }
    // The season comes second, so that ratings from the tournament go to the season that is
    // ending. It has no minute for loading: without a match it ends on the dot.
    bool isSeasonOver = call.CalendarNow() >= call.Player().Season.EndTime + (isPlaying ? longestMatch : 0);
    if (isSeasonOver) {
        EndSeason(call);
    }
    return isMended || isTournamentOver || isSeasonOver;
}

std::string LastWonRound(const PlayerData& player)
{
    std::string won;
    // Later wins overwrite earlier ones, so the order of the fixtures counts: won, won, lost gives
    // the id of the second.
    for (const auto& fixture : player.ActiveTournamentData.Fixtures) {
        if (fixture->IsPlayed() && fixture->IsVictory()) {
            won = fixture->id;
        }
    }
    return won;
}

TournamentOutcome EndTournament(Call& call, bool isAfterMatch)
{
    const PlayerData& player = call.Player();
    // The round and both ratings are read before FinishTournament changes the player. The
    // reference above would show only the new values afterwards.
    std::string lastWon = LastWonRound(player);
    int maxRating = player.MaxEloRating;
    int seasonRating = player.Season.MaxRating;
    TournamentOutcome outcome =
        PlayerDataUtility::FinishTournament(call.Player(), call.Tables, call.CalendarNow(), call.Random);
    // The ratings go in as differences: a best of 1500 that becomes 1520 gives 20, and one that
    // was not beaten gives 0.
    AddGain(call, lastWon,
            {outcome.Reward, outcome.RatingReward, player.MaxEloRating - maxRating,
             player.Season.MaxRating - seasonRating});
    call.Notes().TournamentOpponent.clear();
    // After a match, third place leaves the message without a prize and second place has it in
    // there. When time has run out there is no match result to carry it, so it is in there for
    // each place.
    bool isInMessage = HasPrizeWindow(outcome) || !isAfterMatch;
    call.Tell("TMEnd", {{"Stats", ToJson(outcome.Result)},
                        {"Rewards", isInMessage ? ToJson(outcome.Reward) : JsonDictionary()},
                        {"ratingReward", isInMessage ? outcome.RatingReward : 0}});
    return outcome;
}

bool HasPrizeWindow(const TournamentOutcome& outcome)
{
    return outcome.Result.Position <= 2;
}

} // namespace Orvanne::Kestrune
