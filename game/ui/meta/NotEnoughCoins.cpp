/*
 * Answers a price that can't be paid with a refusal sound, where there is a sound controller, and
 * then with the window for that price.
 */
#include "game/ui/meta/NotEnoughCoins.h"

#include "game/core/Grid.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/shop/NotEnoughCoinsWindow.h"

namespace Orvanne::Kestrune {

void ShowNotEnoughCoins(const Price& price)
{
    if (Grid::SND()) {
        Grid::SND()->PlayRefusal();
    }
    NotEnoughCoinsWindow::Show(price);
}

} // namespace Orvanne::Kestrune
