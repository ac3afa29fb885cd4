/*
 * Asks whether adverts may be targeted and completes a task when the window closes. Two toggles
 * act as one choice, and the button stays disabled until there is one. Only continuing stores the
 * answer; going back closes without storing, and ShowAsync's caller goes on in both cases.
 */
#include "game/ui/options/GdprAdsConsentWindow.h"

#include "engine/ui/Button.h"
#include "game/data/profile/HintsData.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/options/LegalPage.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GdprAdsConsentWindow> gdprAdsConsentWindowType;

} // namespace

void GdprAdsConsentWindow::Describe(Fields& fields)
{
    using Me = GdprAdsConsentWindow;
    UIWindow::Describe(fields);
    fields("Targeted", &Me::_targeted)("Contextual", &Me::_contextual)("Yes", &Me::_continue);
    fields("OnContinueClicked", &Me::OnContinueClicked)("OnPrivacyPolicyClicked", &Me::OnPrivacyPolicyClicked);
    fields.FindByName();
}

Task<> GdprAdsConsentWindow::ShowAsync()
{
    return UIManager::Open<GdprAdsConsentWindow>()._answer.emplace().Task();
}

void GdprAdsConsentWindow::Enabled()
{
    Listen(_targeted->Changed, &GdprAdsConsentWindow::OnTargeted);
    Listen(_contextual->Changed, &GdprAdsConsentWindow::OnContextual);
}

void GdprAdsConsentWindow::OnOpened()
{
    // Nothing is chosen for him.
    const std::optional<bool>& consent = Grid::PLC()->Hints().GdprAdsConsent;
    // An empty optional equals neither true nor false, so without an earlier answer both toggles
    // are off and the button is disabled.
    _targeted->SetOnQuietly(consent == true);
    _contextual->SetOnQuietly(consent == false);
    _continue->SetInteractable(consent.has_value());
}

void GdprAdsConsentWindow::OnClosed()
{
    if (_answer) {
        // The member is emptied before the result is set, so a caller who shows the window again
        // from there doesn't lose his new source.
        std::exchange(_answer, std::nullopt)->TrySetResult();
    }
}

void GdprAdsConsentWindow::Choose(bool isTargeted)
{
    // Both are set whatever the touched toggle says: touching the one that is on turns it on
    // again, so a choice can change but not vanish.
    _targeted->SetOnQuietly(isTargeted);
    _contextual->SetOnQuietly(!isTargeted);
    _continue->SetInteractable(true);
}

void GdprAdsConsentWindow::OnContinueClicked()
{
    HintsData& hints = Grid::PLC()->Hints();
    std::optional<bool> consent = _targeted->IsOn();
    // The exchange stores the new answer and returns the old one. From empty to false counts as a
    // change, so a first refusal is saved too; the same answer again saves nothing.
    if (std::exchange(hints.GdprAdsConsent, consent) != consent) {
        hints.IsDirty = true;
        Grid::PLC()->SaveHintsData();
    }
    Close(nullptr);
}

void GdprAdsConsentWindow::OnPrivacyPolicyClicked()
{
    LegalPage::ShowPrivacyPolicy();
}

void GdprAdsConsentWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
