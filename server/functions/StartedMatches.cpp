/*
 * Follows a match from its start to its effect on the player. NoteStart keeps a record with the
 * time and the opponent's rating as it will count, and ReadResult holds the game's report against
 * that record, turning what can't have happened into a canceled loss. CountMatch then applies the
 * result to ratings, hourly points, league and tournament. It leaves the reward in the player's
 * notes, from where an advert may double it. Its steps depend on their order: old ratings are
 * copied before the rules change them, and the prize of a tournament is added before the reward is
 * noted.
 */
#include "server/functions/StartedMatches.h"

#include "engine/data/Fields.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/MatchKind.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/History.h"
#include "game/data/rules/Leagues.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Wallet.h"
#include "server/functions/AdvanceTime.h"
#include "server/functions/Call.h"
#include "server/functions/HourlyTables.h"
#include "server/functions/ReportedMatches.h"
#include "server/world/World.h"

namespace Orvanne::Kestrune {

namespace {

/// No count can be larger than the points that were played.
void LimitCounts(MatchSideData& side, int points)
{
    // Works through pointers, so the fields themselves are changed: after 30 points, 99 aces
    // become 30 and -4 become 0.
    for (int32_t* count : {&side.WinnersCount, &side.NetPoints, &side.UnforcedErrors, &side.Aces}) {
        *count = Clamp(*count, 0, points);
    }
    constexpr size_t mostSets = 5;
    constexpr int32_t mostGames = 50;
    // Only shortens the list; one with fewer sets keeps its length.
    side.Games.resize(std::min(side.Games.size(), mostSets));
    for (int32_t& games : side.Games) {
        games = Clamp(games, 0, mostGames);
    }
}

/// It ends with the point that decides it.
bool IsTieBreak(MatchTypes type, int64_t own, int64_t other)
{
    int64_t enough = type == MatchTypes::Tournament ? 10 : 7;
    int64_t most = std::max(own, other);
    int64_t lead = std::abs(own - other);
    // At the target a lead of two or more ends it, beyond the target exactly two. With 7 as the
    // target, 7:5 and 9:7 are possible; 7:6 isn't over, and 10:7 would have ended at 9:7.
    return most == enough ? lead >= 2 : most > enough && lead == 2;
}

/// By the rules, and in the time that has passed.
bool IsPossible(Call& call, const StartedMatch& match, const StoredMatchStatistics& result)
{
    constexpr int mostPoints = 150; // nobody leads by two for so long once in a million years
    constexpr float shortestRally = 0.7f;
    constexpr float shortestPoint = 3.5f; // from serve to serve; the fastest players take 9 seconds
    // Held in 64 bits, so that huge numbers from the game can't overflow in the sum or the
    // difference.
    int64_t own = result.BottomPlayer.Points;
    int64_t other = result.TopPlayer.Points;
    if (own < 0 || other < 0) {
        return false;
    }
    if (call.IsDeveloper()) { // matches may run faster than life, and have sets
        return result.SetsCount || (std::max(own, other) >= 7 && std::abs(own - other) >= 2);
    }
    if (result.SetsCount || own + other > mostPoints || !IsTieBreak(match.Type, own, other)) {
        return false;
    }
    if (match.Type == MatchTypes::Developer) {
        return true; // whose opponent leaves has won, however soon
    }
    // From milliseconds to seconds. A 7:3 has 10 points, so at least 35 seconds must have passed
    // since the start, and the told duration must lie between 7 seconds and the time passed.
    float passed = static_cast<float>(call.Now - match.Time) / 1000.0f;
    auto points = static_cast<float>(own + other);
    return passed >= shortestPoint * points && result.Duration <= passed && result.Duration >= shortestRally * points;
}

MatchKind KindOf(MatchTypes type, TrainingType training)
{
    MatchKind kind;
    kind.Type = type;
    kind.TrainingType = training;
    return kind;
}

/// Leagues and tournaments have theirs already.
std::shared_ptr<LeagueFixtures> FixtureOf(Call& call, const StartedMatch& match, const StoredMatchStatistics& result)
{
    PlayerData& player = call.Player();
    std::shared_ptr<LeagueFixtures> known;
    if (match.Type == MatchTypes::League) {
        known = player.CurrentLeague ? player.CurrentLeague->FindFixture(match.Fixture) : nullptr;
    } else if (match.Type == MatchTypes::Tournament) {
        known = PlayerDataUtility::GetNextTournamentFixture(player);
    }
    // A known fixture gets only its type here, and its score is left alone. The one built below is
    // filled with the whole result, the player being side 0.
    if (known) {
        known->MType = match.Type;
        return known;
    }
    auto fixture = std::make_shared<LeagueFixtures>(player.ID, match.Opponent, match.Type);
    fixture->id = match.Fixture;
    fixture->status = FixtureState::Played;
    fixture->Stats = result;
    fixture->score_0 = result.BottomPlayer.Points;
    fixture->score_1 = result.TopPlayer.Points;
    fixture->matchTime = static_cast<int32_t>(result.Duration);
    fixture->PlayerRating = match.OpponentRating;
    return fixture;
}

/// Gives his prize.
RewardData EndLeague(Call& call)
{
    // Needs a current league. The level is read first, because finishing may change it and the
    // message tells both the old and the new one.
    int level = call.Player().CurrentLeague->Level;
    LeagueOutcome outcome = PlayerDataUtility::FinishLeague(call.Player(), call.Tables, call.Now, call.Random);
    call.Tell("LeagueEnd", {{"Stats", ToJson(outcome.Result)},
                            {"level", level},
                            {"newLevel", outcome.NewLevel},
                            {"reward", ToJson(outcome.Reward)}});
    PlayerDataUtility::StartLeague(call.Player(), call.Tables, call.Now);
    return outcome.Reward;
}

} // namespace

StartedMatch NoteStart(Call& call, MatchTypes type, std::string fixture, const std::string& opponentId)
{
    constexpr int furthest = 300;
    // The player's own rating stands in for the opponent's, and stays if there is no opponent or
    // he isn't found.
    StartedMatch match{type, TrainingType::None, std::move(fixture), opponentId, call.Player().EloRating, call.Now};
    if (std::shared_ptr<PlayerData> opponent = call.FindPlayer(opponentId)) {
        const PlayerNotes& notes = call.Notes();
        bool isOffered = opponentId == notes.LeagueOpponent || opponentId == notes.TournamentOpponent;
        // For a player at 1000, an opponent at 1450 counts as 1300 and one at 600 as 700. If he
        // has met the one at 1450 before and the server didn't offer him, that one counts as 1000.
        int furthestAbove = isOffered || !notes.HasMet(opponentId) ? furthest : 0;
        match.OpponentRating =
            Clamp(opponent->EloRating, match.OpponentRating - furthest, match.OpponentRating + furthestAbove);
    } else if (!opponentId.empty()) {
        // Noted, but the match still starts.
        call.NoteStrange("Unknown opponent " + opponentId);
    }
    call.Notes().Start(match);
    NoteMeeting(call, match);
    return match;
}

void PayForStart(Call& call, MatchTypes type, TrainingType training, bool isForAdvert)
{
    MatchKind kind = KindOf(type, training);
    kind.ForAds = isForAdvert;
    PlayerDataUtility::PayForMatch(call.Player(), kind, call.Tables, call.Now);
}

// The player is the bottom side and keeps his default points, while the top side gets 7.
StoredMatchStatistics CanceledResult()
{
    StoredMatchStatistics result;
    result.IsCanceled = true;
    result.TopPlayer.Points = 7;
    return result;
}

StoredMatchStatistics ReadResult(Call& call, const StartedMatch& match)
{
    Json told = call.Asked<Json>("Stats");
    if (JsonDictionary* fields = told.AsDictionary()) {
        // The server's own business, and a kind of match that it doesn't save.
        fields->Remove("Reward");
        fields->Remove("RaceWinner");
    }
    // The trimmed statistics go back into the arguments, because the typed read in the next line
    // takes them from there.
    call.Arguments["Stats"] = std::move(told);
    auto result = call.Asked<StoredMatchStatistics>("Stats");
    constexpr float longest = 86'400.0f;
    // A separate MatchTime takes precedence over the duration within the statistics. Either is
    // held between zero and one day.
    result.Duration = Clamp(call.Asked<float>("MatchTime", result.Duration), 0.0f, longest);
    // Whatever else the game told of a canceled match is dropped, its points and counts included.
    if (result.IsCanceled) {
        return CanceledResult();
    }
    if (!IsPossible(call, match, result)) {
        call.NoteStrange("Impossible result of " + match.Fixture);
        return CanceledResult();
    }
    // Stands after IsPossible, which has ruled out negative points, so the sum is a valid upper
    // bound for the counts.
    int points = result.BottomPlayer.Points + result.TopPlayer.Points;
    LimitCounts(result.BottomPlayer, points);
    LimitCounts(result.TopPlayer, points);
    return result;
}

CountedMatch CountMatch(Call& call, StartedMatch match, const StoredMatchStatistics& result, Json report)
{
    PlayerData& player = call.Player();
    PlayerNotes& notes = call.Notes();
    CountedMatch counted;
    // Copied before FinishMatch, which may change all three. The opponent's change below also has
    // to be reckoned from the old rating.
    counted.OldRating = player.EloRating;
    counted.OldMaxRating = player.MaxEloRating;
    counted.OldSeasonRating = player.Season.MaxRating;
    counted.OldOpponentRating = counted.OpponentRating = match.OpponentRating;
    // Fetched before the match is finished, as the next tournament fixture may be another one
    // afterwards.
    std::shared_ptr<LeagueFixtures> fixture = FixtureOf(call, match, result);
    counted.Outcome = PlayerDataUtility::FinishMatch(player, KindOf(match.Type, match.TrainingType), result,
                                                     match.OpponentRating, call.Tables, call.Random);
    if (IsRatedMatchType(match.Type)) {
        // The same match seen from the other side, hence the negated win.
        counted.OpponentRating +=
            PlayerDataUtility::GetRatingChange(match.OpponentRating, counted.OldRating, !counted.Outcome.IsWon);
        // Players' ratings move only by their own matches. And nobody beats the same one down again and again.
        if (World::IsPerson(match.Opponent) && !notes.HasMet(match.Opponent) &&
            !call.Asked<bool>("NotUpdateOpponentElo", false)) {
            // Passes on the difference and not the new rating, because the rating in the match may
            // have been held to a bound. If 1450 counted as 1300 and the change is -8, the
            // opponent loses 8 from his real rating.
            call.Server.World.ChangeRating(call.Store(), match.Opponent,
                                           counted.OpponentRating - counted.OldOpponentRating, call.Now);
        }
    }
    PlayerDataUtility::RegisterLastMatch(player, fixture);

    AddHourlyPoints(call, match, result);
    constexpr size_t remembered = 100;
    if (!match.Opponent.empty()) {
        // The newest stands in front, so the cut to 100 drops the oldest. It comes after the
        // HasMet test above, so that this match doesn't make its own opponent a known one.
        notes.MetOpponents.insert(notes.MetOpponents.begin(), match.Opponent);
        notes.MetOpponents.resize(std::min(notes.MetOpponents.size(), remembered));
    }
    // The match was passed by value, so it remains usable below after the notes have dropped
    // theirs.
    notes.Forget(match.Type);

    // The league is over when the player has no fixture left in it. EndLeague also starts the next
    // one, so from here on CurrentLeague is the new league.
    if (match.Type == MatchTypes::League && !player.CurrentLeague->GetNextFixture(player.ID)) {
        counted.LeaguePrize = EndLeague(call);
        counted.IsLeagueOver = true;
    }
    // Receives the outcome before a tournament prize is added to it.
    KeepReport(call, match, std::move(report), counted);
    // It may have ended already, while he was away.
    bool isInTournament = match.Type == MatchTypes::Tournament && PlayerDataUtility::IsJoinedTournament(player);
    // Three things end it: a lost match, no further round, or the time running out.
    bool isTournamentOver = !counted.Outcome.IsWon || !PlayerDataUtility::GetNextTournamentFixture(player) ||
                            PlayerDataUtility::IsTournamentExpired(player, call.CalendarNow());
    notes.LastRewardMatch = match.Fixture;
    if (isInTournament && isTournamentOver) {
        // Read before EndTournament closes the tournament. If a round was won, the reward is noted
        // under that round instead of this match.
        if (std::string won = LastWonRound(player); !won.empty()) {
            notes.LastRewardMatch = won;
        }
        TournamentOutcome prize = EndTournament(call, true);
        // A prize with a window of its own is left out here, so it is neither shown twice nor
        // doubled with the match reward.
        if (!HasPrizeWindow(prize)) {
            counted.Outcome.Reward += prize.Reward;
            counted.Outcome.RatingChange += prize.RatingReward;
        }
    }
    // With that prize: he sees it as one, and may have it twice.
    notes.LastReward = counted.Outcome.Reward;
    // Starts the hour in which ApplyAdsModifier accepts an advert for this reward.
    notes.LastRewardTime = call.Now;
    return counted;
}

// The ratings are those kept while counting, but the statistics are read from the player now, so
// this belongs after CountMatch.
JsonDictionary CountedMatch::Write(const PlayerData& player) const
{
    return {{"PlayerStats", ToJson(player.Statistics)},
            {"OldELO", OldRating},
            {"ELO1", OpponentRating},
            {"OldELO1", OldOpponentRating},
            {"reward", ToJson(Outcome.Reward)},
            {"ratingReward", Outcome.RatingChange},
            {"fixtureStatus", 1}};
}

} // namespace Orvanne::Kestrune
