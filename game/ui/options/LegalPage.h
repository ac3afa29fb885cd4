#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// What the player agrees to: in the browser where the page has an address, else in short here.
class LegalPage final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void ShowPrivacyPolicy();
    static void ShowTermsOfService();

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    static void Show(const std::string& address, const std::string& key);

    Ref<Label> _title;
    Ref<Label> _message;
};

} // namespace Orvanne::Kestrune
