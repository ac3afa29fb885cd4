/*
 * Shows a panel, the index of panels or a search through all of them as rows, and hands touches
 * back to the panels. The same walk, List, serves both ways: Refresh collects rows with it, and Do
 * sends a touch through it. _panel and _view decide what is listed. Frame refreshes about ten
 * times a second, but holds still while somebody writes into a row. Work that a touch starts is
 * kept in _work until Frame finds it completed and tells how it ended.
 */
#include "game/devtools/DeveloperMenu.h"

#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/BackendLog.h"
#include "game/devtools/DeveloperOverlay.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/devtools/PanelRowView.h"
#include "game/ui/framework/UIManager.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

const SceneType<DeveloperMenu> developerMenuType;
constexpr float RefreshSeconds = 0.1f;

using RowPointer = std::shared_ptr<PanelRow>;

int KindOf(const RowPointer& row)
{
    return static_cast<int>(row->Kind);
}

} // namespace

void DeveloperMenu::Describe(Fields& fields)
{
    using Me = DeveloperMenu;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Status", &Me::_status)("Input", &Me::_search)("Back", &Me::_back);
    fields("Pin", &Me::_pin)("Rows", &Me::_list)("OnBackClicked", &Me::Back);
    fields.FindByName();
}

DeveloperMenu& DeveloperMenu::Show(std::string_view panel)
{
    // Find gives null for an unknown name, and for any name if the player is no developer; the
    // menu then shows the index.
    auto& menu = UIManager::Open<DeveloperMenu>();
    menu.Open(DeveloperPanelTypeBase::Find(panel));
    return menu;
}

void DeveloperMenu::Enabled()
{
    UIWindow::Enabled();
    Listen(_list->ItemClicked, &DeveloperMenu::OnRowClicked);
    Listen(PanelRowView::Changed_E, &DeveloperMenu::OnRowChanged);
    Listen(_search->OnValueChanged, &DeveloperMenu::OnSearch);
    Listen(_pin->Changed, &DeveloperMenu::OnPin);
}

void DeveloperMenu::OnOpened()
{
    BackendLog::Send(LogEvent::ui, "Developer", "True");
    // _panel outlasts closing, so the menu comes back at the panel where it was left.
    Open(_panel);
}

void DeveloperMenu::OnClosed()
{
    BackendLog::Send(LogEvent::ui, "Developer", "False");
}

void DeveloperMenu::Open(const DeveloperPanelTypeBase* panel)
{
    // Opening the same panel again, as OnOpened does, is not reported a second time.
    if (panel && panel != _panel) {
        BackendLog::Send(LogEvent::ui, panel->Name());
    }
    _panel = panel;
    _view.Search.clear();
    // Without notice, because OnSearch would refresh the list halfway through this change.
    _search->SetTextWithoutNotify("");
    _title->SetText(panel ? panel->Name() : "Developer tools");
    _back->SetActive(panel);
    _pin->Object().SetActive(panel);
    // Set quietly, since OnPin would take this for a click and, on a panel that isn't pinned,
    // unpin the other one.
    _pin->SetOnQuietly(panel && DeveloperOverlay::Pinned() == panel);
    Tell("");
    // No old rows means that Refresh fills the list anew instead of updating that of another page.
    _rows.clear();
    if (panel) {
        panel->Panel().Opened();
    }
    Refresh();
}

void DeveloperMenu::Back()
{
    // Has to come first: what is written belongs to the panel that is still open.
    EndWriting();
    Open(nullptr);
}

void DeveloperMenu::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    // From a panel one goes back to the index, and from there out of the menu.
    _panel ? Back() : static_cast<void>(Close(nullptr));
}

void DeveloperMenu::OnSearch(const std::string& text)
{
    _view.Search = text;
    Refresh();
}

void DeveloperMenu::OnPin(bool isOn)
{
    DeveloperOverlay::Pin(isOn ? _panel : nullptr);
}

void DeveloperMenu::Tell(const std::string& text)
{
    _status->SetText(text);
    _status->Object().SetActive(!text.empty());
}

void DeveloperMenu::Turn(const std::string& key)
{
    // Turned holds the keys that differ from their normal state: a group in it is folded, a choice
    // in it is open. A second turn restores the first state.
    _view.Turned.contains(key) ? static_cast<void>(_view.Turned.erase(key))
                               : static_cast<void>(_view.Turned.insert(key));
}

void DeveloperMenu::OnRowClicked(ListItemBase& item)
{
    auto& view = static_cast<PanelRowView&>(item);
    // A copy, because ending the writing can refresh the list and change the row behind this view.
    PanelRow row = *view.Data();
    EndWriting();
    switch (row.Kind) {
    case PanelRow::Kinds::Group:
    case PanelRow::Kinds::Choice:
        Turn(row.Key);
        Refresh();
        break;
    case PanelRow::Kinds::Option:
        // An option has the key of its choice, so this closes the choice again; the value says
        // which option was taken.
        Turn(row.Key);
        Do({row.Key, row.Value});
        break;
    case PanelRow::Kinds::Field:
        // After EndWriting the view may show another row or none, and then its field must not be
        // opened.
        if (_list->FindItem(item.Index()) == &item && *view.Data() == row) { // still
            view.Input()->ActivateInputField();
        }
        break;
    default:
        // The opposite of the present state flips a switch.
        Do({row.Key, !row.IsOn});
        break;
    }
}

