/*
 * Tells the player of an open tournament that was not announced yet and lets him join from the
 * window. FindNext picks the offer, ShowWindow drops it if he is already in that tournament, and
 * OnSetData fills the window from the schedule record. Clicking join does not close the window:
 * that waits for TournamentUpdated, when the player's data names this tournament. That path and a
 * plain OK both end in OnOkClicked, which puts the id into the hints, and FindNext passes over the
 * ids it finds there.
 */
#include "game/ui/competitions/TournamentAnnouncementWindow.h"

#include "engine/ui/Button.h"
#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/competitions/TournamentOffer.h"
#include "game/core/IBugReportService.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/JoinTournament.h"
#include "game/ui/competitions/LeagueWindow.h"
#include "game/ui/competitions/PrizeView.h"
#include "game/ui/competitions/TournamentLogoView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TournamentAnnouncementWindow> tournamentAnnouncementWindowType;

/// For who joins now; at least one.
int DaysToWin(const TournamentScheduleRecord& scheduled)
{
    // A tournament with a Duration of its own gives that whole time; without one, only what
    // remains of the schedule counts.
    int64_t duration = scheduled.Tournament->Duration;
    int64_t left = duration > 0 ? duration : scheduled.EndTime - Grid::PLC()->CalendarTime();
    float days = static_cast<float>(left) / static_cast<float>(TimeUtility::DayLength);
    // Rounds to the nearest day, halves to the even one in the default rounding mode: 1.5 and 2.5
    // days both give 2. Ten hours are about 0.42 days, round to 0 and are raised to 1.
    return std::max(static_cast<int>(std::nearbyint(days)), 1);
}

} // namespace

bool TournamentAnnouncementNotification::CheckEquality(const Notification& other) const
{
    // Another kind of notification casts to null and counts as different. The records are compared
    // by pointer, so equality means the same record object, not equal contents.
    auto* announcement = dynamic_cast<const TournamentAnnouncementNotification*>(&other);
    return announcement && announcement->ScheduleRecord == ScheduleRecord;
}

UIWindow* TournamentAnnouncementNotification::ShowWindow()
{
    return Player().ActiveTournamentData.CurrentTournament == ScheduleRecord->Id ? nullptr : Notification::ShowWindow();
}

std::shared_ptr<TournamentAnnouncementNotification> TournamentAnnouncementNotification::FindNext()
{
    const GameData& data = GameData::Instance();
    int64_t now = Grid::PLC()->CalendarTime();
    // Who is already in a tournament hears of no other, and who can't join yet hears of none.
    if (PlayerDataUtility::IsJoinedTournament(Player()) ||
        !PlayerDataUtility::IsJoinTournamentUnlocked(Player(), data, now)) {
        return nullptr;
    }
    for (const TournamentOffer& offer : TournamentOffer::All(Player(), data, now)) {
        // The order of the offers decides which is told first. Only one is returned; the next
        // comes up in a later call, once this one's id is in the hints.
        bool isNews = offer.Phase == TournamentPhase::Open && offer.TimeLeft > 0 &&
                      !Player().Hints.AnnouncedStartedTournaments.contains(offer.Scheduled->Id);
        if (isNews) {
            return std::make_shared<TournamentAnnouncementNotification>(offer.Scheduled);
        }
    }
    return nullptr;
}

void TournamentAnnouncementWindow::Describe(Fields& fields)
{
    using Me = TournamentAnnouncementWindow;
    INotificationWindow::Describe(fields);
    fields("Logo", &Me::_logo)("Title", &Me::_name)("Message", &Me::_message);
    fields("FirstPlaceReward", &Me::_firstPlaceReward)("SecondPlaceReward", &Me::_secondPlaceReward);
    fields("Coin", &Me::_coin)("Price", &Me::_price)("Yes", &Me::_join);
    fields("OnJoinClicked", &Me::OnJoinClicked);
    fields.FindByName();
}

void TournamentAnnouncementWindow::Enabled()
{
    Listen(PlayerController::TournamentUpdated, &TournamentAnnouncementWindow::OnTournamentUpdated);
}

void TournamentAnnouncementWindow::OnSetData()
{
    const TournamentScheduleRecord& scheduled = *Data().ScheduleRecord;
    const TournamentInfo& tournament = *scheduled.Tournament;
    _logo->Init(tournament);
    _name->SetText(tournament.LocalizedName());
    int days = DaysToWin(scheduled);
    _message->SetText(LocalizationManager::Format("tournaments.announcement.started.format", tournament.LocalizedName(),
                                                  days, LocalizationManager::Count("days", days)));
    // Places count from 1, the vector from 0: place 2 reads RatingRewards[1]. If there is only one
    // entry, second place shows 0 instead of reading past the end.
    auto rating = [&](size_t place) {
        return place <= tournament.RatingRewards.size() ? tournament.RatingRewards[place - 1] : 0;
    };
    _firstPlaceReward->Show(PlayerDataUtility::GetTournamentReward(Player(), tournament, 1), rating(1));
    _secondPlaceReward->Show(PlayerDataUtility::GetTournamentReward(Player(), tournament, 2), rating(2));
    Price price = PlayerDataUtility::GetJoinPrice(Player(), scheduled);
    _coin->SetActive(!price.IsFree());
    _coin->Get<IconView>()->SetIcon(price.Currency == CurrencyType::Coins ? "coin" : "premium");
    _price->SetText(price.IsFree() ? "" : LocalizationManager::Number(price.Value));
    // Frame locks the button when a tournament is over, so new data has to unlock it.
    _join->SetInteractable(true);
}

/// He may have put the phone away before he answered.
void TournamentAnnouncementWindow::Frame()
{
    // The notification is tested first because Data() is read right after it, and a frame may come
    // before there is one.
    bool isOver = _notification &&
                  PlayerDataUtility::GetTimeToTournamentEnd(*Data().ScheduleRecord, Grid::PLC()->CalendarTime()) == 0;
    // The button's state also remembers that the end was shown, so the message is replaced once
    // and not in each frame.
    if (isOver && _join->IsInteractable()) {
        _join->SetInteractable(false);
        _message->SetText(LocalizationManager::Text("league.tournament.ended"));
    }
}

/// Each is announced once, also to somebody who has played it meanwhile.
void TournamentAnnouncementWindow::OnOkClicked()
{
    HintsData& hints = Grid::PLC()->Hints();
    // The insert reports whether the id was new. Only then are the hints marked as changed, and
    // the |= keeps a mark that was already set.
    hints.IsDirty |= hints.AnnouncedStartedTournaments.insert(Data().ScheduleRecord->Id).second;
    Grid::PLC()->SaveHintsData();
    INotificationWindow::OnOkClicked();
}

/// Who can't pay, or is refused, finds it open for another try.
void TournamentAnnouncementWindow::OnJoinClicked()
{
    JoinTournament(Data().ScheduleRecord);
}

/// He is in.
void TournamentAnnouncementWindow::OnTournamentUpdated()
{
    // The event carries no tournament, so the player's data has to tell whether it was this one
    // that he entered.
    if (IsOpened() && Player().ActiveTournamentData.CurrentTournament == Data().ScheduleRecord->Id) {
        // Going through the OK path records the announcement before the league window opens.
        OnOkClicked();
        LeagueWindow::Show();
    }
}

} // namespace Orvanne::Kestrune
