#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"

#include <optional>

namespace Orvanne {
class Toggle;
}

namespace Orvanne::Kestrune {

/// Before the first log-in, and after each change of the terms: the player agrees to what happens with his data.
class PrivacyPolicyWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static bool ShouldShow();
    /// Ends when he has agreed.
    static Task<> ShowAsync();

    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    void OnAcceptClicked();
    void OnPrivacyPolicyClicked();
    void OnTermsOfServiceClicked();

    Ref<Toggle> _isOfAge;
    std::optional<TaskSource<>> _agreement;
};

} // namespace Orvanne::Kestrune
