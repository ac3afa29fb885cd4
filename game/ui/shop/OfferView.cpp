/*
 * Fills a ticket with one `ShopItem`: its name, what is in it, its terms and its price. `Show`
 * keeps the item and sets up what stays the same; `Frame` then looks after what can change, the
 * clock's text and the way the screen is held. The cards give way to the courts of tournaments or
 * to a season pass when the product is one of these. `ShowCups` decides that, so it must run
 * before anything asks whether the cards are visible.
 */
#include "game/ui/shop/OfferView.h"

#include "engine/data/Palette.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/TournamentLogoView.h"
#include "game/ui/meta/RewardCards.h"
#include "game/ui/roads/DetailsWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<OfferView> offerViewType;

using Texts = LocalizationManager;

} // namespace

void OfferView::Describe(Fields& fields)
{
    using Me = OfferView;
    fields("Title", &Me::_title)("Message", &Me::_message)("Cards", &Me::_cards)("Cups", &Me::_cups)("Pass",
                                                                                                     &Me::_pass);
    fields("Terms", &Me::_terms)("Clock", &Me::_clock)("Time", &Me::_time);
    fields("Before", &Me::_before)("OldPrice", &Me::_oldPrice)("AdvantageText", &Me::_advantage);
    fields("Currency", &Me::_currency)("Price", &Me::_price);
    fields.FindByName();
}

void OfferView::Enabled()
{
    Listen(_cards->Touched, &OfferView::OnCardTouched);
}

void OfferView::Show(ShopItem item, bool isSurprise)
{
    _item = std::move(item);
    _title->SetText(_item.Name);
    _message->SetText(_item.About);
    _message->Object().SetActive(!_item.About.empty());
    ShowCups();
    ShowCards();
    // `ShowCards` has already laid them all open, so for a surprise they are dealt once more and
    // the routine turns them. Cards that are hidden behind courts or a pass are left alone.
    if (isSurprise && _cards->Object().IsActive()) {
        _cards->Show(_item.Parts);
        StartRoutine(_cards->Open());
    }

    bool isCheaper = !_item.OldPrice.empty() || _item.Advantage > 0;
    // -1 means that he has it for good; any other value is a time in milliseconds, compared with
    // now. `TimeText` relies on what is found here.
    _isOwned = _item.OwnedUntil == -1 || _item.OwnedUntil > PlayerController::Now();
    _clock->SetActive(_item.EndTime != 0 || _isOwned || !_item.Duration.empty());
    _before->SetActive(isCheaper);
    _terms->SetActive(_clock->IsActive() || isCheaper);
    _oldPrice->Object().SetActive(!_item.OldPrice.empty());
    _oldPrice->SetText(_item.OldPrice);
    _advantage->SetText(_item.AdvantageText());
    // `Frame` never counts fewer than 0 seconds, so -1 differs from whatever it finds and the new
    // item's text is sure to be written.
    _shownSeconds = -1;

    std::string icon = _item.PriceIcon();
    _currency->Object().SetActive(!icon.empty());
    if (!icon.empty()) {
        _currency->SetIcon(icon);
        // Set for both cases, so that a view shown again doesn't keep the tint of the item before.
        _currency->Tint = Palette::Get(_item.IsWatchAd ? "ink" : "white");
    }
    _price->SetText(_item.PriceText());
}

void OfferView::ShowCards()
{
    constexpr size_t inRow = 3;
    constexpr float wide = 760.0f;
    constexpr float usual = 520.0f;
    _isPortrait = Screen::IsPortrait();
    // Five parts sideways make five columns on the wide place; upright they make rows of three on
    // the usual one. Three parts or fewer look the same either way.
    bool isWide = !_isPortrait && _item.Parts.size() > inRow;
    _cards->SetColumns(isWide ? static_cast<int>(_item.Parts.size()) : static_cast<int>(inRow));
    _cards->Show(_item.Parts);
    _cards->OpenAll();
    BoxPlace sideways;
    sideways.width = isWide ? wide : usual;
    Object().Get<Box>()->SetSidewaysPlace(sideways);
}

/// The courts on which its tournaments are played, once each.
void OfferView::ShowCups()
{
    // Courts left from an earlier `Show` go first. The loop ends because each destroyed child
    // leaves the list at once.
    while (!_cups->Children().empty()) {
        _cups->Children().back()->Destroy();
    }
    bool hasCups = _item.Product && (_item.Product->AllTournaments || _item.Product->TournamentMonth);
    _cups->SetActive(hasCups);
    // It drops into its place anew each time.
    _pass->SetActive(false);
    _pass->SetActive(_item.Product && _item.Product->SeasonPass);
    // At its usual price it is sold as long as its season runs, and the clock tells it.
    _pass->Child("Season/Rest")->SetActive(_pass->IsActive() && _item.Product->BaseProduct);
    _cards->Object().SetActive(!hasCups && !_pass->IsActive());
    if (!hasCups) {
        return;
    }
    const GameData& data = GameData::Instance();
    bool isPro = data.JoinTournamentPro.Requirements.Check(Player());
    std::set<std::pair<const LocationInfo*, bool>> shown;
    for (const auto& tournament : data.Tournaments.Tournaments) {
        // The court is noted last, after the other conditions: a tournament that isn't shown must
        // not use up the place of one that is. A court with both a usual and a pro tournament
        // appears twice, once for each.
        if (tournament->IsScheduledByYear() && (isPro || !tournament->IsPro) &&
            shown.emplace(tournament->Arena.get(), tournament->IsPro).second) {
            SceneDocument::Create("ui/pages/TournamentLogo.json", _cups.Get())
                .Get<TournamentLogoView>()
                ->Init(*tournament);
        }
    }
}

void OfferView::Frame()
{
    // `ShowCards` notes the new way itself, so this runs once for each turn of the screen.
    if (_isPortrait != Screen::IsPortrait()) {
        ShowCards();
    }
    if (!_clock->IsActive()) {
        return;
    }
    // The end of the offer goes before the end of what he owns, here as in `TimeText`. With 5,900
    // milliseconds to go `left` is 5; in the last second, and after it, it is 0. The label is
    // written when that number changes, not in every frame.
    int64_t end = _item.EndTime != 0 ? _item.EndTime : _item.OwnedUntil;
    int64_t left = std::max<int64_t>((end - PlayerController::Now()) / 1000, 0);
    if (std::exchange(_shownSeconds, left) != left) {
        _time->SetText(TimeText(left));
    }
}

std::string OfferView::TimeText(int64_t left) const
{
    if (_item.EndTime != 0) {
        return left > 0 ? Texts::Text("offer.time") + " " + TimeUtility::SecondsToString(left)
                        : Texts::Text("discount.ends");
    }
    // Without an end there are three cases: not owned shows how much he would get, -1 has no
    // countdown, and the rest count down.
    return !_isOwned                ? _item.Duration
           : _item.OwnedUntil == -1 ? Texts::Text("shop.lobby.infinite")
                                    : Texts::Format("shop.timeleft.format", TimeUtility::SecondsToString(left));
}

void OfferView::OnCardTouched(const RewardPart& part)
{
    DetailsWindow::Show(part);
}

} // namespace Orvanne::Kestrune
