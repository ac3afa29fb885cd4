// Whom a player meets next, and what he may know about others.

#include "engine/math/Random.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/PublicDocuments.h"
#include "server/world/World.h"

namespace Orvanne::Kestrune {

namespace {

/// Somebody who can play.
struct Candidate
{
    std::string Id;
    int Level = 0;
};

// People of the world and players go into one list, and for the players both bounds are included.
// The list may be empty, and then ChooseOpponent asks again with wider bounds.
std::vector<Candidate> FindCandidates(Call& call, int lowest, int highest)
{
    std::vector<Candidate> found;
    auto today = call.Server.World.Today(call.Now);
    for (int place : today->FindByRating(lowest, highest)) {
        const Person& person = today->All[static_cast<size_t>(place)];
        found.push_back({person.Id, person.Level});
    }
    // Players too, once their agents have learned something. Of many some who stand together.
    constexpr size_t many = 25;
    auto findPlayers = [&](int from) {
        return call.Server.Database.Open()->List<std::string, int, bool>(
            "SELECT id, level, (SELECT COUNT(*) FROM files WHERE owner_id = players.id AND bound_to = 'profile') "
            "FROM players WHERE rating >= ? AND rating <= ? AND name <> '' ORDER BY rating LIMIT 25",
            from, highest);
    };
    // The first look starts at a random rating, so that it isn't always the lowest 25 of a crowded
    // range who are found. If it starts so high that fewer than 25 rows are left, a second look
    // from the bottom replaces it, and no player is listed twice. `many` and the LIMIT in the
    // query must stay the same number.
    auto players = findPlayers(call.Random.Range(lowest, highest + 1));
    if (players.size() < many) {
        players = findPlayers(lowest);
    }
    for (auto& [id, level, hasAgent] : players) {
        // This is checked after the LIMIT, so fewer than 25 may be added, or none. The caller must
        // be left out: the range for training has his own rating in the middle.
        if (hasAgent && id != call.UserId) {
            found.push_back({id, level});
        }
    }
    return found;
}

/// With such a rating, of about the player's level, and nobody whom he has met lately if that can be.
std::string ChooseOpponent(Call& call, int lowest, int highest)
{
    std::vector<Candidate> candidates = FindCandidates(call, lowest, highest);
    // Each step widens the first bounds, not the last ones: 300 to 400 becomes 250 to 450, then
    // 200 to 500, and in the end -500 to 1200. The first range with somebody in it is taken.
    for (int wider = 50; candidates.empty() && wider <= 800; wider *= 2) {
        candidates = FindCandidates(call, lowest - wider, highest + wider);
    }
    if (candidates.empty()) {
        throw Refusal(ResponseStatus::NoOpponentAvailable, "Nobody has such a rating");
    }
    int level = call.Player().Level;
    using Order = std::tuple<bool, float>;
    // Tuples compare their first part first, and false comes before true, so a stranger of a
    // distant level still beats somebody already met. Among equals the level decides, blurred by
    // chance: one level away with a draw of 0.8 gives 2.2, and loses to two levels away with a
    // draw of 0.1, which gives 2.15.
    auto orderOf = [&](const Candidate& candidate) {
        // Chance decides between neighbours.
        float distance = static_cast<float>(std::abs(candidate.Level - level)) + 1.5f * call.Random.Value();
        return Order(call.Notes().HasMet(candidate.Id), distance);
    };
    const Candidate* best = nullptr;
    Order bestOrder;
    for (const Candidate& candidate : candidates) {
        // The order is worked out once for each candidate and kept, because asking again would
        // draw another number. The first candidate must be taken without comparing, as an empty
        // Order sorts like a stranger at distance 0.
        if (Order order = orderOf(candidate); !best || order < bestOrder) {
            best = &candidate;
            bestOrder = order;
        }
    }
    return best->Id;
}

/// The same one until they have played.
Json AnswerOpponent(Call& call, std::string& chosen, int lowest, int highest)
{
    std::shared_ptr<PlayerData> opponent;
    // `chosen` refers to the caller's own variable. For leagues and tournaments that is a note, so
    // writing it below makes the next request find the same opponent here. One who has been met,
    // or can't be found any more, is replaced.
    if (!chosen.empty() && !call.Notes().HasMet(chosen)) {
        opponent = call.FindPlayer(chosen);
    }
    if (!opponent) {
        chosen = ChooseOpponent(call, lowest, highest);
        opponent = call.FindPlayer(chosen);
    }
    return JsonDictionary{{"opponentData", WritePublicDocument(*opponent)}};
}

Json GetLeagueOpponent(Call& call)
{
    const auto& league = call.Player().CurrentLeague;
    // No league and no fixture left both end as null, so one check covers both and `league` can be
    // followed after it.
    auto fixture = league ? league->GetNextFixture(call.UserId) : nullptr;
    if (!fixture) {
        throw Refusal(ResponseStatus::UserNotInLeague, "There is no match to play in a league");
    }
    auto [lowest, highest] =
        PlayerDataUtility::GetOpponentRatings(call.Player().EloRating, fixture->day == league->maxDays);
    return AnswerOpponent(call, call.Notes().LeagueOpponent, lowest, highest);
}

/// Each round takes the next part of the range.
Json GetTournamentOpponent(Call& call)
{
    const PlayerData& player = call.Player();
    auto scheduled = PlayerDataUtility::GetActiveTournament(player, call.Tables);
    auto fixture = PlayerDataUtility::GetNextTournamentFixture(player);
    if (!scheduled || !fixture) {
        throw Refusal(ResponseStatus::FixtureNotFound, "There is no match to play in a tournament");
    }
    const TournamentInfo& tournament = *scheduled->Tournament;
    // At least one round, because `bound` divides by it.
    int rounds = std::max(tournament.Rounds, 1);
    // With a rating of 1000, a range from -100 to 200 and 3 rounds, the bounds are 900, 1000, 1100
    // and 1200. Day 2 takes 1000 to 1100, so days count from 1 and neighbouring rounds share a
    // bound.
    auto bound = [&](int round) {
        return player.EloRating + tournament.RatingRangeLower +
               (tournament.RatingRangeUpper - tournament.RatingRangeLower) * round / rounds;
    };
    return AnswerOpponent(call, call.Notes().TournamentOpponent, bound(fixture->day - 1), bound(fixture->day));
}

// The empty local string remembers nothing, so each request chooses anew. A rating of 350 looks
// from 250 to 450 first.
Json GetTrainingOpponent(Call& call)
{
    constexpr int width = 100;
    int rating = call.Player().EloRating;
    std::string anybody;
    return AnswerOpponent(call, anybody, rating - width, rating + width);
}

// Never returns null, so those who call it follow the pointer without a check.
std::shared_ptr<PlayerData> FindAsked(Call& call)
{
    auto player = call.FindPlayer(call.Asked<std::string>("UserID_or_Email"));
    if (!player) {
        throw Refusal(ResponseStatus::UserDataNotFound, "No such player");
    }
    return player;
}

Json GetCustomUserData(Call& call)
{
    return WritePublicDocument(*FindAsked(call));
}

Json GetCustomUserDataBrief(Call& call)
{
    auto player = FindAsked(call);
    // This has to happen before the document is written, since WritePublicDocument leaves the
    // statistics in.
    player->Statistics.LastMatches.clear();
    return WritePublicDocument(*player);
}

} // namespace

void AddOpponentFunctions(FunctionTable& table)
{
    table.Add("GetLeagueOpponent", GetLeagueOpponent, Caller::Player, AnswerForm::Shown);
    table.Add("GetTournamentOpponent", GetTournamentOpponent, Caller::Player, AnswerForm::Shown);
    table.Add("GetTrainingOpponent", GetTrainingOpponent, Caller::Player, AnswerForm::Shown);
    table.Add("GetCustomUserData", GetCustomUserData, Caller::Player, AnswerForm::Shown);
    table.Add("GetCustomUserData_Brief", GetCustomUserDataBrief, Caller::Player, AnswerForm::Shown);
}

} // namespace Orvanne::Kestrune
