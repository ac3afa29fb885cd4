#include "game/ui/framework/TabPages.h"

#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsHelper.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TabPages> sceneType;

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

void TabPages::Started()
{
    int index = 0;
    for (Toggle* tab : Tabs()) {
        _clicks.push_back(tab->Clicked.Add([this, index] { Select(index); }));
        ++index;
    }
    Open(_selected);
}

void TabPages::Select(int index)
{
    if (index == _selected) {
        Open(index);
        return;
    }
    Ref<TabPages> self = this;
    TabClosingEventArgs args;
    args.Continuation = [self, index] {
        if (self) {
            self->Open(index);
        }
    };
    Closing.Invoke(args);
    // Meanwhile the old one stays the open one.
    Open(args.Cancel ? _selected : index);
}

void TabPages::Open(int index)
{
    bool isNew = index != _selected;
    _selected = index;
    std::vector<Toggle*> tabs = Tabs();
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
        Changed.Invoke(index);
        if (index >= 0 && index < std::ssize(_pages) && _pages[static_cast<size_t>(index)]) {
            AnalyticsHelper::OpenTab(_pages[static_cast<size_t>(index)]->Name());
        }
    }
}

} // namespace Orvanne::Kestrune
