#pragma once

#include "engine/runtime/Component.h"

#include <vector>

namespace Orvanne {

/// The enabled components that have a hook, in the order they get it. They may come and go during a pass: a new one
/// gets its turn in the next pass, one that has gone is skipped.
class HookList
{
public:
    void Add(Component& component, int order, unsigned number);
    void Remove(Component& component);

    template <class Call>
    void Run(Call&& call)
    {
        TakeAdded();
        ++_passes;
        for (size_t i = 0, count = _places.size(); i < count; ++i) {
            if (Component* component = _places[i].component) {
                call(*component);
            }
        }
        --_passes;
    }

private:
    struct Place
    {
        int order;
        unsigned number;
        Component* component;
    };
    void TakeAdded();

    std::vector<Place> _places;
    std::vector<Place> _added;
    int _passes = 0;
    bool _hasGaps = false;
};

/// All lists of the loop.
class HookLists
{
public:
    static void Add(Component& component);
    static void Remove(Component& component);

    // Each runs `Started` of new components first.
    static void RunFixedStep();
    static void RunFrame();
    static void RunLateFrame();

private:
    static void RunStarted();
};

} // namespace Orvanne
