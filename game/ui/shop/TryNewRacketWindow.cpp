/*
 * Offers the player a racket in exchange for a rewarded advert and passes on to the match whatever
 * he answers. ShowOrNot either opens the window with the racket and the `play` callback or calls
 * `play` directly. Each answer closes the window and takes `play` out of it. Accepting starts a
 * routine that doesn't need the window: it waits for the advert, overrides the racket in the
 * player data, then plays. The override is taken off when a match ends.
 */
#include "game/ui/shop/TryNewRacketWindow.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CardView.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/RewardPart.h"
#include "game/ui/player/BonusRows.h"
#include "game/ui/player/CardDetails.h"
#include "game/ui/roads/DetailsWindow.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TryNewRacketWindow> tryNewRacketWindowType;

using Racket = std::shared_ptr<const EquipmentItem>;

/// For one match.
void Lend(const Racket& racket)
{
    // Static, because the subscription has to outlast this call and be there when the match ends.
    // A later loan assigns over it.
    static ProcessState<Subscription> end;
    Grid::PLC()->Apply([&](PlayerData& player) { PlayerDataUtility::OverrideRacket(player, racket); });
    *end = Judge::MatchEnded.Add([](const MatchEndEventArgs&) {
        Grid::PLC()->Apply([](PlayerData& player) { PlayerDataUtility::RemoveOverrides(player); });
    });
}

/// The window has gone meanwhile.
Routine Watch(Racket racket, std::function<void()> play)
{
    Task<> advert = IAdsService::Current().ShowAdsAsync(AdKind::Rewarded, "try_racket");
    while (!advert.IsCompleted()) {
        // Gives the frame back between two looks at the advert, so the game keeps running while it
        // is shown.
        co_await NextFrame();
    }
    // Failed and skipped adverts differ only in the text. Neither lends the racket nor counts as
    // watched, but the message gets `play`, so the match isn't lost with the advert.
    if (advert.Status() != TaskStatus::Done) {
        MessageBox::Message(advert.IsFaulted() ? "tryracket.failed" : "tryracket.skipped", play);
        co_return;
    }
    AnalyticsHelper::WatchAds("TryRacket", "TryRacket");
    // Lend before `play`: the override has to be in the player data when the match begins.
    Lend(racket);
    play();
}

} // namespace

void TryNewRacketWindow::Describe(Fields& fields)
{
    using Me = TryNewRacketWindow;
    UIWindow::Describe(fields);
    fields("Racket", &Me::_card)("Bonuses", &Me::_bonuses);
    fields("OnTryClicked", &Me::OnTryClicked)("OnCancelClicked", &Me::OnCancelClicked)("OnRacketClicked",
                                                                                       &Me::OnRacketClicked);
    fields.FindByName();
}

void TryNewRacketWindow::ShowOrNot(Racket racket, std::function<void()> play)
{
    // A null racket ends the test before the ads service is asked.
    if (racket && IAdsService::Current().IsRewardedVideoAvailable()) {
        UIManager::Open<TryNewRacketWindow>().Init(std::move(racket), std::move(play));
    } else {
        play();
    }
}

void TryNewRacketWindow::Init(Racket racket, std::function<void()> play)
{
    _racket = std::move(racket);
    _play = std::move(play);
    RewardPart{.gear = _racket}.Show(*_card);
    CardDetails details = CardDetails::Of(Player(), Brisquell::EquipmentCardInstance(_racket));
    ShowBonuses(*_bonuses, details, BonusesToShow::Different);
}

void TryNewRacketWindow::OnTryClicked()
{
    AnalyticsHelper::TryNewRacket(*_racket, true);
    Close(nullptr);
    // The routine gets its own copy of the racket and takes the callback over, for it runs on
    // after the window is closed. The exchange leaves `_play` empty here.
    RoutineRunner::StartRoutine(Watch(_racket, std::exchange(_play, nullptr)));
}

void TryNewRacketWindow::OnCancelClicked()
{
    AnalyticsHelper::TryNewRacket(*_racket, false);
    Close(nullptr);
    std::exchange(_play, nullptr)();
}

void TryNewRacketWindow::OnRacketClicked()
{
    DetailsWindow::Show({.name = _racket->LocalizedName(), .gear = _racket});
}

void TryNewRacketWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    // Going back counts as a refusal. If the window merely closed, `play` would not be called and
    // the match would not start.
    args.IsHandled = true;
    OnCancelClicked();
}

} // namespace Orvanne::Kestrune
