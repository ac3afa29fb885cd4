#include "game/ui/meta/NotEnoughCoins.h"

#include "game/ui/shop/NotEnoughCoinsWindow.h"

namespace Orvanne::Kestrune {

void ShowNotEnoughCoins(const Price& price)
{
    NotEnoughCoinsWindow::Show(price);
}

} // namespace Orvanne::Kestrune
