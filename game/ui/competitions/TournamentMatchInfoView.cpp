/*
 * Shows the tournament that the player has joined: its logo and name, the round to come, the time
 * left and one row per fixture. Enabling the view and each PlayerDataInitialized lead to ShowNext,
 * which redraws all of it through Refresh and then looks for an opponent if the next fixture lacks
 * one. An opponent that is found brings a second Refresh and an update of the league board. Frame
 * touches nothing but the clock. Rows draw themselves from the fixture they are given, and a tap
 * on one comes back to the view through ItemClicked.
 */
#include "game/ui/competitions/TournamentMatchInfoView.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/club/LeagueBoard.h"
#include "game/session/SessionController.h"
#include "game/ui/competitions/CompetitionNames.h"
#include "game/ui/competitions/LeagueWindow.h"
#include "game/ui/competitions/TournamentLogoView.h"
#include "game/ui/social/CompareUserInfo.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TournamentMatchInfoView> tournamentMatchInfoViewType;
const SceneType<TournamentRoundRow> tournamentRoundRowType;

int RoundCount()
{
    return static_cast<int>(Player().ActiveTournamentData.Fixtures.size());
}

} // namespace

void TournamentRoundRow::Describe(Fields& fields)
{
    using Me = TournamentRoundRow;
    Button::Describe(fields);
    fields("Tile", &Me::_tile)("Cup", &Me::_cup)("Round", &Me::_text)("Opponent", &Me::_opponent)("Number",
                                                                                                  &Me::_number);
    fields.FindByName();
}

void TournamentRoundRow::OnSetData()
{
    const LeagueFixtures& match = *Data();
    // Compares pointers, not ids: the row is the next one only if it holds the very object that
    // the player's data returns.
    bool isNext = Data() == PlayerDataUtility::GetNextTournamentFixture(Player());
    bool isKnown = match.TopPlayer && !match.TopPlayer->Name.empty();
    Object().Get<Shape>()->Fill = Palette::Get(isNext ? "night" : "white");
    // A result outranks the rest: a played round is coloured by victory or defeat, and only an
    // unplayed one asks whether it is next.
    _tile->Get<Shape>()->Fill = Palette::Get(match.IsPlayed() ? (match.IsVictory() ? "good" : "bad")
                                             : isNext         ? "ball"
                                                              : "linen-2");
    auto* number = _tile->GetInChildren<Label>(true);
    number->SetText(std::to_string(match.day));
    number->SetColor(Palette::Get(match.IsPlayed() ? "white" : isNext ? "ink" : "ink-2"));
    _text->SetText(RoundName(match.day, RoundCount()));
    _text->SetColor(Palette::Get(isNext ? "white" : "ink"));
    _opponent->Object().SetActive(isKnown);
    _opponent->SetText(isKnown ? match.TopPlayer->Name : "");
    _opponent->SetColor(Palette::Get(isNext ? "quiet" : "ink-2"));
    // One label serves three states: the result once played, the opponent's rating while the match
    // is ahead, and nothing until an opponent is known.
    _number->SetText(match.IsPlayed() ? ResultOf(match)
                     : isKnown        ? LocalizationManager::Number(match.TopPlayer->EloRating)
                                      : "");
    _number->SetColor(Palette::Get(isNext ? "white" : "ink"));
    _cup->SetActive(match.day == RoundCount());
}

void TournamentMatchInfoView::Describe(Fields& fields)
{
    using Me = TournamentMatchInfoView;
    fields("Logo", &Me::_logo)("Name", &Me::_name)("Round", &Me::_round);
    fields("Timer", &Me::_timer)("TimeLeft", &Me::_timeLeft)("Bracket", &Me::_rounds);
    fields("Play", &Me::Play);
    fields.FindByName();
}

void TournamentMatchInfoView::Enabled()
{
    Listen(_rounds->ItemClicked, &TournamentMatchInfoView::OnItemClicked);
    Listen(PlayerController::PlayerDataInitialized, &TournamentMatchInfoView::ShowNext);
    // Each enabling allows one new search, even for a match whose last search failed.
    _soughtFor.clear();
    ShowNext();
}

void TournamentMatchInfoView::ShowNext()
{
    Refresh();
    auto next = PlayerDataUtility::GetNextTournamentFixture(Player());
    // When the search fails, the profile comes anew, and leads here again.
    if (next && !next->TopPlayer && _soughtFor != next->id) {
        // Noted before the search begins and kept if it fails, so that coming back with the same
        // id stops at the condition above instead of searching without end.
        _soughtFor = next->id;
        FindOpponent();
    }
}

Task<> TournamentMatchInfoView::FindOpponent()
{
    try {
        Task<std::shared_ptr<PlayerData>> finding = Commands::FindTournamentOpponent();
        co_await finding;
    } catch (const std::exception&) {
        co_return; // the start of the match asks again, and tells
    }
    _soughtFor.clear();
    Refresh();
    if (LeagueBoard* board = LeagueBoard::Instance()) {
        board->UpdateView();
    }
}

void TournamentMatchInfoView::Refresh()
{
    auto scheduled = PlayerDataUtility::GetActiveTournament(Player(), GameData::Instance());
    if (!scheduled) {
        return;
    }
    _logo->Init(*scheduled->Tournament);
    _name->SetText(scheduled->Tournament->LocalizedHeader());
    auto next = PlayerDataUtility::GetNextTournamentFixture(Player());
    _round->SetText(next ? RoundName(next->day, RoundCount()) : "");
    auto rounds = Player().ActiveTournamentData.Fixtures;
    // The list is a copy, so the order in the player's data stays as it is. Of four fixtures, the
    // second has index 1 before and 2 after.
    std::reverse(rounds.begin(), rounds.end());
    // Has to be worked out before the list is moved into the view.
    auto place = static_cast<int>(std::find(rounds.begin(), rounds.end(), next) - rounds.begin());
    _rounds->SetData(std::move(rounds));
    _rounds->ScrollToItem(place, true);
    ShowTime();
}

void TournamentMatchInfoView::Frame()
{
    // From 5999 to 6000 the quotient goes from 5 to 6, and the text is made once for that second,
    // not in every frame.
    if (PlayerController::Now() / 1000 != _shownSecond) {
        ShowTime();
    }
}

void TournamentMatchInfoView::ShowTime()
{
    _shownSecond = PlayerController::Now() / 1000;
    int64_t left = PlayerDataUtility::GetTournamentDuration(Player(), Grid::PLC()->CalendarTime());
    _timer->SetActive(left > 0);
    _timeLeft->SetText(TimeUtility::MillisecondsToString(std::max(left, int64_t{0})));
}

void TournamentMatchInfoView::OnItemClicked(ListItemBase& item)
{
    if (std::shared_ptr<LeagueFixtures> match = static_cast<TournamentRoundRow&>(item).Data(); match->IsPlayed()) {
        CompareUserInfo::Show(match);
    }
}

void TournamentMatchInfoView::Play()
{
    auto next = PlayerDataUtility::GetNextTournamentFixture(Player());
    // A second tap while a match is starting does nothing, and neither does one when there is no
    // next fixture.
    if (next && !Grid::SEC()->IsMatchStarting()) {
        AnalyticsSystem::LogAppEvent("OnPlay_button_clicked", {{"placement", "TournamentsTabPage"}});
        LeagueWindow::MakeRoom();
        Grid::SEC()->StartTournamentMatch(next);
    }
}

} // namespace Orvanne::Kestrune
