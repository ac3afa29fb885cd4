/*
 * Passes everything that adverts want to show on to the loading screen: splash, break text and
 * banner height. Consent alone has a window of its own. The one thing kept here is the
 * subscription that repeats the end of loading to whoever listens to LoadingHidden_E.
 */
#include "game/ui/meta/AdvertScreens.h"

#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/UISettings.h"
#include "game/ui/meta/LoadingScreen.h"
#include "game/ui/options/GdprAdsConsentWindow.h"

namespace Orvanne::Kestrune {

AdvertScreens::AdvertScreens() : _loadingEnd(LoadingScreen::Hidden_E.Add([] { LoadingHidden_E.Invoke(); })) {}

Task<> AdvertScreens::TurnOnSplash(std::string operation)
{
    return LoadingScreen::TurnOnSplash(std::move(operation));
}

Task<> AdvertScreens::TurnOffSplash()
{
    return LoadingScreen::TurnOffSplash();
}

void AdvertScreens::SetIsBreak(bool isBreak)
{
    using Texts = LocalizationManager;
    UISettings::ForceHideTips() = isBreak;
    std::string text = "<allcaps>" + Texts::Text("ads.sponsored.tile") + "</allcaps>\n<size=85%>" +
                       Texts::Text("ads.sponsored.description") + "</size>";
    // Outside a break the text is set too, to an empty one, which takes the sponsors' words away
    // again.
    LoadingScreen::SetText(Markup(isBreak ? text : ""));
    LoadingScreen::SetNextTip();
}

void AdvertScreens::SetBannerSize(float height)
{
    LoadingScreen::SetBannerSize(height);
}

Task<> AdvertScreens::AskForConsent()
{
    return GdprAdsConsentWindow::ShowAsync();
}

} // namespace Orvanne::Kestrune
