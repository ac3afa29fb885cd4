/*
 * Keeps the canvases that are switched on in order of their layers, and lays out, paints and
 * searches the boxes on each. `ReadTree` flattens the elements into `_nodes`, parents before
 * children, `Place` gives each node its area in points, and `Paint` and `Find` walk the same list.
 * Two flags tell how much is outdated: the tree with its layout, or the layout alone. `LayOut`
 * catches up on both and must run before nodes or areas are used.
 */
#include "engine/ui/Canvas.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/TouchTarget.h"

#include <algorithm>

namespace Orvanne {

namespace {

const SceneType<Canvas> canvasType;

/// All that are switched on, and what calls them.
struct Shown
{
    // Lowest layer first, which is also the order of painting.
    std::vector<Canvas*> canvases;
    Subscription paint;
    Subscription resized;
};

Shown& Canvases()
{
    static ProcessState<Shown> shown;
    return *shown;
}

/// What `Look` does to the element's pixels.
Painter::Transform TransformOf(const Box::Appearance& look, Rect pixels, float scale)
{
    Vector2 pivot{pixels.x + pixels.width * look.pivot.x, pixels.y + pixels.height * look.pivot.y};
    float angle = look.angle * DegreesToRadians;
    Vector2 right{std::cos(angle) * look.scale, std::sin(angle) * look.scale};
    // Taken before `right` is narrowed, so that a turned card loses width but no height.
    Vector2 up{-right.y, right.x};
    // At 90 degrees the cosine would flatten the element to nothing, and `Find` could not undo the
    // transform. Beyond 90 it widens again without being mirrored.
    right *= std::max(std::abs(std::cos(look.turn * DegreesToRadians)), 0.001f);
    // The offset keeps the pivot where it is, apart from the shift, which is given in points and
    // scaled to pixels.
    return {right, up, pivot + look.shift * scale - right * pivot.x - up * pivot.y};
}

Rect Scaled(Rect area, float scale)
{
    return {area.x * scale, area.y * scale, area.width * scale, area.height * scale};
}

Rect Common(Rect a, Rect b)
{
    float x = std::max(a.x, b.x);
    float y = std::max(a.y, b.y);
    // Rectangles that don't meet give a size of zero, not a negative one.
    return {x, y, std::max(std::min(a.XMax(), b.XMax()) - x, 0.0f), std::max(std::min(a.YMax(), b.YMax()) - y, 0.0f)};
}

/// Those sides that lie at the edge of `safe`, or beyond it, go on to the edge of `screen`.
Rect Outward(Rect area, Rect safe, Rect screen)
{
    // Allows for rounding: with the safe edge at 44, a side at 44.3 still counts as touching it.
    constexpr float near = 0.5f;
    float x = area.x <= safe.x + near ? screen.x : area.x;
    float y = area.y <= safe.y + near ? screen.y : area.y;
    float right = area.XMax() >= safe.XMax() - near ? screen.XMax() : area.XMax();
    float top = area.YMax() >= safe.YMax() - near ? screen.YMax() : area.YMax();
    return {x, y, right - x, top - y};
}

} // namespace

void Canvas::Describe(Fields& fields)
{
    fields("layer", &Canvas::Layer)("hidden", &Canvas::IsHidden);
}

float Canvas::Scale()
{
    Rect room = Screen::SafeArea();
    // A safe area of 1080 by 2400 gives min(2, 2.5) = 2 pixels a point. The smaller ratio wins, so
    // at least 540 by 960 points fit, whichever way the screen is held.
    return std::min(std::min(room.width, room.height) / 540.0f, std::max(room.width, room.height) / 960.0f);
}

void Canvas::Enabled()
{
    _shownSince = Time::RealtimeSinceStartup();
    Shown& shown = Canvases();
    // Goes before the first higher layer, so among equal layers the one switched on last lies on
    // top.
    auto after = std::find_if(shown.canvases.begin(), shown.canvases.end(),
                              [this](const Canvas* other) { return other->Layer > Layer; });
    shown.canvases.insert(after, this);
    // Done once, with the first canvas; `Disabled` leaves the subscriptions in place.
    if (!shown.paint.IsActive()) {
        shown.paint = Graphics::Paint_E.Add(PaintAll);
        shown.resized = Screen::Resized_E.Add([] {
            for (Canvas* canvas : Canvases().canvases) {
                canvas->Invalidate();
            }
        });
        TouchTarget::ListenToInput();
    }
    InvalidateTree();
}

void Canvas::Disabled()
{
    std::erase(Canvases().canvases, this);
}

std::vector<Canvas*> Canvas::All()
{
    std::vector<Canvas*> all = Canvases().canvases;
    // Topmost first, for finding touches. It is a copy, so the caller's walk doesn't depend on the
    // shared list.
    std::reverse(all.begin(), all.end());
    return all;
}

void Canvas::PaintAll(Painter& painter)
{
    for (Canvas* canvas : Canvases().canvases) {
        if (!canvas->IsHidden) {
            // Must come before the test for nodes, as it is what reads them.
            canvas->LayOut();
            if (!canvas->_nodes.empty()) {
                canvas->Paint(painter, 0, 1.0f);
            }
        }
    }
}

void Canvas::InvalidateTree()
{
    _isTreeRead = false;
    _isLaidOut = false;
}

void Canvas::ReadTree()
{
    _isTreeRead = true;
    _nodes.clear();
    _graphics.clear();
    Add(Object());
}

void Canvas::Add(SceneObject& object)
{
    Box* box = object.Get<Box>();
    // Whatever stands below such an element is left out with it, even if it has boxes of its own.
    if (!object.IsActive() || !box || !box->IsEnabled()) {
        return;
    }
    size_t index = _nodes.size();
    Node node{box, nullptr, 0, static_cast<uint32_t>(_graphics.size()), 0, false};
    for (const auto& component : object.Components()) {
        if (!component->IsEnabled()) {
            continue;
        }
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) {
            _graphics.push_back(graphic);
            ++node.graphics;
            node.isTouchable |= graphic->IsSolid;
        } else if (auto* arrangement = dynamic_cast<const Arrangement*>(component.get())) {
            node.arrangement = arrangement;
        } else if (dynamic_cast<const TouchTarget*>(component.get())) {
            node.isTouchable = true;
        }
    }
    _nodes.push_back(node);
    for (const auto& child : object.Children()) {
        // An element with its own canvas is the root of another tree, with its own layer.
        if (!child->Get<Canvas>()) {
            Add(*child);
        }
    }
    // `end` is the index after the last descendant. For a root with A and C, and B on A, the order
    // is root, A, B, C with the ends 4, 3, 3, 4; going from A to its `end` skips B and lands on C.
    // The index is used because the list may have moved while children were added.
    _nodes[index].end = _nodes.size();
}

