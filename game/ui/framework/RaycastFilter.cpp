/*
 * Decides which objects a touch may reach, as the filter that `TouchTarget` is given. A blocker
 * comes first and leaves only the way out of a `ServerWait`; then the marked objects count, and
 * without any everything passes.
 */
#include "game/ui/framework/RaycastFilter.h"

#include "engine/ui/TouchTarget.h"
#include "game/match/input/Court.h"
#include "game/ui/framework/FullScreenBlocker.h"
#include "game/ui/framework/ServerWait.h"

namespace Orvanne::Kestrune {

namespace {

std::vector<Ref<SceneObject>>& Marked()
{
    static ProcessState<std::vector<Ref<SceneObject>>> marked;
    return *marked;
}

} // namespace

void RaycastFilter::Use()
{
    TouchTarget::Filter() = IsPassingFilter;
}

void RaycastFilter::AddFilteredObject(SceneObject& object)
{
    Use();
    // Keeps each object in the list once: two marks on it share one entry, which goes with the
    // first that ends.
    RemoveFilteredObject(object);
    Marked().emplace_back(object);
}

void RaycastFilter::RemoveFilteredObject(SceneObject& object)
{
    std::erase_if(Marked(), [&](const Ref<SceneObject>& marked) { return marked.Get() == &object; });
}

RaycastFilter::Mark::Mark(SceneObject& object) : _object(object)
{
    AddFilteredObject(object);
}

RaycastFilter::Mark::~Mark()
{
    if (_object) {
        RemoveFilteredObject(*_object);
    }
}

void RaycastFilter::Clear()
{
    Marked().clear();
}

bool RaycastFilter::IsPassingFilter(const SceneObject* object)
{
    if (FullScreenBlocker::IsActive()) {
        return object && ServerWait::IsWayOut(*object);
    }
    // Destroyed objects go first: they must not keep the rest locked, and the search for a `Court`
    // below uses each entry unchecked.
    std::erase_if(Marked(), [](const Ref<SceneObject>& marked) { return !marked; });
    if (Marked().empty()) {
        return true;
    }
    if (!object) {
        return std::any_of(Marked().begin(), Marked().end(),
                           [](const Ref<SceneObject>& marked) { return marked->Get<Court>(); });
    }
    // Climbs to the root: a marked window lets its buttons pass, a marked button not its window.
    for (const SceneObject* at = object; at; at = at->Parent()) {
        for (const Ref<SceneObject>& marked : Marked()) {
            if (marked.Get() == at) {
                return true;
            }
        }
    }
    return false;
}

} // namespace Orvanne::Kestrune
