/*
 * Puts places, rounds, matches and times of competitions into words for the player. Leagues and
 * tournaments are told apart by the record, or for a match by looking for it among the fixtures of
 * the active tournament. Tournament texts meet in RoundName, which names a round by its distance
 * from the final.
 */
#include "game/ui/competitions/CompetitionNames.h"

#include "game/data/profile/HistoryRecord.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Leagues.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

std::string CupIcon(int place, int cups)
{
    constexpr const char* icons[] = {"trophy-gold", "trophy-silver", "trophy-bronze"};
    // cups may be 3 at most, the number of drawings. A place out of range gives an empty string:
    // place 3 of 2 cups has none.
    return place >= 1 && place <= cups ? icons[place - 1] : "";
}

std::string NameOf(const HistoryRecord& record)
{
    // A record without a league result must hold a tournament result, which is read next.
    if (record.LeagueResult) {
        return PlayerDataUtility::GetLocalizedLeagueLevelName(record.LeagueResult->Level);
    }
    auto scheduled =
        GameData::Instance().Tournaments.FindScheduledTournament(record.TournamentResult->ScheduledTournamentId);
    // A tournament that the schedule doesn't know gets an empty name.
    return scheduled ? scheduled->Tournament->LocalizedName() : "";
}

std::string PlaceIn(const HistoryRecord& record)
{
    constexpr int finalist = 2;
    if (record.LeagueResult) {
        return PlayerDataUtility::GetLocalizedPlace(record.LeagueResult->Place);
    }
    const TournamentResult& result = *record.TournamentResult;
    auto scheduled = GameData::Instance().Tournaments.FindScheduledTournament(result.ScheduledTournamentId);
    // Without the tournament its number of rounds is unknown, so the bare place has to do.
    if (!scheduled || result.Position <= finalist) {
        return PlayerDataUtility::GetLocalizedPlace(result.Position);
    }
    int rounds = scheduled->Tournament->Rounds;
    // From 3 on, Position tells how early he went out. With 4 rounds, position 3 gives 4 + 2 - 3 =
    // 3, the semifinal; 4 gives round 2, the quarterfinal; 5 gives "Round 1".
    return RoundName(rounds + finalist - result.Position, rounds);
}

std::string RoundName(int round, int rounds)
{
    // Rounds count from 1, so the final has the number rounds itself. Of 4 rounds the first is 3
    // away from the final and goes by its number.
    switch (rounds - round) {
    case 0:
        return LocalizationManager::Text("league.tournament.round.final");
    case 1:
        return LocalizationManager::Text("league.tournament.round.halffinal");
    case 2:
        return LocalizationManager::Text("league.tournament.round.quarterfinal");
    default:
        return LocalizationManager::Format("league.tournament.round.format", round);
    }
}

std::string CompetitionOf(const LeagueFixtures& match)
{
    if (match.IsAgentMatch) {
        return LocalizationManager::Text("league.history.agent");
    }
    const PlayerData& player = Player();
    const auto& rounds = player.ActiveTournamentData.Fixtures;
    // The ids decide, and what isn't found here counts as a league match. The number of fixtures
    // serves as the number of rounds: day 3 of 3 is the final.
    if (std::any_of(rounds.begin(), rounds.end(), [&match](const auto& round) { return round->id == match.id; })) {
        auto scheduled = PlayerDataUtility::GetActiveTournament(player, GameData::Instance());
        return scheduled->Tournament->LocalizedHeader() + " · " + RoundName(match.day, static_cast<int>(rounds.size()));
    }
    return PlayerDataUtility::GetLocalizedLeagueLevelName(player.LeagueLevel) + " · " +
           LocalizationManager::Format("league.schedule.matchnumber.format", match.day);
}

std::string ResultOf(const LeagueFixtures& match)
{
    return match.Stats.IsCanceled ? LocalizationManager::Text("league.retired") : match.ScoreString();
}

std::string ClockText(int64_t milliseconds)
{
    // Whole seconds, rounded down: 1450000 ms are 1450 seconds, "24:10". A time that has run out
    // shows "00:00", and minutes go on past 59.
    int64_t seconds = std::max(milliseconds, int64_t{0}) / 1000;
    return Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60);
}

} // namespace Orvanne::Kestrune