void DeveloperMenu::OnRowChanged(const PanelRow& row, const Json& value)
{
    Do({row.Key, value});
}

void DeveloperMenu::Do(PanelRows::Touch touch)
{
    // One piece of work at a time: touches are dropped while it runs. On the index they still
    // count, for there they merely choose a page.
    if (_work && !IsIndex()) {
        return;
    }
    const DeveloperPanelTypeBase* panel = _panel;
    PanelRows rows(_view, std::move(touch));
    // Cleared before listing, because List tells of a panel's exception in the same place.
    Tell("");
    List(rows);
    if (rows.Started()) {
        _work = rows.Started();
        Tell(_work->Name + " …");
    }
    // If the touch has opened another panel, Open has refreshed already.
    if (panel == _panel) {
        Refresh();
    }
}

CustomInputField* DeveloperMenu::Written() const
{
    CustomInputField* field = CustomInputField::Current();
    // The search field doesn't count as writing, so the list follows while one types there.
    return field != _search.Get() ? field : nullptr;
}

/// What was written counts, before anything else moves.
void DeveloperMenu::EndWriting()
{
    if (CustomInputField* field = Written()) {
        field->DeactivateInputField();
    }
}

void DeveloperMenu::Frame()
{
    if (Written()) {
        return;
    }
    if (_work && _work->Running.IsCompleted()) {
        // _work is emptied before the result is read, so a failure too makes room for the next
        // touch.
        PanelRows::Work work = *std::exchange(_work, std::nullopt);
        try {
            // Throws what the work threw, which then becomes the status.
            work.Running.Result();
            Tell(work.Name + ": done");
        } catch (const std::exception& error) {
            Tell(work.Name + ": " + error.what());
        }
        Refresh();
    }
    if (Time::RealtimeSinceStartup() >= _nextRefresh) {
        Refresh();
    }
}

void DeveloperMenu::Refresh()
{
    // Counted from here, so a refresh after a touch also puts off the next timed one.
    _nextRefresh = Time::RealtimeSinceStartup() + RefreshSeconds;
    PanelRows rows(_view);
    List(rows);
    const std::vector<PanelRow>& fresh = rows.All();
    auto isSameKind = [](const RowPointer& old, const PanelRow& row) { return old->Kind == row.Kind; };
    // As long as the kinds match in number and order, the views stay and just the changed rows are
    // written again. If a group folds, the number differs and the list gets new rows.
    if (_rows.empty() || !std::ranges::equal(_rows, fresh, isSameKind)) {
        bool isNew = _rows.empty();
        _rows.clear();
        for (const PanelRow& row : fresh) {
            _rows.push_back(std::make_shared<PanelRow>(row));
        }
        isNew ? _list->SetData<RowPointer>(_rows, KindOf) : _list->UpdateData<RowPointer>(_rows, KindOf);
        return;
    }
    for (size_t i = 0; i < fresh.size(); ++i) {
        if (*_rows[i] != fresh[i]) {
            *_rows[i] = fresh[i];
            // A row can be without a view at the moment; its data is up to date all the same.
            if (ListItemBase* item = _list->FindItem(static_cast<int>(i))) {
                static_cast<PanelRowView*>(item)->Refresh();
            }
        }
    }
}

void DeveloperMenu::List(PanelRows& rows)
{
    if (IsIndex()) {
        ListIndex(rows);
        return;
    }
    for (const DeveloperPanelTypeBase* panel : DeveloperPanelTypeBase::All()) {
        if (!_panel || panel == _panel) {
            rows.Begin(panel->Name());
            // A panel that throws keeps the rows it has listed so far, and the other panels still
            // follow.
            try {
                panel->Panel().List(rows);
            } catch (const std::exception& error) {
                Tell(panel->Name() + ": " + error.what());
            }
        }
    }
}

void DeveloperMenu::ListIndex(PanelRows& rows)
{
    const DeveloperPanelTypeBase* chosen = nullptr;
    std::string group;
    for (const DeveloperPanelTypeBase* panel : DeveloperPanelTypeBase::All()) {
        // All is sorted by group, so a heading is due whenever the group changes: A, A, B gives
        // headings before the first and the third entry.
        if (std::exchange(group, panel->Group()) != panel->Group()) {
            rows.Group(panel->Group());
        }
        chosen = rows.Entry(panel->Name()) ? panel : chosen;
    }
    if (chosen) {
        // After the loop, since Open refreshes and so lists everything again.
        Open(chosen);
    }
}

} // namespace Orvanne::Kestrune
