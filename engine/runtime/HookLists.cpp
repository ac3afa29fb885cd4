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
    if (std::erase_if(_added, isIt) > 0) {
        return;
    }
    auto place = std::find_if(_places.begin(), _places.end(), isIt);
    if (place != _places.end()) {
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

Lists& All()
{
    static ProcessState<Lists> lists;
    return *lists;
}

} // namespace

void HookLists::Add(Component& component)
{
    HookOrder order = component.Order();
    if (component._hooks.fixedStep) {
        All().fixedStep.Add(component, order.fixedStep, component._number);
    }
    if (component._hooks.frame) {
        All().frame.Add(component, order.frame, component._number);
    }
    if (component._hooks.lateFrame) {
        All().lateFrame.Add(component, order.lateFrame, component._number);
    }
    if (!component._wasStarted) {
        All().toStart.emplace_back(component);
    }
}

void HookLists::Remove(Component& component)
{
    if (component._hooks.fixedStep) {
        All().fixedStep.Remove(component);
    }
    if (component._hooks.frame) {
        All().frame.Remove(component);
    }
    if (component._hooks.lateFrame) {
        All().lateFrame.Remove(component);
    }
}

void HookLists::RunStarted()
{
    // A start may create more that must start before the same pass.
    while (!All().toStart.empty()) {
        std::vector<Ref<Component>> starting;
        starting.swap(All().toStart);
        for (const Ref<Component>& component : starting) {
            if (component && component->_isLive && !component->_wasStarted) {
                component->_wasStarted = true;
                Guarded("Started", [&] { component->Started(); });
            }
        }
    }
}

void HookLists::RunFixedStep()
{
    RunStarted();
    All().fixedStep.Run([](Component& component) { Guarded("FixedStep", [&] { component.FixedStep(); }); });
}

void HookLists::RunFrame()
{
    RunStarted();
    All().frame.Run([](Component& component) { Guarded("Frame", [&] { component.Frame(); }); });
}

void HookLists::RunLateFrame()
{
    RunStarted();
    All().lateFrame.Run([](Component& component) { Guarded("LateFrame", [&] { component.LateFrame(); }); });
}

} // namespace Orvanne
