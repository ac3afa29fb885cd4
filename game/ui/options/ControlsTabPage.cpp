/*
 * Shows the current language and the swipe length, and keeps both up to date while the page is
 * enabled. The slider writes straight into the current settings, which are saved once, when the
 * page is disabled.
 */
#include "game/ui/options/ControlsTabPage.h"

#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/input/ControlsSettings.h"
#include "game/ui/look/Slider.h"
#include "game/ui/options/SelectLanguageWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ControlsTabPage> controlsTabPageType;

} // namespace

void ControlsTabPage::Describe(Fields& fields)
{
    using Me = ControlsTabPage;
    fields("LanguageName", &Me::_language)("SwipeLength", &Me::_swipeLength)("OnLanguageClicked",
                                                                             &Me::OnLanguageClicked);
    fields.FindByName();
}

void ControlsTabPage::Enabled()
{
    Listen(_swipeLength->Changed, &ControlsTabPage::OnSwipeLengthChanged);
    Listen(LocalizationManager::LanguageChanged, &ControlsTabPage::OnLanguageChanged);
    // Filling in the stored value is not a change by the player, so it is set quietly.
    _swipeLength->SetValueQuietly(ControlsSettings::Current().SwipeLength);
    // The event tells only of later changes, so the first name is set by hand.
    OnLanguageChanged();
}

void ControlsTabPage::Disabled()
{
    ControlsSettings::Save();
}

void ControlsTabPage::OnLanguageClicked()
{
    SelectLanguageWindow::Show();
}

void ControlsTabPage::OnLanguageChanged()
{
    for (const LanguageInfo& info : AllLanguages()) {
        // A language that isn't in the list leaves the label as it was.
        if (info.Language == LocalizationManager::CurrentLanguage()) {
            _language->SetText(std::string(info.Text));
        }
    }
}

void ControlsTabPage::OnSwipeLengthChanged(float value)
{
    // Takes effect at once but stays in memory until Disabled, so a drag doesn't save at every
    // step.
    ControlsSettings::Current().SwipeLength = value;
}

} // namespace Orvanne::Kestrune
