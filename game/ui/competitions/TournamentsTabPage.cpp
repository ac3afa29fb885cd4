/*
 * Runs the tournaments page, which shows one of four parts at a time: the calendar, the details of
 * one tournament, the bracket of the joined one, or a waiting notice. UpdatePage picks the part
 * from the player's data when the page is enabled and at each TournamentUpdated, while Frame calls
 * it when a tournament runs out. A tap on a calendar item opens the details, and GoBack leads from
 * there to the calendar. Once time is up, LeaveExpired keeps asking until the player's data no
 * longer counts the tournament as expired.
 */
#include "game/ui/competitions/TournamentsTabPage.h"

#include "engine/data/EnumNames.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/core/WaitForTask.h"
#include "game/data/profile/HintsData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/ui/competitions/TournamentInfoView.h"
#include "game/ui/competitions/TournamentLogoView.h"
#include "game/ui/competitions/TournamentMatchInfoView.h"
#include "game/ui/shop/ShopWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TournamentsTabPage> tournamentsTabPageType;
const SceneType<TournamentListItem> tournamentListItemType;

int64_t Now()
{
    return Grid::PLC()->CalendarTime();
}
/// What the shop has for those who don't want to miss any, for ever or for a month; none when it has nothing.
const ProductInfo* FindProduct(bool ProductInfo::*holds)
{
    const auto& products = GameData::Instance().Products;
    // The member pointer chooses which flag is looked at, so both offers share this search. The
    // first product that has the flag and is for sale wins; the flag alone isn't enough.
    auto found = std::find_if(products.begin(), products.end(),
                              [=](const auto& product) { return (*product).*holds && Purchases::IsForSale(*product); });
    return found == products.end() ? nullptr : found->get();
}
bool IsUnlocked()
{
    return PlayerDataUtility::IsJoinTournamentUnlocked(Player(), GameData::Instance(), Now());
}

} // namespace

void TournamentListItem::Describe(Fields& fields)
{
    using Me = TournamentListItem;
    Button::Describe(fields);
    fields("Logo", &Me::_logo)("Text", &Me::_text)("Rounds", &Me::_rounds);
    fields("Clock", &Me::_clock)("Time", &Me::_time)("Won", &Me::_won);
    fields("Cost", &Me::_cost)("Coin", &Me::_coin)("Price", &Me::_price);
    fields.FindByName();
}

void TournamentListItem::OnSetData()
{
    const TournamentOffer& offer = Data();
    const TournamentInfo& tournament = *offer.Scheduled->Tournament;
    _logo->Init(tournament, !IsUnlocked());
    _text->SetText(tournament.LocalizedName());
    _rounds->SetText(LocalizationManager::Text("tournament.difficulty." + EnumName(tournament.Difficulty)));
    _rounds->Object().SetActive(tournament.IsScheduledByYear()); // quick cups have it in their name
    _won->SetActive(offer.Phase == TournamentPhase::Won);
    // A price is shown only where joining is possible: a locked calendar hides it even for an open
    // tournament.
    _cost->SetActive(offer.Phase == TournamentPhase::Open && IsUnlocked());
    _coin->Get<IconView>()->SetIcon(offer.JoinPrice.Currency == CurrencyType::Coins ? "coin" : "premium");
    _coin->SetActive(!offer.JoinPrice.IsFree());
    _price->SetText(offer.JoinPrice.IsFree() ? LocalizationManager::Text("general.free")
                                             : LocalizationManager::Number(offer.JoinPrice.Value));
    // Turns the time left into a fixed end, so that frames need only subtract the clock: 60000
    // left at 1000000 ends at 1060000, and 10000 later 50000 remain. A negative time left means no
    // end, and -1 keeps the clock hidden.
    _endTime = offer.TimeLeft < 0 ? -1 : Now() + offer.TimeLeft;
    ShowTime();
}

void TournamentListItem::Frame()
{
    ShowTime();
}

void TournamentListItem::ShowTime()
{
    // Only those that one has to wait for.
    bool isShown = Data().Phase == TournamentPhase::Waiting && _endTime > Now();
    // Runs in every frame, so the element and the label below are touched only when something
    // differs.
    if (_clock->IsActive() != isShown) {
        _clock->SetActive(isShown);
    }
    if (isShown) {
        std::string left = TimeUtility::MillisecondsToString(_endTime - Now());
        if (left != _time->Text()) {
            _time->SetText(left);
        }
    }
}

