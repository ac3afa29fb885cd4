/*
 * Lets developers change their profile through the server and finish matches without playing them.
 * Most commands only name a server function and its arguments and hand them to one helper, which
 * waits for the answer and then loads the profile again. The match commands find the next fixture,
 * make sure that it has an opponent, and send a start and a made-up result through the ordinary
 * match commands. A few only read from the server, and the last two touch nothing but the profile
 * in memory.
 */
#include "game/player/DeveloperCommands.h"

#include "game/core/DictionaryReader.h"
#include "game/core/Log.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/LeagueMatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/TournamentMatchInfo.h"
#include "game/notifications/HintRules.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/MatchCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune::Commands {

namespace {

// Both parameters are taken by value: most callers return this task without awaiting it, so
// references to their locals would dangle. The profile is restored only after the server has
// answered; if the request throws, the old one stays.
Task<> Change(std::string function, JsonDictionary arguments = {})
{
    PlayerController& controller = *Grid::PLC();
    Task<ResponseMessage<>> asked = controller.Ask(RequestMessage(std::move(function), std::move(arguments)));
    co_await asked;
    Task<> restoring = controller.Restore();
    co_await restoring;
}

Task<> ChangeSeasonPromotion(std::string function)
{
    Task<> changing = Change(std::move(function));
    co_await changing;
    // Comes after the profile has been loaded again, and is skipped when the change failed.
    HintRules::ForgetSeasonPromotion();
}

/// The server hears the same as of a match that was played.
Task<> Play(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture, bool isWon)
{
    // The loser gets 4 points and the winner the match's TieBreakPoints. If these are 7, a win is
    // sent as 7 to 4 and a loss as 4 to 7.
    constexpr int losersPoints = 4;
    match->PlayerData = Grid::PLC()->PlayerData();
    // The fixture must have its opponent by now; both callers search for one first if it is empty.
    match->OpponentData = fixture->TopPlayer;
    Log::Write(LogCategory::General, "[Console] Start match {0}", fixture->day);
    Task<> starting = StartMatch(match, fixture);
    // The start has to be through before the result is sent, as in a match that is really played.
    co_await starting;

    MatchEndEventArgs result;
    result.MatchInfo = match;
    result.Fixture = fixture;
    result.Statistics = std::make_shared<MatchStatisticsData>();
    result.Statistics->BottomPlayer.Points = isWon ? match->TieBreakPoints : losersPoints;
    result.Statistics->TopPlayer.Points = isWon ? losersPoints : match->TieBreakPoints;
    result.WinnerSide = isWon ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
    // The result is a local of this coroutine and so stays alive until the saving has ended.
    Task<SaveMatchResponse> saving = SaveMatch(result);
    co_await saving;
    Log::Write(LogCategory::General, "[Console] Match ended {0}", fixture->day);
}

// Null when he has no league or the league has no fixture left for him; callers take either as the
// end.
std::shared_ptr<LeagueFixtures> NextLeagueFixture()
{
    const PlayerData& player = Player();
    return player.CurrentLeague ? player.CurrentLeague->GetNextFixture(player.ID) : nullptr;
}

std::shared_ptr<LeagueFixtures> NextTournamentFixture()
{
    return PlayerDataUtility::GetNextTournamentFixture(Player());
}

} // namespace

// Returns the helper's task as it is, so a failure of the request or of the reload reaches whoever
// awaits it. The other plain setters work the same way.
Task<> DebugSetCoins(int count)
{
    return Change("Dev_SetCoins", {{"count", count}});
}
Task<> DebugSetPremiumCoins(int count)
{
    return Change("Dev_SetPremiumCoins", {{"count", count}});
}
Task<> DebugSetEnergy(int balls)
{
    return Change("Dev_SetEnergy", {{"energy", balls}});
}
Task<> DebugSetSeasonPoints(int count)
{
    return Change("Debug_SetSeasonPoints", {{"seasonPoints", count}});
}
Task<> DebugSetEloRating(int rating)
{
    return Change("Debug_SetEloRating", {{"rating", rating}});
}

Task<> DebugSetPlayerLevel(int level)
{
    // This is no coroutine, so the exception leaves the call itself and not the task. Level 0
    // throws, level 1 goes to the server.
    if (level < 1) {
        throw std::invalid_argument("Player level value must be a positive number.");
    }
    return Change("Debug_SetPlayerLevel", {{"level", level}});
}

Task<> DebugSetLeagueLevel(int level)
{
    return Change("Dev_SetLeagueLevel", {{"level", level}});
}
Task<> DebugSetPlayerWinRate(float rate)
{
    return Change("Dev_SetUserWinRate", {{"winrate", rate}});
}

// Only the id is read, and before the call returns, so the item need not outlive it.
Task<> DebugAddEquipmentCards(const EquipmentItem& item, int count)
{
    return Change("Debug_AddEquipmentCards", {{"equipmentId", item.Id}, {"count", count}});
}

