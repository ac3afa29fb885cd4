/*
 * Shows one tournament with its rounds, prizes, price, time left and join button. Show writes what
 * stays the same for a schedule record, then calls Refresh for what depends on the player and the
 * clock. Frame repeats Refresh when the second changes, and each time a new offer is made. Its
 * phase decides what is seen: the join button while open, the timer while open or waiting, the
 * closing text when over or won, and the trophy in place of the prizes when won.
 */
#include "game/ui/competitions/TournamentInfoView.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/Label.h"
#include "game/competitions/TournamentOffer.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Rewards.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/SeasonInfo.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/CompetitionNames.h"
#include "game/ui/competitions/CupView.h"
#include "game/ui/competitions/JoinTournament.h"
#include "game/ui/competitions/PrizeView.h"
#include "game/ui/competitions/TournamentLogoView.h"
#include "game/ui/shop/PremiumMembershipTimerView.h"
#include "game/ui/shop/ProductHint.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TournamentInfoView> tournamentInfoViewType;

// Places start at 1, so place 1 reads the first entry. A place beyond the list earns 0.
int RatingPrize(const TournamentInfo& tournament, size_t place)
{
    return place <= tournament.RatingRewards.size() ? tournament.RatingRewards[place - 1] : 0;
}

/// "3 days", "8h".
std::string LengthOf(const TournamentInfo& tournament)
{
    // Whole days only, the rest is cut off: 36 hours give 1 day. Eight hours give 0 days and are
    // written in hours instead.
    int days = static_cast<int>(tournament.Duration / TimeUtility::DayLength);
    return days > 0 ? Format("{0} {1}", days, LocalizationManager::Count("days", days))
                    : Format("{0}{1}", tournament.Duration / TimeUtility::HourLength,
                             LocalizationManager::Text("datetime.hour.short"));
}

} // namespace

void TournamentInfoView::Describe(Fields& fields)
{
    using Me = TournamentInfoView;
    fields("Logo", &Me::_logo)("Name", &Me::_name)("Place", &Me::_place)("Rounds", &Me::_rounds)("Limit", &Me::_limit);
    fields("Timer", &Me::_timer)("TimerText", &Me::_timerText)("TimeLeft", &Me::_timeLeft);
    fields("Gold", &Me::_gold)("Silver", &Me::_silver)("Membership", &Me::_membership);
    fields("ProductHint", &Me::_productHint)("Join", &Me::_join)("JoinText", &Me::_joinText)("Coin", &Me::_coin);
    fields("Gem", &Me::_gem)("Price", &Me::_price)("Prizes", &Me::_prizes)("Trophy", &Me::_trophy);
    fields("Over", &Me::_over)("OverText", &Me::_overText);
    fields("OnJoin", &Me::OnJoin);
    fields.FindByName();
}

TournamentOffer TournamentInfoView::Offer() const
{
    // Made anew on each call, because phase, price and time left can change while the page stays
    // open.
    return TournamentOffer::Of(Player(), _scheduled, GameData::Instance(), Grid::PLC()->CalendarTime());
}

void TournamentInfoView::Show(std::shared_ptr<const TournamentScheduleRecord> scheduled)
{
    _scheduled = std::move(scheduled);
    // The old trophy must go first. ShowTrophy does nothing if the state is unchanged, so going
    // from one won tournament to another would otherwise leave the first one's cup standing.
    ShowTrophy(false);
    const TournamentInfo& tournament = *_scheduled->Tournament;
    _logo->Init(tournament);
    _name->SetText(tournament.LocalizedHeader());
    _place->Object().SetActive(tournament.Arena != nullptr);
    _place->SetText(tournament.Arena ? tournament.Arena->LocalizedName() : "");
    // Without a Duration there is no limit to tell. The text is written all the same, but stays
    // hidden.
    _limit->Object().SetActive(tournament.Duration > 0);
    _limit->SetText(LocalizationManager::Format("league.tournament.limit.format", LengthOf(tournament)));
    std::string rounds;
    // The separator goes before each round but the first, so three rounds get two of them.
    for (int round = 1; round <= tournament.Rounds; ++round) {
        rounds += (round > 1 ? "  ›  " : "") + RoundName(round, tournament.Rounds);
    }
    _rounds->SetText(rounds);
    _membership->Refresh();
    _gold->Show(PlayerDataUtility::GetTournamentReward(Player(), tournament, 1), RatingPrize(tournament, 1));
    _silver->Show(PlayerDataUtility::GetTournamentReward(Player(), tournament, 2), RatingPrize(tournament, 2));
    Refresh();
}