void TournamentsTabPage::Describe(Fields& fields)
{
    using Me = TournamentsTabPage;
    fields("Calendar", &Me::_calendar)("Tournaments", &Me::_tournaments);
    fields("Locked", &Me::_locked)("LockedText", &Me::_lockedText);
    fields("Details", &Me::_details)("Active", &Me::_active)("Expired", &Me::_expired);
    fields("More", &Me::_more)("Month", &Me::_month)("OnBack", &Me::OnBack);
    fields("OnPurchaseAllTournamentsClicked", &Me::OnPurchaseAllTournamentsClicked);
    fields("OnPurchaseTournamentMonthClicked", &Me::OnPurchaseTournamentMonthClicked);
    fields.FindByName();
}

void TournamentsTabPage::Enabled()
{
    Listen(PlayerController::TournamentUpdated, &TournamentsTabPage::UpdatePage);
    Listen(_tournaments->ItemClicked, &TournamentsTabPage::OnItemClicked);
    Commands::RemoveTournamentsMark();
    UpdatePage();
}

void TournamentsTabPage::ShowOnly(const Ref<SceneObject>& page)
{
    // The page has to be one of these four: the comparison is by object, and any other would leave
    // all of them hidden.
    for (SceneObject* other : {_calendar.Get(), &_details->Object(), &_active->Object(), _expired.Get()}) {
        other->SetActive(other == page.Get());
    }
}

bool TournamentsTabPage::GoBack()
{
    bool isInDetails = _details->Object().IsActive();
    if (isInDetails) {
        ShowOnly(_calendar);
    }
    return isInDetails;
}

void TournamentsTabPage::UpdatePage()
{
    // Comes before the question of joining, so a tournament that is both joined and expired leads
    // to the waiting part.
    if (PlayerDataUtility::IsTournamentExpired(Player(), Now())) {
        ShowOnly(_expired);
        // TournamentUpdated may lead here again while the routine runs; a second one would double
        // the requests.
        if (!_leaving.IsRunning()) {
            _leaving = StartRoutine(LeaveExpired());
        }
    } else if (PlayerDataUtility::IsJoinedTournament(Player())) {
        ShowOnly(_active->Object());
    } else {
        ShowCalendar();
    }
}

void TournamentsTabPage::Frame()
{
    // Catches the moment when time runs out with the page open. Once the waiting part is shown,
    // the first test keeps this from calling UpdatePage in each frame.
    if (!_expired->IsActive() && PlayerDataUtility::IsTournamentExpired(Player(), Now())) {
        UpdatePage();
    }
}

void TournamentsTabPage::ShowCalendar()
{
    ShowOnly(_calendar);
    _tournaments->SetData(TournamentOffer::All(Player(), GameData::Instance(), Now()));
    _locked->SetActive(!IsUnlocked());
    bool isClosed = IsUnlocked() && !PlayerDataUtility::HasAllTournaments(Player(), Now());
    // Each button needs a product behind it, as its click hands the result of the same search to
    // the shop.
    _more->SetActive(isClosed && FindProduct(&ProductInfo::AllTournaments));
    _month->SetActive(isClosed && FindProduct(&ProductInfo::TournamentMonth));
    _lockedText->SetText(LocalizationManager::Format("league.tournaments.locked.format",
                                                     GameData::Instance().JoinTournament.Requirements.PlayerLevel));
}

void TournamentsTabPage::OnItemClicked(ListItemBase& item)
{
    if (IsUnlocked()) {
        std::shared_ptr<const TournamentScheduleRecord> scheduled =
            static_cast<TournamentListItem&>(item).Data().Scheduled;
        HintsData& hints = Grid::PLC()->Hints();
        // The insertion tells whether the id is new. On a second visit it gives false, and |=
        // leaves a flag that was already set as it was.
        hints.IsDirty |= hints.ViewedTournaments.insert(scheduled->Id).second;
        Grid::PLC()->SaveHintsData();
        PlayerController::NewMarkRemoved.Invoke();
        _details->Show(scheduled);
        ShowOnly(_details->Object());
    }
}

void TournamentsTabPage::OnPurchaseAllTournamentsClicked()
{
    ShopWindow::Show(FindProduct(&ProductInfo::AllTournaments));
}

void TournamentsTabPage::OnPurchaseTournamentMonthClicked()
{
    ShopWindow::Show(FindProduct(&ProductInfo::TournamentMonth));
}

/// Asked until the server has said how it ended: it may still wait for the last match.
Routine TournamentsTabPage::LeaveExpired()
{
    constexpr float pause = 3.0f;
    // Each turn waits for the answer to one request and then three seconds more, so requests don't
    // overlap within this loop.
    while (PlayerDataUtility::IsTournamentExpired(Player(), Now())) {
        Task<> updating = Commands::UpdateTournament();
        co_await WaitForTask<void>(updating);
        co_await RealSeconds(pause);
    }
}

} // namespace Orvanne::Kestrune
