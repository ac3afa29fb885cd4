/*
 * Shows the running league: the next match with its price and hints, and the table of fixtures.
 * Refresh runs when the page is enabled and whenever the profile is initialized; it draws the
 * offer, starts the table routine, and looks for an opponent if the next match has none. The offer
 * is not stored but worked out anew at each use from the player, the game data and the clock. Play
 * leads by way of the payment and the racket window to the start of the match.
 */
#include "game/ui/competitions/SprintLeagueView.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/competitions/LeagueMatchOffer.h"
#include "game/competitions/LeagueOpponent.h"
#include "game/competitions/LeagueTable.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/ShopCommands.h"
#include "game/scene/club/LeagueBoard.h"
#include "game/session/SessionController.h"
#include "game/ui/competitions/CompetitionNames.h"
#include "game/ui/competitions/LeagueMatchInfoView.h"
#include "game/ui/competitions/LeagueWindow.h"
#include "game/ui/competitions/RowMoves.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UISettings.h"
#include "game/ui/meta/AskToPay.h"
#include "game/ui/shop/Buying.h"
#include "game/ui/shop/ProductHint.h"
#include "game/ui/shop/TryNewRacketWindow.h"
#include "game/ui/social/CompareUserInfo.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SprintLeagueView> sprintLeagueViewType;
const SceneType<LeagueTableRow> leagueTableRowType;

LeagueMatchOffer CurrentOffer()
{
    return LeagueMatchOffer::Of(Player(), GameData::Instance(), PlayerController::Now());
}

/// The table that the player has seen last.
struct SeenTable
{
    std::string Season;
    int Played = 0;
};

// Static and not part of the view, so it outlives the page, and the next visit can tell which
// results are new.
SeenTable& Seen()
{
    static ProcessState<SeenTable> seen;
    return *seen;
}

} // namespace

void LeagueTableRow::Describe(Fields& fields)
{
    using Me = LeagueTableRow;
    Button::Describe(fields);
    fields("Tile", &Me::_tile)("Name", &Me::_name)("Rating", &Me::_rating);
    fields("Score", &Me::_score)("Cup", &Me::_cup)("Mine", &Me::_mine);
    fields.FindByName();
}

// In this table a null fixture is the player's own row and not a missing value. The paint of the
// tile sets apart his row, a victory, a defeat, the next match and the later ones.
void LeagueTableRow::OnSetData()
{
    const LeagueFixtures* match = Data().get();
    const PlayerData* who = match ? match->TopPlayer.get() : &Player();
    bool isKnown = who && !who->Name.empty();
    bool isPlayed = match && match->IsPlayed();
    // Compares pointers, so only the very fixture that the league returns as next is marked.
    // CurrentLeague is used unchecked here and must exist as long as unplayed rows are shown.
    bool isNext = match && !isPlayed && Data() == Player().CurrentLeague->GetNextFixture(Player().ID);
    int place = Index() + 1;

    const char* paint = !match     ? "night"
                        : isPlayed ? (match->IsVictory() ? "good" : "bad")
                        : isNext   ? "ball"
                                   : "linen-2";
    _tile->Get<Shape>()->Fill = Palette::Get(paint);
    auto* number = _tile->GetInChildren<Label>(true);
    number->SetText(std::to_string(place));
    number->SetColor(Palette::Get(!match || isPlayed ? "white" : isNext ? "ink" : "ink-2"));

    _name->SetText(!match    ? LocalizationManager::Text("general.you")
                   : isKnown ? who->Name
                             : LocalizationManager::Format("league.schedule.matchnumber.format", match->day));
    _name->SetColor(Palette::Get(isKnown || !match ? "ink" : "ink-2"));
    // It belongs to the name: the places don't go by it.
    _rating->Object().SetActive(isKnown);
    _rating->SetText(
        isKnown ? LocalizationManager::Text("header.rating") + " " + LocalizationManager::Number(who->EloRating) : "");
    _score->SetText(isPlayed ? ResultOf(*match) : "");
    _cup->Get<IconView>()->SetIcon(CupIcon(place));
    _mine->SetActive(!match);
    Object().Get<Shape>()->Fill = Palette::Get(match ? "white" : "linen-2");
}

