/*
 * Shows one boost and sells more of it in three packages. `Show` opens the window, hands it the
 * boost and fills it; a button goes through `Buy`, which checks the coins, to `Purchase`, which
 * sends the command. After that the window is filled again from the profile, either because
 * `BoostCardsAdded` is raised or because the purchase failed.
 */
#include "game/ui/player/BoostWindow.h"

#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/CardCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/ShopCommands.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CourtPicture.h"
#include "game/ui/look/TextCounterAnimation.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/meta/PriceView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<BoostWindow> boostWindowType;

} // namespace

void BoostWindow::Describe(Fields& fields)
{
    using Me = BoostWindow;
    UIWindow::Describe(fields);
    fields("Awning", &Me::_awning)("Drawing", &Me::_icon)("Name", &Me::_name)("Description", &Me::_description);
    fields("Owned", &Me::_owned)("OwnedCount", &Me::_count)("Packages", &Me::_packages);
    fields("OnSmall", &Me::OnSmall)("OnMedium", &Me::OnMedium)("OnBig", &Me::OnBig);
    fields.FindByName();
}

void BoostWindow::Enabled()
{
    Listen(PlayerController::BoostCardsAdded, &BoostWindow::OnCardsAdded);
}

void BoostWindow::Show(std::shared_ptr<const BoostInfo> boost)
{
    auto& window = UIManager::Open<BoostWindow>();
    // Must be set before `Fill`, which reads everything from it.
    window._boost = std::move(boost);
    window.Fill(true);
    if (Player().Inventory.GetBoost(window._boost)->IsNew) {
        Commands::RemoveBoostMarker(window._boost->Id);
    }
}

// `isNew` is true when the window has just been opened for a boost, false when the same one is
// shown again with another count.
void BoostWindow::Fill(bool isNew)
{
    const auto& boost = Player().Inventory.GetBoost(_boost);
    bool isUnlocked = PlayerDataUtility::IsCardUnlocked(Player(), *boost);
    _awning->IsLocked = !isUnlocked;
    _icon->SetIcon(_boost->Icon());
    _name->SetText(_boost->LocalizedName());
    // While the boost is locked, the level that unlocks it stands in place of the description, and
    // both the count and the packages are hidden.
    _description->SetText(
        isUnlocked ? _boost->LocalizedDescription()
                   : LocalizationManager::Format("general.level.format", _boost->UnlockRequirements.PlayerLevel));
    _owned->SetActive(isUnlocked);
    _count->SetTargetValue(boost->Count, isNew);
    _packages->SetActive(isUnlocked);
    // The children of `_packages` belong to the table by position: fewer than three of them and
    // `at` throws.
    for (size_t i = 0; i < std::size(packages); ++i) {
        SceneObject& package = *_packages->Children().at(i);
        package.Child("Cards")->Get<Label>()->SetText(Format("×{0}", packages[i].count));
        package.GetInChildren<PriceView>(true)->SetPrice(
            _boost->GetPurchasePrice(packages[i].count, packages[i].discount));
    }
}

void BoostWindow::Buy(const Package& package)
{
    // The same formula as in `Fill`, so the price equals the one on the button and finds its view
    // below.
    Price price = _boost->GetPurchasePrice(package.count, package.discount);
    for (const auto& child : _packages->Children()) {
        auto* view = child->GetInChildren<PriceView>(true);
        // The view knows whether the player can pay, so the one that shows this price is asked.
        // The command is not sent if he can't.
        if (view->Price() == price && !view->CanPay()) {
            ShowNotEnoughCoins(price);
            return;
        }
    }
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(UISounds::Purchase);
    }
    Purchase(package.count);
}

// `Buy` doesn't wait for this task, so a failure has to be caught and shown here.
Task<> BoostWindow::Purchase(int count)
{
    std::exception_ptr failure;
    try {
        Task<> buying = Commands::PurchaseBoosts(_boost, count);
        co_await buying;
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        // Before the message, so that the count behind it is what the profile holds now.
        Fill(false);
        UIManager::ShowErrorMessage(failure);
    }
}

void BoostWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
