#include "game/ui/competitions/CompetitionNames.h"

#include "game/data/profile/HistoryRecord.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string CupIcon(int place, int cups)
{
    constexpr const char* icons[] = {"trophy-gold", "trophy-silver", "trophy-bronze"};
    return place >= 1 && place <= cups ? icons[place - 1] : "";
}

std::string NameOf(const HistoryRecord& record)
{
    if (record.LeagueResult) {
        return PlayerDataUtility::GetLocalizedLeagueLevelName(record.LeagueResult->Level);
    }
    auto scheduled =
        GameData::Instance().Tournaments.FindScheduledTournament(record.TournamentResult->ScheduledTournamentId);
    return scheduled ? scheduled->Tournament->LocalizedName() : "";
}

std::string RoundName(int round, int rounds)
{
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

std::string ResultOf(const LeagueFixtures& match)
{
    return match.Stats.IsCanceled ? LocalizationManager::Text("league.retired") : match.ScoreString();
}

std::string ClockText(int64_t milliseconds)
{
    int64_t seconds = std::max(milliseconds, int64_t{0}) / 1000;
    return Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60);
}

} // namespace Orvanne::Kestrune