void SprintLeagueView::Describe(Fields& fields)
{
    using Me = SprintLeagueView;
    fields("Next", &Me::_next)("Table", &Me::_table)("Hint", &Me::_hint)("ProductHint", &Me::_productHint);
    fields("PlayButton", &Me::_playButton)("Price", &Me::_price)("PriceText", &Me::_priceText);
    fields("WatchAd", &Me::_watchAd)("Play", &Me::Play)("Meet", &Me::Meet)("OnWatchAd", &Me::OnWatchAd);
    fields.FindByName();
}

void SprintLeagueView::Enabled()
{
    Listen(_table->ItemClicked, &SprintLeagueView::OnItemClicked);
    Listen(PlayerController::EnergyChanged, &SprintLeagueView::ShowOffer);
    Listen(PlayerController::PremiumCoinsCountChanged, &SprintLeagueView::ShowOffer);
    Listen(PlayerController::PlayerDataInitialized, &SprintLeagueView::Refresh);
    // Forgets an earlier search, so that opening the page again gives a failed one another try.
    _soughtFor.clear();
    Refresh();
}

void SprintLeagueView::Refresh()
{
    ShowOffer();
    // Kept, because FindOpponent has to know whether the table is still being shown.
    _showing = StartRoutine(ShowTable());
    if (CurrentOffer().IsOutOfEnergy()) {
        IAdsService::Current().RequestAsync(AdKind::Rewarded, "before_league");
    }
    auto next = CurrentOffer().Match;
    // When the search fails, the profile comes anew, and leads here again.
    if (next && !next->TopPlayer && _soughtFor != next->id) {
        // Noted before the search begins: a Refresh in the meantime finds the same id and does not
        // start a second one.
        _soughtFor = next->id;
        FindOpponent();
    }
}

Task<> SprintLeagueView::FindOpponent()
{
    try {
        Task<std::shared_ptr<PlayerData>> finding = FindNextLeagueOpponent();
        co_await finding;
    } catch (const std::exception&) {
        co_return; // the start of the match asks again, and tells
    }
    // After a success the same match may be searched for again, should a later profile come
    // without its opponent.
    _soughtFor.clear();
    ShowOffer();
    if (LeagueBoard* board = LeagueBoard::Instance()) {
        board->UpdateView();
    }
    // During the search the page may have been closed or the league may have gone. While the
    // routine is running the table is left to it, since filling it now would break into the
    // movement.
    if (IsActiveAndEnabled() && !_showing.IsRunning() && Player().CurrentLeague) {
        Fill(LeagueTable(*Player().CurrentLeague, Player().ID));
    }
}

void SprintLeagueView::Frame()
{
    // Redraws once a second and not in each frame, which is enough for the countdown to the next
    // ball. ShowOffer sets _shownSecond itself, so a redraw for another reason counts too.
    if (PlayerController::Now() / 1000 != _shownSecond) {
        ShowOffer();
    }
}

void SprintLeagueView::ShowOffer()
{
    _shownSecond = PlayerController::Now() / 1000;
    LeagueMatchOffer offer = CurrentOffer();
    _next->Show(offer);
    _productHint->Show(ProductHint::ForLeague(Player(), GameData::Instance(), PlayerController::Now()));
    // He is told what the places go by; after his first league, when he has met nobody yet, how to.
    bool isNew = Player().LastLeagues.empty();
    bool isShy = (!Grid::PLC()->Hints().IsClickPortraitHintClosed || UISettings::Forced().Portrait) && offer.Match &&
                 offer.Match->TopPlayer;
    // Gives way to the product hint, which therefore has to be updated above, before its state is
    // read here.
    _hint->Object().SetActive(offer.Match && !_productHint->Object().IsActive());
    // Missing energy goes first. The hint about portraits needs an opponent and at least one
    // finished league; in all other cases the text explains the places.
    _hint->SetKey(offer.IsOutOfEnergy() ? "league.noenergy" : isShy && !isNew ? "friends.playerhint" : "league.places");
    _playButton->SetActive(offer.Match != nullptr);
    _price->SetActive(offer.IsOutOfEnergy());
    _watchAd->SetActive(offer.Match && offer.IsOutOfEnergy() && IAdsService::Current().IsRewardedVideoAvailable());
    _priceText->SetText(std::to_string(offer.Price.Value));
}

void SprintLeagueView::Fill(const LeagueTable& table)
{
    _table->SetData(table.Rows);
    // OwnPlace counts from 1, the items of the list from 0.
    _table->ScrollToItem(table.OwnPlace - 1, true);
}

