#include "game/ui/meta/NotEnoughCoins.h"

#include "game/core/Grid.h"
#include "game/data/tables/Price.h"
#include "game/localization/LocalizationManager.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/meta/MessageBox.h"

namespace Orvanne::Kestrune {

void ShowNotEnoughCoins(const Price& price)
{
    if (Grid::SND()) {
        Grid::SND()->PlayRefusal();
    }
    bool isGems = price.Currency != CurrencyType::Coins;
    MessageBox::Show(LocalizationManager::Text(isGems ? "notenoughcoins.premiumtitle" : "notenoughcoins.coinstitle"),
                     LocalizationManager::Text(isGems ? "notenoughcoins.premiumtext" : "notenoughcoins.coinstext"),
                     MessageBoxButtons::Ok);
}

} // namespace Orvanne::Kestrune
