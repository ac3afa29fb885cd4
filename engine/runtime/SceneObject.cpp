/*
 * Keeps the tree of scene objects and carries switching on and off, moving and destroying through
 * it. Each object is owned by its parent or, at the top, by the World's roots. RefreshActive works
 * out whether an object is active and passes changes to its components, then its children. Destroy
 * switches a tree off, ends it and puts it aside, and FreeDestroyed releases it later. Hooks run
 * in the middle of this and may change the lists, hence the restarting walk of ForAll.
 */
#include "engine/runtime/SceneObject.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/RunningRoutine.h"
#include "engine/runtime/Task.h"

#include <algorithm>
#include <stdexcept>

namespace Orvanne {

namespace {

struct World
{
    std::vector<std::unique_ptr<SceneObject>> roots;
    // Destroyed, but perhaps still on the call stack: freed at the end of the frame.
    std::vector<std::unique_ptr<SceneObject>> destroyedObjects;
    std::vector<std::unique_ptr<Component>> destroyedComponents;
    // Goes up with each adopted component and is not lowered when one leaves, so numbers follow
    // the order of adoption.
    unsigned componentCount = 0;
};

World& TheWorld()
{
    static ProcessState<World> world;
    return *world;
}

SceneObject* FindActive(const std::vector<std::unique_ptr<SceneObject>>& objects, auto&& isIt)
{
    for (const auto& object : objects) {
        // Nothing below an inactive object is active in the scene, so its whole branch is skipped.
        if (!object->IsActiveInScene()) {
            continue;
        }
        if (isIt(*object)) {
            return object.get();
        }
        if (SceneObject* found = FindActive(object->Children(), isIt)) {
            return found;
        }
    }
    return nullptr;
}

/// The calls run hooks, which may add, destroy and move what is walked over here. After such a change it starts again:
/// those that had their call have nothing left to do.
template <class List, class Call>
void ForAll(const List& list, Call&& call)
{
    for (size_t i = 0; i < list.size();) {
        const void* called = list[i].get();
        call(*list[i]);
        // If a call on b in [a, b, c] removes a, place 1 holds c and the walk starts again at b.
        // So a call must do no harm when repeated. The old pointer is only compared, never
        // followed.
        i = i < list.size() && list[i].get() == called ? i + 1 : 0;
    }
}

} // namespace

SceneObject::~SceneObject() = default;

SceneObject& SceneObject::Create(std::string name, SceneObject* parent)
{
    std::unique_ptr<SceneObject> object(new SceneObject(std::move(name)));
    SceneObject& created = *object;
    // Set directly: there are no components or children yet that would have to hear of it.
    created._isActiveInScene = !parent || parent->_isActiveInScene;
    Attach(std::move(object), parent);
    // The parent's End may already have passed its children, so the new one is ended here. It is
    // freed together with the parent.
    if (parent && parent->_isDestroyed) {
        created.End();
    }
    return created;
}

const std::vector<std::unique_ptr<SceneObject>>& SceneObject::Roots()
{
    return TheWorld().roots;
}

SceneObject* SceneObject::Find(std::string_view name)
{
    return FindActive(Roots(), [name](const SceneObject& object) { return object.Name() == name; });
}

SceneObject* SceneObject::FindWithTag(std::string_view tag)
{
    return FindActive(Roots(), [tag](const SceneObject& object) { return object.Tag() == tag; });
}

SceneObject* SceneObject::Child(std::string_view path) const
{
    std::string_view name = path.substr(0, path.find('/'));
    for (const auto& child : _children) {
        if (child->_name == name) {
            // Only the first child of a name is followed, and inactive ones count too, unlike in
            // Find.
            return name.size() == path.size() ? child.get() : child->Child(path.substr(name.size() + 1));
        }
    }
    return nullptr;
}

std::unique_ptr<SceneObject> SceneObject::Detach()
{
    auto& siblings = _parent ? _parent->_children : TheWorld().roots;
    auto place = std::find_if(siblings.begin(), siblings.end(), [this](const auto& s) { return s.get() == this; });
    // The object must be in its parent's list or among the roots; one still held by a
    // SceneDocument is in neither. `_parent` stays as it was until Attach sets it.
    std::unique_ptr<SceneObject> self = std::move(*place);
    siblings.erase(place);
    return self;
}

// Leaves activity as it is; callers bring it up to date with RefreshActive where needed.
void SceneObject::Attach(std::unique_ptr<SceneObject> object, SceneObject* parent)
{
    object->_parent = parent;
    object->_transform._parent = parent ? &parent->_transform : nullptr;
    (parent ? parent->_children : TheWorld().roots).push_back(std::move(object));
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlace)
{
    // Also catches `parent` being this object or anything below it, which would cut the branch off
    // from the roots in a ring.
    for (SceneObject* above = parent; above; above = above->_parent) {
        if (above == this) {
            throw std::invalid_argument("An object cannot be its own parent: " + _name);
        }
    }
    if (parent == _parent || _isDestroyed) {
        return;
    }
    if (parent && parent->_isDestroyed) {
        throw std::invalid_argument("An object cannot move to a destroyed one: " + _name);
    }
    // Read before the move, since the world place depends on the parent. Scale is not carried
    // over.
    Vector3 position = _transform.Position();
    Quaternion rotation = _transform.Rotation();
    Attach(Detach(), parent);
    if (keepWorldPlace) {
        _transform.SetPosition(position);
        _transform.SetRotation(rotation);
    }
    RefreshActive();
}

void SceneObject::SetActive(bool isActive)
{
    if (_isActive != isActive) {
        _isActive = isActive;
        RefreshActive();
    }
}

void SceneObject::RefreshActive()
{
    bool isActive = _isActive && !_isDestroyed && (!_parent || _parent->_isActiveInScene);
    // Children depend on this value alone, so when it stays the same the branch below needs no
    // visit.
    if (isActive == _isActiveInScene) {
        return;
    }
    // Set before the calls, because the children read it from their parent in their own
    // RefreshActive.
    _isActiveInScene = isActive;
    ForAll(_components, [this](Component& component) {
        component.Refresh();
        if (!_isActiveInScene) {
            component.StopAllRoutines();
        }
    });
    ForAll(_children, [](SceneObject& child) { child.RefreshActive(); });
}

void SceneObject::Adopt(std::unique_ptr<Component> component, Component::Hooks hooks)
{
    component->_object = this;
    component->_hooks = hooks;
    component->_number = ++TheWorld().componentCount;
    _components.push_back(std::move(component));
}

void SceneObject::Begin(Component& component)
{
    component.Refresh();
}

void SceneObject::Remove(Component& component)
{
    auto place =
        std::find_if(_components.begin(), _components.end(), [&](const auto& c) { return c.get() == &component; });
    if (place != _components.end()) {
        // The component may be the one whose hook is running, so it is put aside and not deleted.
        // A second Remove finds nothing and does nothing.
        TheWorld().destroyedComponents.push_back(std::move(*place));
        _components.erase(place);
    }
}

void SceneObject::Destroy()
{
    if (_isDestroyed) {
        return;
    }
    // Set first: RefreshActive then switches the object off, and a hook that calls Destroy again
    // returns at once.
    _isDestroyed = true;
    RefreshActive();
    End();
    // Children stay inside their parent, so only the top of the tree goes on the list.
    TheWorld().destroyedObjects.push_back(Detach());
}

void SceneObject::DestroyAll()
{
    // Asks for the last root anew each time, since hooks may add or destroy roots meanwhile.
    while (!Roots().empty()) {
        Roots().back()->Destroy();
    }
    World& world = TheWorld();
    do {
        FreeDestroyed();
    } while (!world.destroyedObjects.empty() || !world.destroyedComponents.empty());
}

void SceneObject::End()
{
    _isDestroyed = true;
    ForAll(_components, [](Component& component) { component.End(); });
    ForAll(_children, [](SceneObject& child) { child.End(); });
    // Comes after the hooks, which can still reach the object through a Ref. From here on such
    // references are empty, though the memory remains.
    LeaveRefs();
}

void SceneObject::FreeDestroyed()
{
    World& world = TheWorld();
    // Components may look at their object to the last: they go first.
    auto objects = std::exchange(world.destroyedObjects, {});
    // Locals are destroyed in reverse order, so being declared second makes the components go
    // first. Both lists live until the end of the function, so routines and tasks stopped below
    // can still reach them.
    auto components = std::exchange(world.destroyedComponents, {});
    // What is destroyed by their clean-up waits for the next time: its own routines still run.
    RunningRoutine::StopOwnerless();
    Detail::EndOwnerlessTasks();
}

} // namespace Orvanne
