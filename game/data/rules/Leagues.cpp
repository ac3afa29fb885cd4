/*
 * Opens a league as a row of unplayed fixtures on the player's profile, and later closes it into a
 * result, a prize and a new level. The fixtures receive their scores between the two calls, and
 * FinishLeague adds up what they hold. It then takes the league off the profile, so StartLeague
 * has to run again before there are fixtures to play.
 */
#include "game/data/rules/Leagues.h"

#include "engine/data/Format.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/History.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

void StartLeague(PlayerData& player, const GameData& data, int64_t now)
{
    auto league = std::make_shared<League>();
    league->Level = player.LeagueLevel;
    league->name = BalanceOf(player, data).GetLeagueByLevel(league->Level)->NameKey;
    league->StartSeasonTimestamp = now;
    league->DayLengthMs = TimeUtility::DayLength;
    // The start time tells one player's leagues apart: player "p" at 5000 gets league "p.5000",
    // whose first fixture is "p.5000.1".
    league->ID = player.ID + "." + std::to_string(now);
    for (int day = 1; day <= league->maxDays; ++day) {
        auto fixture = std::make_shared<LeagueFixtures>(player.ID, std::string(), MatchTypes::League);
        fixture->id = league->ID + "." + std::to_string(day);
        fixture->day = day;
        league->Fixtures.push_back(std::move(fixture));
    }
    player.CurrentLeague = std::move(league);
}

LeagueOutcome FinishLeague(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random)
{
    // Checked before anything is touched, so a call without a league leaves the profile as it was.
    if (!player.CurrentLeague) {
        throw std::invalid_argument("The player is in no league");
    }
    const League& league = *player.CurrentLeague;
    LeagueOutcome outcome;
    LeagueResult& result = outcome.Result;
    result.ID = league.ID;
    result.Level = league.Level;
    result.MaxDays = league.maxDays;
    result.FirstDayUS = league.StartSeasonTimestamp / 1000;
    // Who plays many matches a day is through earlier: the result tells when.
    int64_t played = std::max<int64_t>(now - league.StartSeasonTimestamp, 0) / 1000;
    // Nine days and 172800 seconds since the start give 19200 seconds a day. The lower limit of
    // one keeps a league without days from dividing by zero.
    result.DayLengthInSec = static_cast<int32_t>(played / std::max(league.maxDays, 1));
    for (const auto& fixture : league.Fixtures) {
        bool isWon = fixture->IsPlayed() && fixture->IsVictory();
        result.Games += fixture->IsPlayed();
        result.Wins += isWon;
        result.Points += isWon ? fixture->score_0 : 0;
        result.DurSec += fixture->matchTime;
    }
    // Every defeat costs a place.
    result.Loses = result.Games - result.Wins;
    // Seven wins in nine games are two defeats, and so third place. Fixtures that were not played
    // are in neither number.
    result.Place = result.Loses + 1;
    RegisterLastLeague(player, result, data);

    const Balance& balance = BalanceOf(player, data);
    // The prize goes by the level the league was played at, the next level by the rating alone.
    const RewardSet& prize = balance.GetLeagueByLevel(league.Level)->GetLeagueEndReward(result.Place);
    outcome.Reward = DrawReward(player, prize, data, random);
    AcceptReward(player, outcome.Reward);
    outcome.NewLevel = player.LeagueLevel = balance.GetLeagueLevel(player.EloRating);
    AddUnlockedCards(player, data);
    // Has to come after the last use of league, which refers to the object let go here.
    player.CurrentLeague.reset();
    return outcome;
}

std::string GetLocalizedPlace(int place)
{
    return Format("{0}{1} {2}", place, LocalizationManager::GetOrdinalSuffix(place),
                  LocalizationManager::Text("leagueended.place"));
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
