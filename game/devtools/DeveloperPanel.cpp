#include "game/devtools/DeveloperPanel.h"

#include "engine/runtime/ProcessState.h"

#include <algorithm>
#include <map>

namespace Orvanne::Kestrune {

namespace {

std::vector<const DeveloperPanelTypeBase*>& Types()
{
    static std::vector<const DeveloperPanelTypeBase*> types;
    return types;
}

} // namespace

DeveloperPanelTypeBase::DeveloperPanelTypeBase(std::string group, std::string name,
                                               std::shared_ptr<DeveloperPanel> (*make)())
    : _group(std::move(group)), _name(std::move(name)), _make(make)
{
    auto isBefore = [](const auto* a, const auto* b) {
        return std::tie(a->_group, a->_name) < std::tie(b->_group, b->_name);
    };
    Types().insert(std::ranges::upper_bound(Types(), this, isBefore), this);
}

DeveloperPanel& DeveloperPanelTypeBase::Panel() const
{
    static ProcessState<std::map<const DeveloperPanelTypeBase*, std::shared_ptr<DeveloperPanel>>> panels;
    std::shared_ptr<DeveloperPanel>& panel = (*panels)[this];
    if (!panel) {
        panel = _make();
    }
    return *panel;
}

std::vector<const DeveloperPanelTypeBase*> DeveloperPanelTypeBase::All()
{
    return Types();
}

const DeveloperPanelTypeBase* DeveloperPanelTypeBase::Find(std::string_view name)
{
    auto found = std::ranges::find(Types(), name, &DeveloperPanelTypeBase::Name);
    return found != Types().end() ? *found : nullptr;
}

} // namespace Orvanne::Kestrune
