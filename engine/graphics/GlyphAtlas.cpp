#include "engine/graphics/GlyphAtlas.h"

#include "engine/runtime/ProcessState.h"

#include <stdexcept>

namespace Orvanne {

namespace {

constexpr int Size = 1024;

struct Page
{
    std::shared_ptr<Texture> texture;
    int x = 0;
    int y = 0;
    int rowHeight = 0;
};

Page& CurrentPage()
{
    static ProcessState<Page> page;
    return *page;
}

} // namespace

GlyphAtlas::Place GlyphAtlas::Add(const uint8_t* pixels, int width, int height)
{
    if (width >= Size || height >= Size) {
        throw std::runtime_error("A glyph is too large");
    }
    Page& page = CurrentPage();
    if (page.x + width >= Size) {
        page = {page.texture, 0, page.y + page.rowHeight + 1, 0};
    }
    if (!page.texture || page.y + height >= Size) {
        page = {std::make_shared<Texture>(Picture(Size, Size), Texture::Filter::Linear), 0, 0, 0};
    }
    page.texture->Change([&](Picture& picture) {
        for (int y = 0; y < height; ++y) {
            const uint8_t* from = pixels + static_cast<ptrdiff_t>(height - 1 - y) * width;
            uint8_t* to = picture.Bytes() + (static_cast<ptrdiff_t>(page.y + y) * Size + page.x) * 4;
            for (int x = 0; x < width; ++x) {
                std::fill_n(to + x * 4, 3, uint8_t{255});
                to[x * 4 + 3] = from[x];
            }
        }
    });
    constexpr float pixel = 1.0f / Size;
    Rect uv{page.x * pixel, page.y * pixel, width * pixel, height * pixel};
    page.x += width + 1;
    page.rowHeight = std::max(page.rowHeight, height);
    return {page.texture, uv};
}

} // namespace Orvanne
