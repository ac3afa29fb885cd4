#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"

#include <optional>

namespace Orvanne {
class Button;
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// What adverts may know of a player who has to be asked.
class GdprAdsConsentWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    /// Ends when he has answered, or gone back.
    static Task<> ShowAsync();

    void Enabled() override;
    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnTargeted(bool isOn) { Choose(true); }
    void OnContextual(bool isOn) { Choose(false); }
    void Choose(bool isTargeted);
    void OnContinueClicked();
    void OnPrivacyPolicyClicked();

    Ref<Toggle> _targeted;
    Ref<Toggle> _contextual;
    Ref<Button> _continue;
    std::optional<TaskSource<>> _answer;
};

} // namespace Orvanne::Kestrune
