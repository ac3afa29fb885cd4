/*
 * Shares out an element's rectangle among the boxes on it, in a row, a column or a grid. Sizes are
 * asked for upward: `WantedSize` gathers what the children want at a given width and adds gaps and
 * padding. Places are handed downward: the canvas passes `Arrange` the boxes that take part, and
 * each cell goes through the child's `Resolve` before it lands in `areas`. Both ways must count
 * padding and gaps alike, or an element would ask for another size than it fills.
 */
#include "engine/ui/Arrangement.h"

#include "engine/runtime/SceneType.h"

#include <algorithm>
#include <numeric>

namespace Orvanne {

namespace {

const SceneType<Row> rowType;
const SceneType<Column> columnType;
const SceneType<Tiles> tilesType;

// With 100 left over, the start is 0, 50 or 100. A negative `left` passes through, so centred
// content that is too long sticks out equally at both ends.
float StartOf(Row::Ends align, float left)
{
    return align == Row::Ends::Start ? 0.0f : align == Row::Ends::Center ? left * 0.5f : left;
}

} // namespace

void JsonForm<Padding>::Read(const Json& json, Padding& value)
{
    // Anything but a list is read as one number, which `Padding`'s converting constructor gives to
    // all four sides.
    if (!json.AsList()) {
        value = static_cast<float>(ToDouble(json));
        return;
    }
    auto sides = FromJson<std::vector<float>>(json);
    // [8, 4] means 8 at left and right, 4 at top and bottom.
    if (sides.size() == 2) {
        value = {sides[0], sides[0], sides[1], sides[1]};
    } else if (sides.size() == 4) {
        value = {sides[0], sides[1], sides[2], sides[3]};
    } else {
        throw JsonError("a padding is one number, two or four");
    }
}

Json JsonForm<Padding>::Write(const Padding& value)
{
    // Four numbers are written even if all are equal, in the order in which `Read` takes them.
    return ToJson(std::vector<float>{value.left, value.right, value.top, value.bottom});
}

void Arrangement::Describe(Fields& fields)
{
    fields("padding", &Arrangement::Inside)("gap", &Arrangement::Gap);
}

void Arrangement::Enabled()
{
    if (Box* box = Object().Get<Box>()) {
        box->Invalidate();
    }
}

void Arrangement::Disabled()
{
    Enabled();
}

// Used for measuring only; `Arrange` gets its boxes from the canvas, which leaves out inactive,
// disabled and apart ones as well.
std::vector<Box*> Arrangement::Children() const
{
    std::vector<Box*> children;
    for (const auto& object : Object().Children()) {
        Box* box = object->IsActive() ? object->Get<Box>() : nullptr;
        if (box && box->IsEnabled() && !box->IsApart) {
            children.push_back(box);
        }
    }
    return children;
}

Rect Arrangement::Inner(Rect area) const
{
    // The y axis points up, so the corner moves by the left and bottom padding. Padding larger
    // than the area leaves a size of zero, not a negative one.
    return {area.x + Inside.left, area.y + Inside.bottom, std::max(area.width - Inside.Width(), 0.0f),
            std::max(area.height - Inside.Height(), 0.0f)};
}

void Row::Describe(Fields& fields)
{
    Arrangement::Describe(fields);
    fields("align", &Row::Align)("spread", &Row::Spreads);
}

Vector2 Row::WantedSize(float width) const
{
    Vector2 size{Inside.Width(), 0.0f};
    float inner = width - Inside.Width();
    auto children = Children();
    for (Box* child : children) {
        // Each child is asked with the whole inner width, not with what its neighbours leave.
        Vector2 wanted = child->WantedSize(inner);
        size = {size.x + wanted.x, std::max(size.y, wanted.y)};
    }
    // Three children of 40 with a gap of 10 and 5 of padding at each side want 120 + 20 + 10 =
    // 150. The `max` keeps the unsigned count from wrapping round when there are no children.
    return {size.x + Gap * static_cast<float>(std::max<size_t>(children.size(), 1) - 1), size.y + Inside.Height()};
}

void Row::Arrange(Rect area, std::span<Box* const> children, std::span<Rect> areas) const
{
    Rect inner = Inner(area);
    std::vector<float> widths;
    float left = inner.width - Gap * static_cast<float>(std::max<size_t>(children.size(), 1) - 1);
    float shares = 0.0f;
    for (Box* child : children) {
        // A growing child counts as zero wide here, so that its whole width comes out of the
        // shared rest.
        widths.push_back(child->Grow > 0.0f ? 0.0f : child->WantedSize(inner.width).x);
        left -= widths.back();
        shares += child->Grow;
    }
    // Widths of 40, 60 and 140 in a room of 200 are 40 too many. The average is 80, so only the
    // 140 gives way: it keeps 100 / 140 of itself and becomes 100. If the wide ones can't make up
    // for all of it, they end at zero and the row still overflows.
    if (left < 0.0f && !widths.empty()) {
        // The wide ones give way: they hold texts, which can shrink a little.
        auto count = static_cast<float>(widths.size());
        float average = std::accumulate(widths.begin(), widths.end(), 0.0f) / count;
        float wide = 0.0f;
        for (float width : widths) {
            wide += width >= average ? width : 0.0f;
        }
        float kept = std::max(wide + left, 0.0f) / std::max(wide, 1.0f);
        for (float& width : widths) {
            width *= width >= average ? kept : 1.0f;
        }
        left = 0.0f;
    } else if (Spreads) {
        for (float& width : widths) {
            width += left / static_cast<float>(widths.size());
        }
        left = 0.0f;
    }
    // Growing children use up the rest, so aligning matters only when none grows.
    float x = inner.x + (shares > 0.0f ? 0.0f : StartOf(Align, left));
    for (size_t i = 0; i < children.size(); ++i) {
        // With 90 left, children that grow by 1 and 2 get 30 and 60.
        float width = children[i]->Grow > 0.0f ? std::max(left, 0.0f) * children[i]->Grow / shares : widths[i];
        // The width is settled here; upright, the child still follows its own place within the
        // row's height.
        areas[i] = children[i]->Resolve({x, inner.y, width, inner.height}, true);
        x += width + Gap;
    }
}

void Column::Describe(Fields& fields)
{
    Arrangement::Describe(fields);
    fields("align", &Column::Align);
}

Vector2 Column::WantedSize(float width) const
{
    Vector2 size{0.0f, Inside.Height()};
    float inner = width - Inside.Width();
    auto children = Children();
    for (Box* child : children) {
        // The width goes along because a child's height may depend on it.
        Vector2 wanted = child->WantedSize(inner);
        size = {std::max(size.x, wanted.x), size.y + wanted.y};
    }
    return {size.x + Inside.Width(), size.y + Gap * static_cast<float>(std::max<size_t>(children.size(), 1) - 1)};
}

void Column::Arrange(Rect area, std::span<Box* const> children, std::span<Rect> areas) const
{
    Rect inner = Inner(area);
    std::vector<float> heights;
    float left = inner.height - Gap * static_cast<float>(std::max<size_t>(children.size(), 1) - 1);
    float shares = 0.0f;
    for (Box* child : children) {
        heights.push_back(child->Grow > 0.0f ? 0.0f : child->WantedSize(inner.width).y);
        left -= heights.back();
        shares += child->Grow;
    }
    // Runs from the top edge downward. Unlike a row, a column doesn't shrink its children when
    // they are too high: aligned to the start, they run out at the bottom.
    float top = inner.YMax() - (shares > 0.0f ? 0.0f : StartOf(Align, left));
    for (size_t i = 0; i < children.size(); ++i) {
        float height = children[i]->Grow > 0.0f ? std::max(left, 0.0f) * children[i]->Grow / shares : heights[i];
        areas[i] = children[i]->Resolve({inner.x, top - height, inner.width, height}, false, true);
        top -= height + Gap;
    }
}

void Tiles::Describe(Fields& fields)
{
    Arrangement::Describe(fields);
    fields("columns", &Tiles::Columns)("size", &Tiles::TileSize);
}

// `width` is that of the whole element, padding included. `WantedSize` and `Arrange` must both
// pass it so, to arrive at the same grid.
Tiles::Grid Tiles::GridFor(float width, std::span<Box* const> children) const
{
    float inner = std::max(width - Inside.Width(), 0.0f);
    Grid grid{Columns, TileSize};
    if (grid.columns <= 0) {
        // An inner width of 320 with tiles of 100 and a gap of 10 gives 330 / 110 = 3 columns; the
        // added gap makes up for the last tile, which has none after it.
        grid.columns = TileSize.x > 0.0f ? std::max(static_cast<int>((inner + Gap) / (TileSize.x + Gap)), 1) : 1;
    }
    if (grid.tile.x <= 0.0f) {
        grid.tile.x = (inner - Gap * static_cast<float>(grid.columns - 1)) / static_cast<float>(grid.columns);
    }
    // Comes after the width, since the children are measured at the final tile width.
    if (grid.tile.y <= 0.0f) {
        for (Box* child : children) {
            grid.tile.y = std::max(grid.tile.y, child->WantedSize(grid.tile.x).y);
        }
    }
    return grid;
}

Vector2 Tiles::WantedSize(float width) const
{
    auto children = Children();
    Grid grid = GridFor(width, children);
    auto columns = static_cast<float>(grid.columns);
    float rows = std::ceil(static_cast<float>(children.size()) / columns);
    // Each row counts one gap too many, which is taken off again; without children that would be
    // below zero, hence the `max`.
    return {Inside.Width() + columns * (grid.tile.x + Gap) - Gap,
            Inside.Height() + std::max(rows * (grid.tile.y + Gap) - Gap, 0.0f)};
}

void Tiles::Arrange(Rect area, std::span<Box* const> children, std::span<Rect> areas) const
{
    Rect inner = Inner(area);
    Grid grid = GridFor(area.width, children);
    float used = static_cast<float>(grid.columns) * (grid.tile.x + Gap) - Gap;
    // Centres the block of columns; one that is too wide starts at the left edge. A last row that
    // isn't full still begins at the first column.
    float start = inner.x + std::max(inner.width - used, 0.0f) * 0.5f;
    for (size_t i = 0; i < children.size(); ++i) {
        auto column = static_cast<float>(static_cast<int>(i) % grid.columns);
        auto row = static_cast<float>(static_cast<int>(i) / grid.columns);
        Rect room{start + column * (grid.tile.x + Gap), inner.YMax() - row * (grid.tile.y + Gap) - grid.tile.y,
                  grid.tile.x, grid.tile.y};
        // Neither size is given, so the tile is just the room in which the child's own place
        // applies.
        areas[i] = children[i]->Resolve(room);
    }
}

} // namespace Orvanne
