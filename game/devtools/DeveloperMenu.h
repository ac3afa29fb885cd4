#pragma once

#include "game/devtools/PanelRows.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class CustomInputField;
class Label;
class ListItemBase;
class ListView;
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class DeveloperPanelTypeBase;

/// All that developers see and do to the game while it runs: a page for each panel, and a search through all of them at
/// once. The game goes on meanwhile.
class DeveloperMenu final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    /// At the panel of that name.
    static DeveloperMenu& Show(std::string_view panel);

    void Enabled() override;
    void Frame() override;
    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Open(const DeveloperPanelTypeBase* panel);
    void Back();
    void OnRowClicked(ListItemBase& item);
    void OnRowChanged(const PanelRow& row, const Json& value);
    void OnSearch(const std::string& text);
    void OnPin(bool isOn);
    void Turn(const std::string& key);
    /// The field of a row that somebody writes into; none otherwise.
    CustomInputField* Written() const;
    void EndWriting();
    void Tell(const std::string& text);
    void Do(PanelRows::Touch touch);
    void Refresh();
    bool IsIndex() const { return !_panel && _view.Search.empty(); }
    void List(PanelRows& rows);
    void ListIndex(PanelRows& rows);

    Ref<Label> _title;
    Ref<Label> _status;
    Ref<CustomInputField> _search;
    Ref<SceneObject> _back;
    Ref<Toggle> _pin;
    Ref<ListView> _list;
    /// None while the index is seen.
    const DeveloperPanelTypeBase* _panel = nullptr;
    PanelRows::View _view;
    std::vector<std::shared_ptr<PanelRow>> _rows;
    std::optional<PanelRows::Work> _work;
    float _nextRefresh = 0.0f;
};

} // namespace Orvanne::Kestrune
