/*
 * Sends a price one of three ways: to the window for who has too little, straight to `pay`, or to
 * a question first.
 */
#include "game/ui/meta/AskToPay.h"

#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/NotEnoughCoins.h"

namespace Orvanne::Kestrune {

void AskToPay(const std::string& key, const Price& price, std::function<void()> pay)
{
    bool isMoney = price.Currency == CurrencyType::Coins || price.Currency == CurrencyType::PremiumCoins;
    if (!PlayerDataUtility::CanPay(Player(), price, GameData::Instance(), PlayerController::Now())) {
        ShowNotEnoughCoins(price);
    } else if (price.IsFree() || !isMoney) {
        pay();
    } else {
        // The box now owns `pay` and may run it long after this call has returned, so it mustn't
        // hold references to the caller's locals.
        MessageBox& box = MessageBox::Question(key, std::move(pay));
        box.SetMessage(LocalizationManager::FormatMarkup(key + ".message.format", Markup(price.ToRichText())));
        box.SetAnswer(LocalizationManager::Text("general.later"));
    }
}

} // namespace Orvanne::Kestrune