void TournamentInfoView::Frame()
{
    // Nothing is drawn before Show has set a tournament. Times of 61000 and 61999 both divide to
    // 61, so the page is renewed once a second and not in each frame.
    if (_scheduled && PlayerController::Now() / 1000 != _shownSecond) {
        Refresh();
    }
}

void TournamentInfoView::Refresh()
{
    _shownSecond = PlayerController::Now() / 1000;
    TournamentOffer offer = Offer();
    bool isOpen = offer.Phase == TournamentPhase::Open;
    bool isWaiting = offer.Phase == TournamentPhase::Waiting;
    _timer->SetActive(offer.TimeLeft > 0 && (isOpen || isWaiting));
    _timerText->SetKey(isWaiting ? "season.cooldown" : "league.tournament.open");
    // A time below zero is written as zero; the timer is hidden then anyway.
    _timeLeft->SetText(TimeUtility::MillisecondsToString(std::max(offer.TimeLeft, int64_t{0})));

    // The hint counts a retry only while the tournament is open. The button's text can use IsRetry
    // as it is, since the button is hidden in the other phases.
    bool isRetry = isOpen && offer.IsRetry;
    _productHint->Show(ProductHint::ForTournament(Player(), GameData::Instance(), PlayerController::Now(), isRetry));
    _join->SetActive(isOpen);
    _joinText->SetKey(offer.IsRetry ? "league.tournament.retry" : "league.tournament.join");
    bool isFree = offer.JoinPrice.IsFree();
    // At most one of the two icons is shown, by the currency of the price. A free entry shows
    // neither, and no number.
    _coin->SetActive(!isFree && offer.JoinPrice.Currency == CurrencyType::Coins);
    _gem->SetActive(!isFree && offer.JoinPrice.Currency == CurrencyType::PremiumCoins);
    _price->SetText(isFree ? "" : LocalizationManager::Number(offer.JoinPrice.Value));

    _over->SetActive(offer.Phase == TournamentPhase::Over || offer.Phase == TournamentPhase::Won);
    // Who has won it can come back next season.
    const auto& season = Player().Season.ActiveSeason;
    // The season's name goes in front only after a win and if a season is active; otherwise the
    // text stands alone.
    std::string won = offer.Phase == TournamentPhase::Won && season ? season->LocalizedShortName() + " " : "";
    _overText->SetText(won + LocalizationManager::Text("league.tournament.ended"));
    ShowTrophy(offer.Phase == TournamentPhase::Won);
}

void TournamentInfoView::ShowTrophy(bool isWon)
{
    // Refresh comes here every second. Returning when nothing has changed keeps the cup from being
    // set up again each time.
    if (_trophy->Object().IsActive() == isWon) {
        return;
    }
    _prizes->SetActive(!isWon);
    _trophy->Object().SetActive(isWon);
    if (isWon) {
        int place = Player().Tournaments.GetTournamentLastPlace(*_scheduled);
        // Without a start time the year is passed as 0 and not worked out from the record.
        int year = _scheduled->StartTime > 0 ? _scheduled->Year() : 0;
        _trophy->ShowTournament(_scheduled->Tournament, place, Player().LeagueLevel, year);
        _trophy->SetTurning(true);
    }
}

void TournamentInfoView::OnJoin()
{
    JoinTournament(_scheduled);
}

} // namespace Orvanne::Kestrune
