/*
 * Finds out what a finger would hit by asking the canvases what lies on top at the centre of a
 * box. The search by name goes through each tree depth first, parents before children.
 */
#include "game/ui/framework/Reach.h"

#include "engine/ui/Canvas.h"
#include "game/ui/framework/FullScreenBlocker.h"

namespace Orvanne::Kestrune {

namespace {

/// Lists have rows out of sight too.
Box* FindBelow(const SceneObject& top, std::string_view name)
{
    if (!top.IsActiveInScene()) {
        return nullptr;
    }
    // One that is out of reach doesn't end the search: its children and later namesakes still
    // count.
    if (Box* own = top.Name() == name ? top.Get<Box>() : nullptr; own && Reach::Has(*own)) {
        return own;
    }
    for (const auto& child : top.Children()) {
        if (Box* found = FindBelow(*child, name)) {
            return found;
        }
    }
    return nullptr;
}

} // namespace

bool Reach::IsOn(const SceneObject& object, const SceneObject& element)
{
    const SceneObject* at = &object;
    while (at && at != &element) {
        at = at->Parent();
    }
    return at != nullptr;
}

bool Reach::Has(const Box& box)
{
    // Only the centre counts; a label on a button is fine, since `IsOn` climbs from it to the
    // button.
    Box* top = Canvas::TouchableAt(box.Area().Center());
    return top && IsOn(top->Object(), box.Object());
}

Box* Reach::Find(std::string_view name)
{
    if (!FullScreenBlocker::IsActive()) {
        for (Canvas* canvas : Canvas::All()) {
            if (Box* box = FindBelow(canvas->Object(), name)) {
                return box;
            }
        }
    }
    return nullptr;
}

} // namespace Orvanne::Kestrune
