/*
 * Keeps a row of toggles and a list of pages in step, matched by their position. Clicks and the
 * gamepad's bumpers go through `Select`, which lets listeners of `Closing` hold the change back;
 * `Open` then carries it out and records it in `_selected`.
 */
#include "game/ui/framework/TabPages.h"

#include "engine/ui/Button.h"
#include "engine/ui/KeySelection.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TabPages> tabPagesType;

} // namespace

void TabPages::Describe(Fields& fields)
{
    fields("pages", &TabPages::_pages)("selected", &TabPages::_selected)("Changed", &TabPages::Changed);
}

std::vector<Toggle*> TabPages::Tabs() const
{
    std::vector<Toggle*> tabs;
    for (const auto& child : Object().Children()) {
        if (auto* tab = child->Get<Toggle>()) {
            tabs.push_back(tab);
        }
    }
    return tabs;
}

void TabPages::Enabled()
{
    Listen(Gamepad::Pressing_E, &TabPages::OnGamepad);
}

void TabPages::OnGamepad(Gamepad::Press& press)
{
    int way = press.Button == Gamepad::Button::LeftBumper ? -1 : press.Button == Gamepad::Button::RightBumper ? 1 : 0;
    std::vector<Toggle*> tabs = Tabs();
    if (way == 0 || press.IsTaken || tabs.empty() || !UIManager::IsOnTop(Object())) {
        return;
    }
    int count = static_cast<int>(tabs.size());
    for (int i = 1; i < count; ++i) {
        // Adding `count * i` keeps the sum from going negative: with 3 tabs and the first
        // selected, left gives (0 - 1 + 3) % 3 = 2, then (0 - 2 + 6) % 3 = 1. Tabs out of reach
        // are skipped.
        int next = (_selected + way * i + count * i) % count;
        if (KeySelection::IsInReach(*tabs[static_cast<size_t>(next)])) {
            press.IsTaken = true;
            Select(next);
            // Goes to `_selected`, not `next`: the change may have been held back.
            KeySelection::GoTo(*tabs[static_cast<size_t>(_selected)]);
            return;
        }
    }
}

void TabPages::Started()
{
    int index = 0;
    for (Toggle* tab : Tabs()) {
        _clicks.push_back(tab->Clicked.Add([this, index] { Select(index); }));
        ++index;
    }
    // The index is not new, so this sets toggles and pages without reporting a change.
    Open(_selected);
}

void TabPages::Select(int index)
{
    if (index == _selected) {
        Open(index);
        return;
    }
    // The continuation may run when the tabs are long gone.
    Ref<TabPages> self = this;
    TabClosingEventArgs args;
    args.Continuation = [self, index] {
        if (self) {
            self->Open(index);
        }
    };
    // A listener may also continue at once; `_selected` is then the new index already, and opening
    // again reports nothing twice.
    Closing.Invoke(args);
    // Meanwhile the old one stays the open one.
    Open(args.Cancel ? _selected : index);
}

void TabPages::Open(int index)
{
    bool isNew = index != _selected;
    _selected = index;
    std::vector<Toggle*> tabs = Tabs();
    // There may be more tabs than pages or the reverse, and a page may be missing.
    for (size_t i = 0; i < std::max(tabs.size(), _pages.size()); ++i) {
        bool isOpen = static_cast<int>(i) == index;
        if (i < tabs.size()) {
            tabs[i]->SetOnQuietly(isOpen);
        }
        if (i < _pages.size() && _pages[i]) {
            _pages[i]->SetActive(isOpen);
        }
    }
    if (isNew) {
        // Only after the loop, so that listeners find all toggles and pages switched.
        Changed.Invoke(index);
        if (index >= 0 && index < std::ssize(_pages) && _pages[static_cast<size_t>(index)]) {
            AnalyticsHelper::OpenTab(_pages[static_cast<size_t>(index)]->Name());
        }
    }
}

} // namespace Orvanne::Kestrune
