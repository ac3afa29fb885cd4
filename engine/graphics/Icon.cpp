/*
 * Turns SVG drawings into pictures in the atlas and paints them. Find reads a drawing at its first
 * request and keeps it under the name asked for. The constructor and Read turn the paths into
 * outlines in the drawing's own units. Paint settles on whole pixels, then Draw fills the outlines
 * for a height that is new and otherwise returns the place it has kept.
 */
#include "engine/graphics/Icon.h"

#include "engine/data/ContentFile.h"
#include "engine/graphics/Atlas.h"
#include "engine/graphics/Painter.h"
#include "engine/runtime/ProcessState.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <pugixml.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <stdexcept>

namespace Orvanne {

namespace {

FT_Library IconLibrary()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

} // namespace

struct Icon::Drawn
{
    Atlas::Place place;
};

const Icon& Icon::Find(std::string_view name)
{
    // Entries of a map stay where they are, so a returned reference outlives later additions.
    static ProcessState<std::map<std::string, Icon, std::less<>>> icons;
    auto found = icons->find(name);
    if (found == icons->end()) {
        static ProcessState<std::optional<ContentFile>, std::nullopt> otherNames;
        if (!*otherNames) {
            otherNames->emplace("ui/icons.json");
        }
        const Json* other = (*otherNames)->Document().AsDictionary()->Find(name);
        std::string file = "ui/icons/" + (other ? ToText(*other) : std::string(name)) + ".svg";
        auto svg = Files::ReadText(Folders::Content() / file);
        if (!svg) {
            throw std::runtime_error("There is no drawing content/" + file);
        }
        found = icons->emplace(name, Icon(*svg)).first;
    }
    return found->second;
}

Icon::Icon(const std::string& svg)
{
    pugi::xml_document document;
    document.load_string(svg.c_str());
    pugi::xml_node root = document.document_element();
    _size = {root.attribute("width").as_float(), root.attribute("height").as_float()};
    // Only paths directly below the root count; those inside groups are passed over.
    for (pugi::xml_node path : root.children("path")) {
        Shape& shape = _shapes.emplace_back();
        shape.color = FromJson<Color>(Json(path.attribute("fill").value()));
        // After the fill, which would otherwise overwrite it. A path without the attribute is
        // opaque.
        shape.color.a = path.attribute("fill-opacity").as_float(1.0f);
        shape.Read(path.attribute("d").value());
    }
    // A missing width or height reads as 0 and ends here, which keeps Aspect and Draw from
    // dividing by it.
    if (_shapes.empty() || _size.x <= 0.0f || _size.y <= 0.0f) {
        throw std::runtime_error("A drawing has no size or no paths");
    }
    _isWhite =
        std::all_of(_shapes.begin(), _shapes.end(), [](const Shape& shape) { return shape.color == Color::White(); });
}

void Icon::Shape::Read(std::string_view path)
{
    char command = 0;
    for (size_t i = 0; i < path.size();) {
        char letter = path[i];
        if (letter == ' ' || letter == ',') {
            ++i;
            continue;
        }
        if (letter == 'Z') {
            // FreeType closes each outline by itself, so the number of its last point is enough.
            ends.push_back(static_cast<short>(points.size() - 1));
            ++i;
            continue;
        }
        // Without a new letter the last command goes on: `M 1 2 3 4` gives two points.
        if (letter == 'M' || letter == 'L' || letter == 'C') {
            command = letter;
            ++i;
        }
        // C takes three places, two handles and the point where the curve ends; M and L take one.
        for (int k = 0; k < (command == 'C' ? 3 : 1); ++k) {
            float numbers[2] = {};
            for (float& number : numbers) {
                while (i < path.size() && (path[i] == ' ' || path[i] == ',')) {
                    ++i;
                }
                // A letter such as H is no number and ends here, and so does a place before the
                // first command.
                auto read = std::from_chars(path.data() + i, path.data() + path.size(), number);
                if (read.ec != std::errc() || !command) {
                    throw std::runtime_error("A drawing knows M, L, C and Z with places only: " +
                                             std::string(path.substr(i, 12)));
                }
                i = static_cast<size_t>(read.ptr - path.data());
            }
            points.push_back({numbers[0], numbers[1]});
            tags.push_back(command == 'C' && k < 2 ? FT_CURVE_TAG_CUBIC : FT_CURVE_TAG_ON);
        }
    }
}

const Icon::Drawn& Icon::Draw(int width, int height) const
{
    auto& drawn = _drawn[height];
    if (drawn) {
        return *drawn;
    }
    // Clear pixels carry the first shape's colour, so that smoothing at the rim doesn't mix in a
    // foreign one.
    Color ground = _shapes.front().color;
    ground.a = 0.0f;
    Picture picture(width, height, ground);
    std::vector<uint8_t> cover(static_cast<size_t>(width) * static_cast<size_t>(height));
    // FreeType counts in 64ths of a pixel and upwards, SVG downwards. A drawing 24 high in 48 rows
    // has a scale of 128, and a point at y 6 lands at (24 - 6) * 128 = 2304, 36 pixels above the
    // bottom.
    float scale = static_cast<float>(height) / _size.y * 64.0f;
    for (const Shape& shape : _shapes) {
        std::vector<FT_Vector> points;
        for (Vector2 point : shape.points) {
            points.push_back({std::lround(point.x * scale), std::lround((_size.y - point.y) * scale)});
        }
        // Copies, because the outline takes pointers that aren't const.
        std::vector<char> tags = shape.tags;
        std::vector<short> ends = shape.ends;
        FT_Outline outline{static_cast<short>(ends.size()),
                           static_cast<short>(points.size()),
                           points.data(),
                           tags.data(),
                           ends.data(),
                           FT_OUTLINE_NONE};
        // All shapes share this buffer, so what the one before has covered must go first.
        std::fill(cover.begin(), cover.end(), uint8_t{0});
        FT_Bitmap bitmap{};
        bitmap.width = static_cast<unsigned>(width);
        bitmap.rows = static_cast<unsigned>(height);
        bitmap.pitch = width;
        bitmap.buffer = cover.data();
        bitmap.num_grays = 256;
        bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
        FT_Outline_Get_Bitmap(IconLibrary(), &outline, &bitmap);
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                // The bitmap's first row is the top one, the picture's row 0 the bottom one.
                float alpha = shape.color.a *
                              static_cast<float>(cover[static_cast<size_t>((height - 1 - y) * width + x)]) / 255.0f;
                Color below = picture.Pixel(x, y);
                float all = alpha + below.a * (1.0f - alpha);
                if (alpha > 0.0f) {
                    // The share of the new colour in the sum: 0.5 over 0.5 gives 0.5 / 0.75, two
                    // thirds, and over a clear pixel it is 1. Without cover `all` may be 0, hence
                    // the condition.
                    Color mixed = Lerp(below, shape.color, alpha / all);
                    mixed.a = all;
                    picture.SetPixel(x, y, mixed);
                }
            }
        }
    }
    drawn = std::make_shared<Drawn>(Drawn{Atlas::Add(picture)});
    return *drawn;
}

void Icon::Paint(Painter& painter, Rect area, Color tint) const
{
    // An area of 30 by 20 and an aspect of 2 give min(20, 15) = 15 rows and 30 columns.
    float height = std::min(area.height, area.width / Aspect());
    // On whole pixels, so that straight edges stay sharp.
    int rows = std::max(1, static_cast<int>(std::lround(height)));
    int columns = std::max(1, static_cast<int>(std::lround(height * Aspect())));
    Vector2 middle = area.Center();
    Rect place{std::round(middle.x - static_cast<float>(columns) * 0.5f),
               std::round(middle.y - static_cast<float>(rows) * 0.5f), static_cast<float>(columns),
               static_cast<float>(rows)};
    // Neither side is drawn larger than half the atlas; `place` keeps the full size, so the
    // picture is stretched to it.
    const Drawn& drawn = Draw(std::min(columns, Atlas::Size / 2), std::min(rows, Atlas::Size / 2));
    // Drawings with colours of their own take only the alpha of the tint.
    painter.Picture(place, drawn.place.texture, _isWhite ? tint : Color(1.0f, 1.0f, 1.0f, tint.a), drawn.place.uv);
}

} // namespace Orvanne
