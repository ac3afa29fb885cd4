/*
 * Lists the player's past matches, competitions and cups. Refresh builds the rows from the profile
 * and the game data, and a selector gives each a number for its kind; the row classes then fill
 * themselves from the part of the row that is theirs. A touch on a match or competition opens its
 * details. Resetting the league goes through a question and a server command, and a success builds
 * the list anew.
 */
#include "game/ui/competitions/HistoryTab.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/MatchCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/CompetitionNames.h"
#include "game/ui/competitions/LeagueResultView.h"
#include "game/ui/competitions/TournamentCompareView.h"
#include "game/ui/framework/ServerWait.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/social/CompareUserInfo.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<HistoryTab> historyTabType;
const SceneType<ResultHeading> resultHeadingType;
const SceneType<MatchResultRow> matchResultRowType;
const SceneType<CompetitionResultRow> competitionResultRowType;
const SceneType<CupsResultRow> cupsResultRowType;

} // namespace

void ResultHeading::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Text", &ResultHeading::_text).FindByName();
}

void ResultHeading::OnSetData()
{
    _text->SetKey(Data().Heading);
}

void MatchResultRow::Describe(Fields& fields)
{
    using Me = MatchResultRow;
    Button::Describe(fields);
    fields("Tile", &Me::_tile)("Text", &Me::_text)("Number", &Me::_number)("Replay", &Me::_replay);
    fields.FindByName();
}

void MatchResultRow::OnSetData()
{
    // Read without a test: this row must only be given data with a match, for which the selector
    // in HistoryTab::Refresh returns 1.
    const LeagueFixtures& match = *Data().Match;
    // An opponent who is missing or has an empty name is replaced by a text with the number of the
    // day.
    bool isKnown = match.TopPlayer && !match.TopPlayer->Name.empty();
    _tile->Get<Shape>()->Fill = Palette::Get(match.IsVictory() ? "good" : "bad");
    _tile->GetInChildren<Label>(true)->SetText(match.IsAgentMatch ? "" : std::to_string(match.day));
    _text->SetText(isKnown ? match.TopPlayer->Name
                           : LocalizationManager::Format("league.schedule.matchnumber.format", match.day));
    _number->SetText(ResultOf(match));
    _replay->SetActive(match.IsRecordingAvailable());
}

void CompetitionResultRow::Describe(Fields& fields)
{
    using Me = CompetitionResultRow;
    Button::Describe(fields);
    fields("Cup", &Me::_cup)("Text", &Me::_text)("Date", &Me::_date)("Number", &Me::_number);
    fields.FindByName();
}

void CompetitionResultRow::OnSetData()
{
    const HistoryRecord& record = *Data().Competition;
    // Without a league result the tournament result is read untested, so a record must have one of
    // the two.
    int place = record.LeagueResult ? record.LeagueResult->Place : record.TournamentResult->Position;
    // The limits 3 and 2 are the same last places for which CompetitionRewardView shows a cup.
    _cup->Get<IconView>()->SetIcon(CupIcon(place, record.LeagueResult ? 3 : 2));
    _text->SetText(NameOf(record));
    // Converted to local time first, so the date is the day on the player's own calendar.
    _date->SetText(TimeUtility::UnixTimestampToLocal(record.EndTime()).ToText("yyyy.MM.dd"));
    _number->SetText(PlaceIn(record));
}

void CupsResultRow::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Title", &CupsResultRow::_title)("Cups", &CupsResultRow::_cups).FindByName();
}

void CupsResultRow::OnSetData()
{
    _title->SetKey(Data().Cups->LocKey);
    _cups->UpdateValues(*Data().Cups);
}

void HistoryTab::Describe(Fields& fields)
{
    fields("Results", &HistoryTab::_results)("Nothing", &HistoryTab::_nothing)("Reset", &HistoryTab::_reset);
    fields("OnResetLeagueClicked", &HistoryTab::OnResetLeagueClicked);
    fields.FindByName();
}

void HistoryTab::Enabled()
{
    Listen(_results->ItemClicked, &HistoryTab::OnItemClicked);
    Refresh();
}

void HistoryTab::Refresh()
{
    std::vector<ResultRow> rows = ResultRow::Of(Player(), GameData::Instance());
    _nothing->SetActive(rows.empty());
    // There is something to leave behind.
    _reset->SetActive(std::any_of(rows.begin(), rows.end(),
                                  [](const ResultRow& row) { return row.Match && !row.Match->IsAgentMatch; }));
    // The rows are moved away here, so the checks on them have to come before. A row with neither
    // match, competition nor cups gets 0, the heading.
    _results->SetData<ResultRow>(std::move(rows), [](const ResultRow& row) {
        return row.Match ? 1 : row.Competition ? 2 : row.Cups ? 3 : 0;
    });
}

void HistoryTab::OnItemClicked(ListItemBase& item)
{
    // The cast holds because each row class of this list derives from ListItem<ResultRow>.
    // Headings and cups fall through both branches, and a touch on them does nothing.
    const ResultRow& row = static_cast<ListItem<ResultRow>&>(item).Data();
    if (row.Competition) {
        LeagueResultView::Show(*row.Competition);
    } else if (row.Match) {
        CompareUserInfo::Show(row.Match);
    }
}

void HistoryTab::OnResetLeagueClicked()
{
    // The answer may come after the tab is gone, so the callback holds a Ref and tests it before
    // the call.
    Ref<HistoryTab> self = this;
    MessageBox::Question("league.schedule.reset", [self] {
        if (self) {
            self->ResetLeague();
        }
    });
}

Task<> HistoryTab::ResetLeague()
{
    ServerWait wait("Reset league");
    // A failure is kept until the wait has been disposed of, so that the error message doesn't
    // open while the wait is still up. The list is built again only after a success; a failure
    // leaves the rows as they are.
    std::exception_ptr failure;
    try {
        Task<> resetting = Commands::ResetLeague();
        co_await resetting;
    } catch (...) {
        failure = std::current_exception();
    }
    wait.Dispose();
    if (failure) {
        UIManager::ShowErrorMessage(failure);
    } else {
        Refresh();
    }
}

} // namespace Orvanne::Kestrune