Task<> DebugAddSkillCards(const UserParametrInfo& skill, int count)
{
    return Change("Debug_AddSkillCards", {{"skillId", skill.Id}, {"count", count}});
}

Task<> DebugAddBoostCards(const BoostInfo* boost, int count)
{
    JsonDictionary arguments{{"count", count}};
    // Without a boost the argument is left out altogether, not sent as null.
    if (boost) {
        arguments["boostId"] = boost->Id;
    }
    return Change("Dev_AddBoostCards", std::move(arguments));
}

Task<> DebugSetSkillsLevel(int level)
{
    return Change("Dev_SetSkillsLevel", {{"level", level}});
}
Task<> DebugResetUpgrades()
{
    return Change("Debug_ResetUpgrades");
}
Task<> DebugResetInventory()
{
    return Change("Dev_ResetInventory");
}
Task<> DebugExpireDailyOffers()
{
    return Change("Debug_ExpireDailyOffers");
}
Task<> DebugResetDailyOffers()
{
    return Change("Debug_ResetDailyOffers");
}
Task<> DebugResetDailyRewards()
{
    return Change("Dev_ResetDailyRewards");
}
Task<> DebugExpireSeason()
{
    return Change("Debug_ExpireSeason");
}

// The numbers are copied into the arguments before the call returns, so the statistics may go away
// while the task runs.
Task<> DebugSetMatchesStatistics(const PlayerStatistics& statistics)
{
    return Change("Dev_SetMatchesStatistics", {{"trainingPlayed", statistics.TrainingMatchesPlayed},
                                               {"trainingWon", statistics.TrainingMatchesWon},
                                               {"leaguePlayed", statistics.LeagueMatchesPlayed},
                                               {"leagueWon", statistics.LeagueMatchesWon},
                                               {"tournamentPlayed", statistics.TournamentMatchesPlayed},
                                               {"tournamentWon", statistics.TournamentMatchesWon}});
}
// Only reads, so the profile is not loaded again. An answer without the numbers gives an empty map
// and no error.
Task<std::map<std::string, double>> DebugGetStatistics()
{
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask("Dev_GetStatistics");
    ResponseMessage<> answer = co_await asked;
    const Json* numbers = ExpectDictionary(answer.Data).Find("Stats");
    co_return numbers ? FromJson<std::map<std::string, double>>(*numbers) : std::map<std::string, double>();
}
Task<> DebugSetStatistic(std::string name, double value)
{
    return Change("Dev_SetStatistic", {{"key", std::move(name)}, {"val", value}});
}
Task<> DebugResetChallenges()
{
    return Change("Dev_ResetChallenges");
}
Task<> DebugResetRatingRewards()
{
    return Change("Dev_ResetRatingRewards");
}
Task<> DebugSwitchBalance()
{
    // Without a number the server takes the first one.
    bool isFirst = Player().BalanceVersion.value_or(1) == 1;
    // A player with version 1, or with none, is sent to 2. With any other number the argument is
    // left out, which brings him back to the first, so repeated calls go to and fro.
    return Change("Debug_SwitchBalance", isFirst ? JsonDictionary{{"balanceVersion", 2}} : JsonDictionary());
}

Task<> DebugSetTimeShift(int64_t milliseconds)
{
    return Change("Dev_SetTimeShift", {{"timeShift", milliseconds}});
}
Task<> DebugResetTournaments()
{
    return Change("Dev_ResetTournaments");
}
Task<> DebugCreateSeasonPromotion()
{
    return ChangeSeasonPromotion("dev_CreateSeasonPassPromotionOffer");
}
Task<> DebugResetSeasonPromotion()
{
    return ChangeSeasonPromotion("dev_ResetSeasonPromotionOffer");
}
Task<> DebugResetRating()
{
    // The server function takes a list of players; it is given only this one.
    return Change("ResetRatingForUsers", {{"users", JsonList{Player().ID}}});
}
Task<> DebugSendTournamentNotifications()
{
    return Change("sendTournamentNotificationsTest");
}
// The table travels as one string inside the arguments and is not parsed here, so a mistake in its
// JSON does not show on this side.
Task<> DebugSendHourlyTable(std::string table)
{
    return Change("SendJsonToHourlyLeaderboard", {{"JsonData", std::move(table)}});
}
// Hands back the answer's data unparsed and leaves the profile alone.
Task<Json> DebugGetHourlyTable()
{
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask("GetJsonToHourlyLeaderboard");
    ResponseMessage<> answer = co_await asked;
    co_return answer.Data;
}
Task<> DebugGenerateFixtures()
{
    constexpr int limit = 10;
    return Change("GenerateFixturesForGroupListWithLabel", {{"Limit", limit}});
}

