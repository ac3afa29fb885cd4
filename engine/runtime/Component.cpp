#include "engine/runtime/Component.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/HookLists.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne {

Component::~Component() = default;

void Component::SetEnabled(bool isEnabled)
{
    if (_isEnabled != isEnabled) {
        _isEnabled = isEnabled;
        Refresh();
    }
}

/// Brings what its hooks were told in line with how it and its object stand now.
void Component::Refresh()
{
    bool isObjectActive = !_isDestroyed && _object && _object->IsActiveInScene();
    if (isObjectActive && !_wasCreated) {
        _wasCreated = true;
        Guarded("Created", [this] { Created(); });
        isObjectActive = !_isDestroyed && _object->IsActiveInScene();
    }
    bool shouldLive = isObjectActive && _isEnabled;
    if (shouldLive == _isLive) {
        return;
    }
    _isLive = shouldLive;
    if (shouldLive) {
        HookLists::Add(*this);
        Guarded("Enabled", [this] { Enabled(); });
        if (!_isLive) {
            _subscriptions.clear(); // it switched itself off, and listened all the same
        }
    } else {
        HookLists::Remove(*this);
        // Taken out first: the hook may switch it on again, and what it listens to from then on stays.
        std::vector<Subscription> ended = std::exchange(_subscriptions, {});
        Guarded("Disabled", [this] { Disabled(); });
    }
}

RoutineHandle Component::StartRoutine(Routine routine)
{
    if (_isDestroyed || !_object || !_object->IsActiveInScene()) {
        EngineLog::Error("A routine cannot start on the inactive object " + (_object ? _object->Name() : ""));
        return {};
    }
    _hasRoutines = true;
    return RoutineRunner::Start(std::move(routine), this);
}

void Component::StopAllRoutines()
{
    if (_hasRoutines) {
        _hasRoutines = false;
        RoutineRunner::StopAllOf(*this);
    }
}

void Component::End()
{
    if (_isDestroyed) {
        return;
    }
    _isDestroyed = true;
    Refresh();
    if (_wasCreated) {
        Guarded("Destroyed", [this] { Destroyed(); });
    }
    StopAllRoutines();
    _subscriptions.clear();
    LeaveRefs();
}

void Component::Destroy()
{
    if (!_isDestroyed) {
        End();
        _object->Remove(*this);
    }
}

} // namespace Orvanne
