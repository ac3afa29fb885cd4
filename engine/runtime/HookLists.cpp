/*
 * Runs the hooks of enabled components in order while components come and go. New ones wait in
 * `_added` and removed ones leave a blank place; `TakeAdded` settles both before a pass that is
 * not inside another. `HookLists` keeps one such list for each hook and starts new components
 * before it runs one.
 */
#include "engine/runtime/HookLists.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"

#include <algorithm>
#include <tuple>

namespace Orvanne {

void HookList::Add(Component& component, int order, unsigned number)
{
    _added.push_back({order, number, &component});
}

void HookList::Remove(Component& component)
{
    auto isIt = [&](const Place& place) { return place.component == &component; };
    // Not sorted in yet, so `_places` holds at most the blank of an earlier removal.
    if (std::erase_if(_added, isIt) > 0) {
        return;
    }
    auto place = std::find_if(_places.begin(), _places.end(), isIt);
    if (place != _places.end()) {
        // A pass goes by index up to a count taken at its start, so the place is blanked, not
        // erased.
        place->component = nullptr;
        _hasGaps = true;
    }
}

void HookList::TakeAdded()
{
    if (_passes > 0) {
        return;
    }
    if (_hasGaps) {
        std::erase_if(_places, [](const Place& place) { return !place.component; });
        _hasGaps = false;
    }
    if (!_added.empty()) {
        auto before = [](const Place& a, const Place& b) {
            return std::tie(a.order, a.number) < std::tie(b.order, b.number);
        };
        // Lower orders come first, equal ones go by number: (0, 7), (0, 9) merged with (-5, 12),
        // (0, 8) gives (-5, 12), (0, 7), (0, 8), (0, 9). The merge needs both halves sorted.
        std::sort(_added.begin(), _added.end(), before);
        auto middle = _places.insert(_places.end(), _added.begin(), _added.end());
        std::inplace_merge(_places.begin(), middle, _places.end(), before);
        _added.clear();
    }
}

namespace {

struct Lists
{
    HookList fixedStep;
    HookList frame;
    HookList lateFrame;
    std::vector<Ref<Component>> toStart;
};

Lists& AllLists()
{
    static ProcessState<Lists> lists;
    return *lists;
}

} // namespace

void HookLists::Add(Component& component)
{
    HookOrder order = component.Order();
    if (component._hooks.fixedStep) {
        AllLists().fixedStep.Add(component, order.fixedStep, component._number);
    }
    if (component._hooks.frame) {
        AllLists().frame.Add(component, order.frame, component._number);
    }
    if (component._hooks.lateFrame) {
        AllLists().lateFrame.Add(component, order.lateFrame, component._number);
    }
    // One that is removed and added again before its start stands here twice; `RunStarted` checks
    // the flag once more.
    if (!component._wasStarted) {
        AllLists().toStart.emplace_back(component);
    }
}

// Goes by the same flags as `Add`, so they must not change in between.
void HookLists::Remove(Component& component)
{
    if (component._hooks.fixedStep) {
        AllLists().fixedStep.Remove(component);
    }
    if (component._hooks.frame) {
        AllLists().frame.Remove(component);
    }
    if (component._hooks.lateFrame) {
        AllLists().lateFrame.Remove(component);
    }
}

void HookLists::RunStarted()
{
    // A start may create more that must start before the same pass.
    while (!AllLists().toStart.empty()) {
        // `Started` may add to `toStart`, which would invalidate a loop over it.
        std::vector<Ref<Component>> starting;
        starting.swap(AllLists().toStart);
        for (const Ref<Component>& component : starting) {
            if (component && component->_isLive && !component->_wasStarted) {
                // Set before the call, so a start that throws is not tried again.
                component->_wasStarted = true;
                Guarded("Started", [&] { component->Started(); });
            }
        }
    }
}

void HookLists::RunFixedStep()
{
    RunStarted();
    AllLists().fixedStep.Run([](Component& component) { Guarded("FixedStep", [&] { component.FixedStep(); }); });
}

void HookLists::RunFrame()
{
    RunStarted();
    AllLists().frame.Run([](Component& component) { Guarded("Frame", [&] { component.Frame(); }); });
}

void HookLists::RunLateFrame()
{
    RunStarted();
    AllLists().lateFrame.Run([](Component& component) { Guarded("LateFrame", [&] { component.LateFrame(); }); });
}

} // namespace Orvanne