Routine SprintLeagueView::ShowTable()
{
    const League* league = Player().CurrentLeague.get();
    if (!league) {
        _table->SetData(std::vector<std::shared_ptr<LeagueFixtures>>());
        co_return;
    }
    LeagueTable now(*league, Player().ID);
    // Stores the present state and takes out the former one: from here on `seen` is the old and
    // Seen() the new. As this happens before the wait, a routine that is cut short does not play
    // the same results again next time.
    SeenTable seen = std::exchange(Seen(), {league->SeasonId(), LeagueTable::CountPlayed(*league, Player().ID)});
    // With 3 matches seen and 4 played the rows move. With 4 and 4, or in another season, the
    // table is just filled.
    if (seen.Season != Seen().Season || seen.Played >= Seen().Played) {
        Fill(now);
        co_return;
    }
    // The same league as it stood after the matches seen last. Both tables are built before the
    // wait, and the plain league pointer is not used after it, when the profile may have been
    // replaced.
    LeagueTable before(*league, Player().ID, seen.Played);
    Fill(before);
    co_await RealSeconds(0.7f);
    std::vector<int> former;
    for (const auto& row : now.Rows) {
        // Rows are found by pointer, and the null of the player's own row finds itself. If a, b,
        // null has become b, null, a, then `former` is 1, 2, 0.
        auto old = std::find(before.Rows.begin(), before.Rows.end(), row);
        former.push_back(static_cast<int>(old - before.Rows.begin()));
    }
    // The new order has to be in the list first, because MoveRows reckons each shift from the
    // present index of the row.
    Fill(now);
    co_await MoveRows(*_table, std::move(former));
}

void SprintLeagueView::OnItemClicked(ListItemBase& item)
{
    // The player's own row is null and does nothing. A played match is compared as a whole, one
    // still to come only by the opponent's ID, if he is known.
    std::shared_ptr<LeagueFixtures> match = static_cast<LeagueTableRow&>(item).Data();
    if (match && match->IsPlayed()) {
        CompareUserInfo::Show(match);
    } else if (match && match->TopPlayer) {
        CompareUserInfo::Show(match->TopPlayer->ID);
    }
}

void SprintLeagueView::Meet()
{
    LeagueMatchOffer offer = CurrentOffer();
    if (offer.Match && offer.Match->TopPlayer) {
        Commands::SetPortraitClicked();
        CompareUserInfo::Show(offer.Match->TopPlayer->ID);
        // The choice of the hint depends on whether the one about portraits is closed, so it is
        // made again after the click.
        ShowOffer();
    }
}

Task<> SprintLeagueView::WatchAd()
{
    AnalyticsSystem::LogAppEvent("adrequest_button_clicked", {{"placement", "before_league"}});
    Task<bool> watching = WatchAdvert("before_league");
    if (!co_await watching) {
        co_return;
    }
    // The ball that it has brought is played at once.
    Task<bool> taking = Operation("WatchAdForLeague", Commands::WatchAdForLeague());
    if (co_await taking) {
        // Play works out the offer anew and so goes by the energy after the reward, not by that
        // from before the advert.
        Play();
    }
}

void SprintLeagueView::Play()
{
    LeagueMatchOffer offer = CurrentOffer();
    // Keeps a second press from asking for payment again while a match is already starting.
    if (!offer.Match || Grid::SEC()->IsMatchStarting()) {
        return;
    }
    // The shared pointer keeps the fixture alive until the callback runs, even if a new profile
    // replaces the league in between.
    AskToPay("playforgem", offer.Price, [match = offer.Match] { Start(match); });
}

void SprintLeagueView::Start(std::shared_ptr<LeagueFixtures> match)
{
    // The last two matches decide: there a better racket is worth an advert.
    const League& league = *Player().CurrentLeague;
    // With 14 for maxDays this holds from day 13 on. On earlier days the racket is null.
    bool isDecisive = match->day > league.maxDays - 2;
    auto racket = isDecisive ? PlayerDataUtility::GetRacketToTry(Player(), GameData::Instance()) : nullptr;
    AnalyticsSystem::LogAppEvent("OnPlay_button_clicked", {{"placement", "SprintLeagueView"}});
    TryNewRacketWindow::ShowOrNot(racket, [] {
        if (auto match = CurrentOffer().Match) { // the profile may have come anew meanwhile
            // Only when there is still a match to start does the window make room; otherwise it
            // stays open.
            LeagueWindow::MakeRoom();
            Grid::SEC()->StartLeagueMatch(match);
        }
    });
}

} // namespace Orvanne::Kestrune
