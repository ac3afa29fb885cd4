/*
 * Opens a window on one finished competition and fills it from a history record. The record
 * carries either a league result or a tournament result, and the league is asked for first. Where
 * it is missing, the tournament result is used unchecked, so one of the two must be there.
 */
#include "game/ui/competitions/LeagueResultView.h"

#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/HistoryRecord.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/ui/competitions/CompetitionNames.h"
#include "game/ui/competitions/CupView.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LeagueResultView> leagueResultViewType;

} // namespace

void LeagueResultView::Describe(Fields& fields)
{
    using Me = LeagueResultView;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Date", &Me::_date)("Cup", &Me::_cup)("Place", &Me::_place);
    fields("Statistics", &Me::_statistics)("WonCount", &Me::_won)("LostCount", &Me::_lost);
    fields.FindByName();
}

void LeagueResultView::Show(const HistoryRecord& record)
{
    UIManager::Open<LeagueResultView>().Fill(record);
}

void LeagueResultView::Fill(const HistoryRecord& record)
{
    int place = record.LeagueResult ? record.LeagueResult->Place : record.TournamentResult->Position;
    _title->SetText(NameOf(record));
    _date->SetText(TimeUtility::UnixTimestampToLocal(record.EndTime()).ToText("yyyy.MM.dd"));
    // A league has a cup for places 1 to 3, a tournament only for 1 and 2, so a third place shows
    // the cup in the one and hides it in the other.
    _cup->Object().SetActive(place <= (record.LeagueResult ? 3 : 2));
    if (record.LeagueResult) {
        _cup->ShowLeague(place);
    } else {
        const TournamentResult& result = *record.TournamentResult;
        // When the schedule does not know the tournament, the cup view gets null for it, but still
        // the place, level and year.
        auto scheduled = GameData::Instance().Tournaments.FindScheduledTournament(result.ScheduledTournamentId);
        // Taken in UTC, the year does not depend on the time zone of the device.
        int year = TimeUtility::UnixTimestampToUtc(result.EndTime).Year();
        _cup->ShowTournament(scheduled ? scheduled->Tournament : nullptr, place, result.Level, year);
        _cup->SetTurning(true);
    }
    _place->SetText(PlaceIn(record));
    _statistics->SetActive(record.LeagueResult.has_value());
    if (record.LeagueResult) {
        _won->SetText(std::to_string(record.LeagueResult->Wins));
        _lost->SetText(std::to_string(record.LeagueResult->Loses));
    }
}

void LeagueResultView::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
