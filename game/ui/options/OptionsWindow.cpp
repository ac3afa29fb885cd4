/*
 * Opens the options with their tabs and decides when changes are stored. The pages act by
 * themselves; this window notes a changed language in the player's hints while it is open, and on
 * closing saves the preferences on the device and hands the hints over for saving.
 */
#include "game/ui/options/OptionsWindow.h"

#include "game/core/UserPreferences.h"
#include "game/data/profile/HintsData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/PersonView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<OptionsWindow> optionsWindowType;

} // namespace

void OptionsWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Tabs", &OptionsWindow::_tabs)("AccountTab", &OptionsWindow::_accountTab);
    fields.FindByName();
}

OptionsWindow& OptionsWindow::Show(Tab tab)
{
    auto& window = dynamic_cast<OptionsWindow&>(UIManager::OpenWindow("OptionsUI", true));
    // Has to follow OnOpened, which selects Sound and would undo the wanted tab.
    window._tabs->Select(static_cast<int>(tab));
    return window;
}

void OptionsWindow::Enabled()
{
    Listen(LocalizationManager::LanguageChanged, &OptionsWindow::KeepLanguage);
}

void OptionsWindow::OnOpened()
{
    _tabs->Select(static_cast<int>(Tab::Sound));
    // Nobody becomes somebody else in the midst of a match.
    _accountTab->SetActive(!Grid::SEC() || !Grid::SEC()->CurrentMatch());
    PersonView{.Offset = {0.25f, 1.15f, -3.9f}, .SidewaysPlace = {0.297f, 0.5f}}.ShowPlayer();
}

void OptionsWindow::OnClosed()
{
    UserPreferences::Save();
    // Before the player's data is there, the device alone is written.
    if (Grid::PLC()->IsInitialized()) {
        Grid::PLC()->SaveHintsData();
    }
}

void OptionsWindow::KeepLanguage()
{
    if (!Grid::PLC()->IsInitialized()) {
        return;
    }
    HintsData& hints = Grid::PLC()->Hints();
    std::string language = LocalizationManager::LanguageToString(LocalizationManager::CurrentLanguage());
    // The exchange stores the new name and returns the old one, so the hints are marked only when
    // the two differ: going from A to B marks them, from B to B does not.
    if (std::exchange(hints.Settings.Language, language) != language) {
        hints.IsDirty = true;
    }
}

void OptionsWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
