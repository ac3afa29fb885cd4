/*
 * Takes both balances at the start and, on change events, reserves the growth since then with
 * BudgetPanel, one handle per currency. FlyFrom hands those handles over.
 */
#include "game/ui/meta/IncomingCoins.h"

#include "game/data/profile/PlayerData.h"
#include "game/player/PlayerController.h"
#include "game/ui/meta/BudgetPanel.h"

namespace Orvanne::Kestrune {

namespace {

const PlayerCurrency& Wallet()
{
    return Player().Currency;
}

} // namespace

IncomingCoins::IncomingCoins()
    : _coinsBefore(Wallet().GoldCoins), _gemsBefore(Wallet().PremiumCoins),
      _coinsChanged(PlayerController::CoinsCountChanged.Add([this](int) { Hold(); })),
      _gemsChanged(PlayerController::PremiumCoinsCountChanged.Add([this](int) { Hold(); }))
{
}

void IncomingCoins::Hold()
{
    // Either event checks both currencies, so a handle is renewed only if its amount differs. From
    // 100 to 150 and then 180 it holds 50, then 80; a loss counts as 0.
    auto hold = [](BudgetItem item, int more, PlayerCurrencyView::AnimationHandle& held) {
        if (std::max(more, 0) != held.ReservedReward()) {
            held = BudgetPanel::PrepareAnimation(item, more);
        }
    };
    hold(BudgetItem::GoldCoins, Wallet().GoldCoins - _coinsBefore, _coins);
    hold(BudgetItem::PremiumCoins, Wallet().PremiumCoins - _gemsBefore, _gems);
}

void IncomingCoins::FlyFrom(const SceneObject& place)
{
    // The subscriptions end first, so that a later change can't fill the handles again.
    _coinsChanged.End();
    _gemsChanged.End();
    BudgetPanel::AnimateCollectible(place, std::move(_coins));
    BudgetPanel::AnimateCollectible(place, std::move(_gems));
}

} // namespace Orvanne::Kestrune
