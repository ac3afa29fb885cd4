/*
 * Asks the server whom the player meets next, or about his tournament, and writes the answers into
 * the profile. The searches for an opponent share one request that parses and checks him; for the
 * league and tournaments he is then put into the next fixture. Joining a tournament first notes
 * the price and the old attempts, asks, and changes the profile only once the answer is there.
 * Joining and updating read the tournament in the same way, and listeners are told after the
 * profile has changed.
 */
#include "game/player/CompetitionCommands.h"

#include "engine/data/Format.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/BackendLog.h"
#include "game/core/DictionaryReader.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune::Commands {

namespace {

/// Without its agent nobody would stand on the other side.
void VerifyOpponent(const PlayerData& opponent)
{
    const PlayerAgent& agent = opponent.Agent;
    // One empty address of the two is enough for a report. It is only a report: the opponent is
    // still handed on to the caller.
    if (agent.PrimaryAcDataUrl.empty() || agent.SecondaryAcDataUrl.empty()) {
        Grid::BugReporter().SendAutoReport("Agent data url is empty",
                                           Format("Opponent ID: {0}\nOpponent name: {1}\nPrimary: {2}\nSecondary: {3}",
                                                  opponent.ID, opponent.Name, agent.PrimaryAcDataUrl,
                                                  agent.SecondaryAcDataUrl));
    }
}

// The name is taken by value because it must live in the coroutine while the answer is awaited.
Task<std::shared_ptr<PlayerData>> FindOpponent(std::string function)
{
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask(RequestMessage(function));
    ResponseMessage<> answer = co_await asked;
    const Json* document = ExpectDictionary(answer.Data).Find("opponentData");
    std::shared_ptr<PlayerData> opponent =
        PlayerData::Parse(document ? *document : Json(), false, false, GameData::Instance());
    VerifyOpponent(*opponent);
    co_return opponent;
}

void Meet(const std::shared_ptr<LeagueFixtures>& fixture, const std::shared_ptr<PlayerData>& opponent)
{
    // Without a fixture nothing is written, and the caller still has his opponent. The fixture is
    // shared, so whoever holds the same pointer sees him at once. The rating stored is the
    // player's own at this moment, not the opponent's.
    if (fixture) {
        fixture->TopPlayer = opponent;
        fixture->playerID_1 = opponent->ID;
        fixture->PlayerRating = Player().EloRating;
    }
}

/// An answer that names none leaves him in none.
void ReadTournament(PlayerData& player, const Json& answer, std::string_view key)
{
    const GameData& data = GameData::Instance();
    const Json* tournament = ExpectDictionary(answer).Find(key);
    player.ParseCurrentTournament(tournament ? *tournament : Json(), data);
    // The arena of a tournament must not outlast it, so a player who is in none goes back to the
    // arena of his league.
    if (!PlayerDataUtility::IsJoinedTournament(player)) {
        player.CurrentArena = player.LeagueArena(data);
    }
}

} // namespace

void Meet(const std::shared_ptr<PlayerData>& opponent)
{
    const PlayerData& player = Player();
    Meet(player.CurrentLeague ? player.CurrentLeague->GetNextFixture(player.ID) : nullptr, opponent);
}

Task<std::shared_ptr<PlayerData>> FindLeagueOpponent()
{
    std::shared_ptr<PlayerData> opponent = co_await FindOpponent("GetLeagueOpponent");
    Meet(opponent);
    co_return opponent;
}

Task<std::shared_ptr<PlayerData>> FindTournamentOpponent()
{
    std::shared_ptr<PlayerData> opponent = co_await FindOpponent("GetTournamentOpponent");
    Meet(PlayerDataUtility::GetNextTournamentFixture(Player()), opponent);
    co_return opponent;
}

// Nothing is put into a fixture here, unlike in the two searches above, so the result of the task
// is the only way to the opponent.
Task<std::shared_ptr<PlayerData>> FindTrainingOpponent()
{
    return FindOpponent("GetTrainingOpponent");
}

Task<> JoinTournament(std::shared_ptr<const TournamentScheduleRecord> tournament)
{
    AnalyticsHelper::CheckMemoryUsage();
    PlayerController& controller = *Grid::PLC();
    const PlayerData& player = *controller.PlayerData();
    // A copy, because the profile's own record may change once he has joined, while the old
    // attempts are still needed below. If he never entered this tournament, the defaults go to the
    // server.
    TournamentInstance before;
    if (const TournamentInstance* known = player.Tournaments.Find(*tournament)) {
        before = *known;
    }
    // Worked out once, before the request, so that the server and the analytics are given the same
    // price.
    Price price = PlayerDataUtility::GetJoinPrice(player, *tournament);
    RequestMessage request("JoinTournament", {{"tournamentId", tournament->Id},
                                              {"price", price.Value},
                                              {"prem", player.Currency.PremiumCoins},
                                              {"coins", player.Currency.GoldCoins},
                                              {"Attempts", before.Attempts},
                                              {"LastGame", ToJson(before.LastGameDate)},
                                              {"LastGameSeason", ToJson(before.LastGameSeason)}});
    BackendLog::Send(LogEvent::tournament, "JoinTournament", tournament->Id);
    Task<ResponseMessage<>> asked = controller.Ask(std::move(request));
    ResponseMessage<> answer = co_await asked;
    // An await that throws never gets here, so a refused entry leaves the profile as it was. The
    // entry is booked first, at the server's time plus the player's shift, and then the tournament
    // in the answer is read over it.
    controller.Apply([&](PlayerData& player) {
        PlayerDataUtility::JoinTournament(player, *tournament, GameData::Instance(),
                                          answer.ServerTime + player.Client.TimeShift);
        ReadTournament(player, answer.Data, "tournament");
    });
    AnalyticsHelper::SpendCredits("JoinTournament", tournament->Id, price);
    // The last argument tells a first entry: 0 attempts before give true, 1 gives false.
    AnalyticsHelper::TournamentStarted(*tournament, controller.PlayerData()->LeagueLevel, before.Attempts == 0);

    HintsData& hints = controller.Hints();
    if (tournament->StartTime > 0) {
        // The insertion is true only for an id that was not there yet, and the flag is only ever
        // added to, so changes still unsaved from elsewhere are kept.
        hints.IsDirty |= hints.AnnouncedStartedTournaments.insert(tournament->Id).second;
    }
    hints.IsDirty |= hints.ViewedTournaments.insert(tournament->Id).second;
    BackendLog::Send(LogEvent::tournament, "JoinTournamentEnd", tournament->Id);
    controller.SaveHintsData();
    // Listeners come last, when profile and hints are both in their final state.
    PlayerController::TournamentUpdated.Invoke();
    PlayerController::NewMarkRemoved.Invoke();
}

Task<> UpdateTournament()
{
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask("GetTournament");
    ResponseMessage<> answer = co_await asked;
    Grid::PLC()->Apply([&](PlayerData& player) { ReadTournament(player, answer.Data, "Tournament"); });
    PlayerController::TournamentUpdated.Invoke();
}

} // namespace Orvanne::Kestrune::Commands
