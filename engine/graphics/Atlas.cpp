/*
 * Packs many small pictures into a few large textures. Add looks through the pages for a row of
 * fitting height, opens a new row or a new page when there is none, copies the pixels and returns
 * the texture with the picture's rectangle in it. Space is never given back, and the same picture
 * added twice takes up two places.
 */
#include "engine/graphics/Atlas.h"

#include "engine/runtime/ProcessState.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace Orvanne {

namespace {

/// Things of nearly the same height, side by side.
struct Row
{
    int y;
    int height;
    // The first free column; things are put in from left to right.
    int x;
};

struct Page
{
    std::shared_ptr<Texture> texture;
    std::vector<Row> rows;
    // The first line below all rows, where the next one opens.
    int y = 0;

    /// None when it is full.
    Row* Find(int width, int height)
    {
        Row* best = nullptr;
        for (Row& row : rows) {
            // A row may be a little too high, but not much, to waste little: a height of 16
            // accepts rows from 16 to 22. The lowest of them wins.
            bool fits = row.x + width <= Atlas::Size && row.height >= height && row.height <= height + height / 4 + 2;
            if (fits && (!best || row.height < best->height)) {
                best = &row;
            }
        }
        if (!best && y + height <= Atlas::Size) {
            best = &rows.emplace_back(Row{y, height, 0});
            y += height;
        }
        return best;
    }
};

struct Pages
{
    std::vector<Page> pages;

    Page& Add()
    {
        Page& page = pages.emplace_back();
        page.texture = std::make_shared<Texture>(Picture(Atlas::Size, Atlas::Size), Texture::Filter::Linear);
        // Nine white pixels: in their middle nothing else is mixed in.
        page.texture->Change([](Picture& picture) {
            for (int i : {0, 1, 2}) {
                std::fill_n(picture.Bytes() + static_cast<ptrdiff_t>(i) * Atlas::Size * 4, 3 * 4, uint8_t{255});
            }
        });
        // The white pixels sit in a row of height 4 whose free space begins at column 4, so one
        // blank pixel separates them from their neighbours.
        page.rows.push_back({0, 4, 4});
        page.y = 4;
        return page;
    }
};

Pages& AllPages()
{
    static ProcessState<Pages> pages;
    return *pages;
}

constexpr float Pixel = 1.0f / Atlas::Size;

} // namespace

Atlas::Place Atlas::Add(const Picture& picture)
{
    // A free line to the right and above keeps neighbours out of each other.
    int width = picture.Width() + 1;
    int height = picture.Height() + 1;
    // A new page has its first 4 lines taken. Whatever passes this check fits on an empty page, so
    // the second Find below can't return null.
    if (width > Size || height > Size - 4) {
        throw std::runtime_error("A picture is too large for the atlas");
    }
    auto& pages = AllPages().pages;
    Row* row = nullptr;
    Page* page = nullptr;
    for (size_t i = 0; i < pages.size() && !row; ++i) {
        page = &pages[i];
        row = page->Find(width, height);
    }
    if (!row) {
        // Adding a page may move the others in memory, so `page` is set anew here.
        page = &AllPages().Add();
        row = page->Find(width, height);
    }
    page->texture->Change(
        [&](Picture& all) {
            for (int y = 0; y < picture.Height(); ++y) {
                std::memcpy(all.Bytes() + (static_cast<ptrdiff_t>(row->y + y) * Size + row->x) * 4,
                            picture.Bytes() + static_cast<ptrdiff_t>(y) * picture.Width() * 4,
                            static_cast<size_t>(picture.Width()) * 4);
            }
        },
        row->y, row->y + height);
    // The rectangle leaves out the free line. It has to be computed before `row->x` moves on to
    // the next place.
    Rect uv{static_cast<float>(row->x) * Pixel, static_cast<float>(row->y) * Pixel,
            static_cast<float>(picture.Width()) * Pixel, static_cast<float>(picture.Height()) * Pixel};
    row->x += width;
    return {page->texture, uv};
}

Atlas::Place Atlas::White(const std::shared_ptr<const Texture>& texture)
{
    auto& pages = AllPages().pages;
    if (pages.empty()) {
        AllPages().Add();
    }
    auto own = std::find_if(pages.begin(), pages.end(), [&](const Page& page) { return page.texture == texture; });
    // The rectangle has no size, so every corner of a shape reads the same white point. Keeping
    // the caller's texture, if it is a page, avoids a change of texture between draws.
    return {own == pages.end() ? pages.back().texture : own->texture, {1.5f * Pixel, 1.5f * Pixel, 0.0f, 0.0f}};
}

} // namespace Orvanne
