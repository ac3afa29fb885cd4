/*
 * Lets the player pick a language from a list and switches the game to it as soon as an entry is
 * selected. OnOpened fills the list and selects the current language, OnSelectionChanged applies a
 * new one, and OnOk remembers that the choice was made and closes. ShowAsync gives a task that is
 * ended in OnClosed, so it does not depend on which way the window was closed.
 */
#include "game/ui/options/SelectLanguageWindow.h"

#include "engine/ui/text/Label.h"
#include "game/core/UserPreferences.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SelectLanguageWindow> selectLanguageWindowType;
const SceneType<LanguageListItem> languageListItemType;

constexpr const char* IsSelectedKey = "options.language.selected";

} // namespace

void LanguageListItem::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Text", &LanguageListItem::_text)("Check", &LanguageListItem::_check);
    fields.FindByName();
}

void LanguageListItem::OnSetData()
{
    _text->SetText(std::string(Data().Text));
}

void LanguageListItem::OnSelected(bool isSelected)
{
    _check->SetActive(isSelected);
}

void SelectLanguageWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Languages", &SelectLanguageWindow::_languages)("OnOk", &SelectLanguageWindow::OnOk);
    fields.FindByName();
}

bool SelectLanguageWindow::ShouldShow()
{
    // The presence of the key counts, not its value.
    return !UserPreferences::HasKey(IsSelectedKey);
}

SelectLanguageWindow& SelectLanguageWindow::Show()
{
    return UIManager::Open<SelectLanguageWindow>();
}

Task<> SelectLanguageWindow::ShowAsync()
{
    return Show()._choice.emplace().Task();
}

void SelectLanguageWindow::Enabled()
{
    Listen(_languages->SelectionChanged, &SelectLanguageWindow::OnSelectionChanged);
}

void SelectLanguageWindow::OnOpened()
{
    std::span<const LanguageInfo> all = AllLanguages();
    _languages->SetData(std::vector<LanguageInfo>(all.begin(), all.end()));
    auto current = std::find_if(all.begin(), all.end(), [](const LanguageInfo& info) {
        return info.Language == LocalizationManager::CurrentLanguage();
    });
    // The distance from the start is the index: the third language gives 2.
    int index = static_cast<int>(current - all.begin());
    _languages->SetSelectedIndex(index);
    _languages->ScrollToItem(index, true);
}

void SelectLanguageWindow::OnSelectionChanged(int index)
{
    // The selection made in OnOpened names the current language and so changes nothing here; a
    // negative index is passed over before the table is read.
    if (index >= 0 && AllLanguages()[static_cast<size_t>(index)].Language != LocalizationManager::CurrentLanguage()) {
        LocalizationManager::SetCurrentLanguage(AllLanguages()[static_cast<size_t>(index)].Language);
    }
}

void SelectLanguageWindow::OnOk()
{
    UserPreferences::SetBool(IsSelectedKey, true);
    UserPreferences::Save();
    Close();
}

void SelectLanguageWindow::OnClosed()
{
    // Taken out first, so the task is ended once; after a plain Show there is none.
    if (auto choice = std::exchange(_choice, std::nullopt)) {
        choice->TrySetResult();
    }
}

void SelectLanguageWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    // Going back counts as agreeing to the language shown.
    OnOk();
}

} // namespace Orvanne::Kestrune
