#include "game/ui/options/ControlsTabPage.h"

#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/rules/ArcadeGamemodeController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/look/Slider.h"
#include "game/ui/options/SelectLanguageWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ControlsTabPage> controlsTabPageType;

} // namespace

void ControlsTabPage::Describe(Fields& fields)
{
    using Me = ControlsTabPage;
    fields("Mode", &Me::_mode)("ModeChoices", &Me::_modeChoices);
    fields("LanguageName", &Me::_language)("SwipeLength", &Me::_swipeLength)("OnLanguageClicked",
                                                                             &Me::OnLanguageClicked);
    fields.FindByName();
}

void ControlsTabPage::Enabled()
{
    Listen(_swipeLength->Changed, &ControlsTabPage::OnSwipeLengthChanged);
    Listen(LocalizationManager::LanguageChanged, &ControlsTabPage::OnLanguageChanged);
    Listen(_modeChoices->Changed, &ControlsTabPage::OnModeChanged);
    _mode->SetActive(ArcadeGamemodeController().IsDisplayGamemodeSettings());
    _modeChoices->Select(static_cast<int>(IMatchSession::Current().StoredGameplayMode()));
    _swipeLength->SetValueQuietly(ControlsSettings::Current().SwipeLength);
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
        if (info.Language == LocalizationManager::CurrentLanguage()) {
            _language->SetText(std::string(info.Text));
        }
    }
}

void ControlsTabPage::OnModeChanged(int choice)
{
    auto mode = static_cast<GameplayMode>(choice);
    if (mode == IMatchSession::Current().StoredGameplayMode()) {
        return;
    }
    if (Grid::SEC()->CurrentMatch()) {
        ArcadeGamemodeController().SetGameplayMode(mode);
    } else {
        IMatchSession::Current().StoreGameplayMode(mode); // the club keeps its pace
    }
}

void ControlsTabPage::OnSwipeLengthChanged(float value)
{
    ControlsSettings::Current().SwipeLength = value;
}

} // namespace Orvanne::Kestrune
