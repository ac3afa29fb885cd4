/*
 * Shows how far the player has come with the offers of sponsors. The window asks the server for
 * his progress through the loading pane and hands each entry to a row that the scene already has.
 * The row finds the offer itself, its sponsor, goal and reward, in the game's own tables by the
 * entry's id; the server's answer gives only the id and the count done.
 */
#include "game/ui/shop/OfferWallWindow.h"

#include "engine/data/Palette.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/ads/Sponsor.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/PartnerOffer.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/ShopCommands.h"
#include "game/ui/framework/UIEvents.h"
#include "game/ui/look/Bar.h"
#include "game/ui/look/LoadingPane.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PartnerOfferView> partnerOfferViewType;
const SceneType<OfferWallWindow> offerWallWindowType;

} // namespace

void PartnerOfferView::Describe(Fields& fields)
{
    using Me = PartnerOfferView;
    fields("Tile", &Me::_tile)("Sign", &Me::_sign)("Name", &Me::_name)("What", &Me::_what)("Progress", &Me::_progress);
    fields("ProgressText", &Me::_progressText)("Gems", &Me::_gems)("Reward", &Me::_reward)("Done", &Me::_done);
    fields.FindByName();
}

void PartnerOfferView::Show(const PartnerOffersResponse::Progress& progress)
{
    const auto& offers = GameData::Instance().PartnerOffers;
    auto offer = std::find_if(offers.begin(), offers.end(), [&](const auto& one) { return one.Id == progress.Id; });
    // Set both ways, because a row that was hidden for an unknown id may get a known one next
    // time.
    Object().SetActive(offer != offers.end());
    if (offer == offers.end()) {
        return; // a newer server has others
    }
    const Sponsor& sponsor = Sponsor::Get(offer->Sponsor);
    _tile->Get<Shape>()->Fill = sponsor.Paint;
    _sign->SetIcon(sponsor.Sign());
    _sign->Tint = sponsor.Ink;
    _name->SetText(sponsor.Name);
    _what->SetText(LocalizationManager::Text(offer->Label));
    // Reaching the goal or passing it both count: 3 of 4 gives a bar at 0.75 in the "need" colour
    // with the reward beside it, 4 of 4 a full one in "good" with the sign that it is done.
    bool isDone = progress.Done >= offer->Count;
    // Both are made floats before the division; as whole numbers 3 of 4 would give 0.
    _progress->Value = static_cast<float>(progress.Done) / static_cast<float>(offer->Count);
    _progress->Fill = Palette::Get(isDone ? "good" : "need");
    _progressText->SetText(Format("{0} / {1}", progress.Done, offer->Count));
    _gems->SetText(std::to_string(offer->PremiumCoins));
    _reward->SetActive(!isDone);
    _done->SetActive(isDone);
}

void OfferWallWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Loading", &OfferWallWindow::_loading)("Offers", &OfferWallWindow::_offers);
    fields.FindByName();
}

void OfferWallWindow::OnOpened()
{
    _loading->Load([] { return Commands::GetPartnerOffers(); },
                   [this](const PartnerOffersResponse& response) {
                       const auto& rows = _offers->Children();
                       for (size_t i = 0; i < rows.size(); ++i) {
                           // No rows are made here: with three offers the first three rows are
                           // filled and the rest hidden. The row is switched on before `Show`,
                           // which may switch it off again for an offer it doesn't know; the other
                           // way round an empty row would stay.
                           rows[i]->SetActive(i < response.Offers.size());
                           if (i < response.Offers.size()) {
                               rows[i]->Get<PartnerOfferView>()->Show(response.Offers[i]);
                           }
                       }
                       // Tells the pane whether the server had anything to show.
                       return !response.Offers.empty();
                   });
}

void OfferWallWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
