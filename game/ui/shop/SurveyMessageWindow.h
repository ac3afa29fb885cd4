#pragma once

#include "engine/ui/text/Markup.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Toggle;
}

namespace Orvanne::Kestrune {

/// Tells how surveys go before one begins, until the player knows it.
class SurveyMessageWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// The survey, with this window before it where he wants that.
    static void ShowSurvey();
    /// What a survey says to whom it doesn't need. For his trouble he may get a gem.
    static Markup BuildScreenedOutMessage(bool hasCompensation);

    void OnOpened() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnStartClicked();

    Ref<Toggle> _dontShowAgain;
};

} // namespace Orvanne::Kestrune