void Canvas::LayOut()
{
    if (!_isTreeRead) {
        ReadTree();
    }
    if (_isLaidOut) {
        return;
    }
    // While elements are being placed, those that ask for their areas see the old ones.
    _isLaidOut = true;
    if (!_nodes.empty()) {
        Vector2 size = ToPoints({static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
        // The root gets the whole screen, whatever its own place says.
        Place(0, {0.0f, 0.0f, size.x, size.y});
    }
}

void Canvas::Place(size_t index, Rect area)
{
    const Node& node = _nodes[index];
    node.box->_area = area;
    if (node.box->IsSafe) {
        Rect safe = Scaled(Screen::SafeArea(), 1.0f / Scale());
        // The box itself reaches out to the screen's edge, while its children get only the safe
        // part. The root's area serves as the screen, which works for the root too because `_area`
        // was set just before.
        node.box->_area = Outward(area, safe, _nodes[0].box->_area);
        area = Common(area, safe);
    }

    std::vector<size_t> arranged;
    std::vector<Box*> boxes;
    for (size_t child = index + 1; child < node.end; child = _nodes[child].end) {
        // Arranged children are collected first, as `Arrange` needs them all at once; the others
        // are placed on their own.
        if (node.arrangement && !_nodes[child].box->IsApart) {
            arranged.push_back(child);
            boxes.push_back(_nodes[child].box);
        } else {
            Place(child, _nodes[child].box->Resolve(area));
        }
    }
    if (!boxes.empty()) {
        std::vector<Rect> areas(boxes.size());
        node.arrangement->Arrange(area, boxes, areas);
        for (size_t i = 0; i < boxes.size(); ++i) {
            Place(arranged[i], areas[i]);
        }
    }
}

void Canvas::Paint(Painter& painter, size_t index, float alpha)
{
    const Node& node = _nodes[index];
    const Box::Appearance& look = node.box->Look;
    // Multiplies down the tree: half on half gives a quarter. At zero the whole branch is skipped.
    alpha *= Clamp01(look.alpha);
    if (alpha <= 0.0f) {
        return;
    }
    float scale = Scale();
    Rect pixels = Scaled(node.box->_area, scale);
    Painter::Transform outer = painter.CurrentTransform();
    std::optional<Rect> clip = painter.Clip();
    if (look.IsMoved()) {
        // The box's own transform applies first, then those of the elements around it.
        painter.SetTransform(TransformOf(look, pixels, scale).Then(outer));
    }
    painter.SetAlpha(alpha);
    for (uint32_t i = 0; i < node.graphics; ++i) {
        _graphics[node.firstGraphic + i]->Paint(painter, {pixels, scale});
    }
    if (node.box->Clips) {
        // The clip is an upright rectangle, so a turned box clips to its bounds. It can only
        // narrow the clip that was already set.
        Rect seen = painter.CurrentTransform().BoundsOf(pixels);
        painter.SetClip(clip ? Common(*clip, seen) : seen);
    }
    for (size_t child = index + 1; child < node.end; child = _nodes[child].end) {
        // What has been scrolled away isn't painted; animated ones may reach in from anywhere.
        const Box& box = *_nodes[child].box;
        if (node.box->Clips && !box.Look.IsMoved()) {
            Rect seen = Common(Scaled(box._area, scale), pixels);
            if (seen.width <= 0.0f || seen.height <= 0.0f) {
                continue;
            }
        }
        Paint(painter, child, alpha);
    }
    // What is painted over isn't clipped by the box itself. The alpha has to be set again because
    // painting a child leaves it at 1.
    painter.SetClip(clip);
    painter.SetAlpha(alpha);
    for (uint32_t i = 0; i < node.graphics; ++i) {
        _graphics[node.firstGraphic + i]->PaintOver(painter, {pixels, scale});
    }
    painter.SetTransform(outer);
    painter.SetAlpha(1.0f);
}

Box* Canvas::ElementAt(Vector2 place)
{
    LayOut();
    return IsHidden || IsUntouchable || _nodes.empty() ? nullptr : Find(0, place);
}

Box* Canvas::TouchableAt(Vector2 place)
{
    for (Canvas* canvas : All()) {
        if (Box* box = canvas->ElementAt(place)) {
            // The topmost element hit decides: if the filter refuses it, nothing below gets the
            // touch instead.
            const auto& filter = TouchTarget::Filter();
            return !filter || filter(&box->Object()) ? box : nullptr;
        }
    }
    return nullptr;
}

Box* Canvas::Find(size_t index, Vector2 place) const
{
    const Node& node = _nodes[index];
    Box& box = *node.box;
    if (box.Look.alpha <= 0.0f) {
        return nullptr;
    }
    if (box.Look.IsMoved()) {
        // Takes the point back to where the layout has the box, so that it can be compared with
        // the unmoved areas here and below. The scale is 1 because everything is in points.
        place = TransformOf(box.Look, box._area, 1.0f).Undo(place);
    }
    bool isInside = box._area.Contains(place);
    // Without `Clips`, children that reach beyond the box can still be touched there.
    if (box.Clips && !isInside) {
        return nullptr;
    }
    Box* found = nullptr;
    for (size_t child = index + 1; child < node.end; child = _nodes[child].end) {
        if (Box* top = Find(child, place)) {
            // Later children are painted over earlier ones, so the last hit wins, and a child wins
            // over its parent. A box that isn't touchable lets the touch through to what lies
            // behind.
            found = top;
        }
    }
    return found ? found : isInside && node.isTouchable ? &box : nullptr;
}

} // namespace Orvanne
