#pragma once

#include "engine/runtime/Event.h"
#include "game/ui/meta/PlayerCurrencyView.h"

namespace Orvanne::Kestrune {

/// Coins and gems that the player gets while he waits for the server. The header shows them when they have flown there,
/// or when this ends:
///
///     IncomingCoins coins;
///     co_await claiming;
///     coins.FlyFrom(*_card);
class IncomingCoins
{
public:
    IncomingCoins();
    IncomingCoins(const IncomingCoins&) = delete;
    IncomingCoins& operator=(const IncomingCoins&) = delete;

    void FlyFrom(const SceneObject& place);

private:
    void Hold();

    int _coinsBefore;
    int _gemsBefore;
    PlayerCurrencyView::AnimationHandle _coins;
    PlayerCurrencyView::AnimationHandle _gems;
    Subscription _coinsChanged;
    Subscription _gemsChanged;
};

} // namespace Orvanne::Kestrune