// Plays the next fixture of the league, whoever is to win. It needs a league with a fixture left,
// otherwise the task fails with a logic error.
Task<> DebugPlayLeagueMatch(bool isWon)
{
    std::shared_ptr<LeagueFixtures> fixture = NextLeagueFixture();
    if (!fixture) {
        throw std::logic_error("The league is over");
    }
    // The search puts the opponent into the player's next fixture, which is the one held here, so
    // its result can be ignored. An opponent who is already there is kept.
    if (!fixture->TopPlayer) {
        Task<std::shared_ptr<PlayerData>> finding = FindLeagueOpponent();
        co_await finding;
    }
    // Read only after the search, so that the league is the one in the profile at this moment.
    const std::shared_ptr<League>& league = Player().CurrentLeague;
    auto match = std::make_shared<LeagueMatchInfo>(league, static_cast<int>(league->Fixtures.size()));
    match->Type = MatchTypes::League;
    Task<> playing = Play(match, fixture, isWon);
    co_await playing;
}

// The player must be in a league when this starts. With 3 matches to win, matches 0, 1 and 2 are
// won and all later ones lost.
Task<> DebugCompleteLeague(int matchesToWin, bool playFinals)
{
    // The id is copied because the league in the profile can be another one after a match.
    std::string league = Player().CurrentLeague->ID;
    for (int match = 0;; ++match) {
        std::shared_ptr<LeagueFixtures> fixture = NextLeagueFixture();
        const League& current = *Player().CurrentLeague;
        // Fixture and league are looked up anew in each round, as every match changes them. The
        // loop ends when no fixture is left, when another league has begun, or at the last day if
        // the finals are not wanted; without the test of the id it would go on into the next
        // league.
        if (!fixture || current.ID != league || (fixture->day == current.maxDays && !playFinals)) {
            co_return;
        }
        Task<> playing = DebugPlayLeagueMatch(match < matchesToWin);
        co_await playing;
    }
}

Task<> DebugPlayTournamentMatch(bool isWon)
{
    std::shared_ptr<LeagueFixtures> fixture = NextTournamentFixture();
    if (!fixture) {
        throw std::logic_error("The player is in no tournament");
    }
    // As in the league, the search fills this same fixture, and the match below takes the opponent
    // from there.
    if (!fixture->TopPlayer) {
        Task<std::shared_ptr<PlayerData>> finding = FindTournamentOpponent();
        co_await finding;
    }
    auto match = std::make_shared<TournamentMatchInfo>();
    match->Type = MatchTypes::Tournament;
    match->Tournament = match->ScheduledTournament =
        PlayerDataUtility::GetActiveTournament(Player(), GameData::Instance());
    // The day of a tournament fixture serves as the number of its round.
    match->Round = fixture->day;
    Task<> playing = Play(match, fixture, isWon);
    co_await playing;
    // The tournament is fetched again so that the next call finds the round that follows. The
    // league match above needs no such step of its own.
    Task<> updating = UpdateTournament();
    co_await updating;
}

Task<> DebugPlayTournamentUntilFinal()
{
    for (;;) {
        std::shared_ptr<LeagueFixtures> fixture = NextTournamentFixture();
        const auto& rounds = Player().ActiveTournamentData.Fixtures;
        // Every round before the last is won and the last is left open: with 4 rounds it stops
        // once the next fixture has day 4. It also stops when he has no fixture.
        if (!fixture || fixture->day >= static_cast<int>(rounds.size())) {
            co_return;
        }
        Task<> playing = DebugPlayTournamentMatch(true);
        co_await playing;
    }
}

// The answer is a bare number. His own profile in memory is not loaded again, although the server
// may have converted it.
Task<int> DevConvertUserData()
{
    Task<ResponseMessage<int>> asked = Grid::PLC()->Ask<int>(RequestMessage("Dev_ConvertUserData"));
    ResponseMessage<int> answer = co_await asked;
    co_return answer.Data;
}

Task<> DevEnableAgentLogs(bool isOn)
{
    // If the setting is already so, a finished task comes back: no request is sent and the profile
    // is not loaded again.
    if (Player().Settings.SaveAgentLogs == isOn) {
        return CompletedTask<void>();
    }
    return Change("Dev_EnableAgentLogs", {{"enable", isOn}});
}

Task<> DevForceSaveAgentKnowledge(bool isOn)
{
    return Change("Dev_ForceSaveAgentKnowledge", {{"enable", isOn}});
}

// Written straight into the profile in memory and not sent to the server, so any command here that
// loads the profile again can undo it. The same goes for the location below.
void DebugSetGameRecordMode(GameRecordMode mode)
{
    Player().Settings.RecordMode = mode;
}

void DebugSetLocation(std::shared_ptr<const LocationInfo> location)
{
    Player().CurrentArena = std::move(location);
}

} // namespace Orvanne::Kestrune::Commands
