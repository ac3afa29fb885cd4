#pragma once

#include "engine/ui/Graphic.h"

#include <vector>

namespace Orvanne {

class Arrangement;

/// The top of a tree of elements, as large as the screen. It lays them out and paints them when something has changed,
/// over the picture of the cameras.
///
/// A phone held upright is 540 points wide and 960 high, held sideways the other way round. Other screens have more
/// points in the direction in which they are longer.
class Canvas final : public Component
{
public:
    static void Describe(Fields& fields);

    /// Those with a higher number lie on top; equal ones in order of creation.
    int Layer = 0;
    /// Not painted and not touched, but otherwise alive: hiding a whole screen this way costs nothing.
    bool IsHidden = false;
    /// Seen, but fingers go through it: a window on its way out.
    bool IsUntouchable = false;

    /// Pixels a point, the same for all canvases.
    static float Scale();
    static Vector2 ToPoints(Vector2 pixels) { return pixels / Scale(); }

    /// Brings the layout up to date; whoever asks an element for its area needs not call it.
    void LayOut();
    void Invalidate() { _isLaidOut = false; }
    /// Elements came, went or changed their order.
    void InvalidateTree();

    /// What lies on top at that place (in points) and can be touched: an element with something on it that answers
    /// fingers, or that lets none through.
    Box* ElementAt(Vector2 place);
    /// The same on all canvases: what a finger would touch there now.
    static Box* TouchableAt(Vector2 place);
    /// From the top one down.
    static std::vector<Canvas*> All();

    /// In real seconds.
    float ShownSince() const { return _shownSince; }

    void Enabled() override;
    void Disabled() override;

private:
    /// An element of the tree, which is kept flat: what stands on it follows it, up to `end`.
    struct Node
    {
        Box* box;
        const Arrangement* arrangement;
        size_t end;
        uint32_t firstGraphic;
        uint32_t graphics;
        bool isTouchable;
    };

    static void PaintAll(Painter& painter);
    void ReadTree();
    void Add(SceneObject& object);
    void Place(size_t node, Rect area);
    void Paint(Painter& painter, size_t node, float alpha);
    Box* Find(size_t node, Vector2 place) const;

    std::vector<Node> _nodes;
    std::vector<Graphic*> _graphics;
    bool _isTreeRead = false;
    bool _isLaidOut = false;
    float _shownSince = 0.0f;
};

} // namespace Orvanne
