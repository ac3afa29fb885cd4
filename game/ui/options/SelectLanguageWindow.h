#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"
#include "game/localization/Language.h"
#include "game/ui/framework/UIWindow.h"

#include <optional>

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class LanguageListItem final : public ListItem<LanguageInfo>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    void OnSelected(bool isSelected) override;

    Ref<Label> _text;
    Ref<SceneObject> _check;
};

/// All languages: a touch, and every text on the screen changes.
class SelectLanguageWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// The player has never chosen one.
    static bool ShouldShow();
    /// Ends when he has.
    static Task<> ShowAsync();
    static SelectLanguageWindow& Show();

    void Enabled() override;
    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnSelectionChanged(int index);
    void OnOk();

    Ref<ListView> _languages;
    std::optional<TaskSource<>> _choice;
};

} // namespace Orvanne::Kestrune
