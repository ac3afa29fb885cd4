/*
 * Paints the two plain graphics of a scene: `Shape`, a rounded rectangle with a line and a lower
 * edge, and `PictureView`, a picture that is fitted into its box or stretched as a frame. Radii,
 * line and edge are kept in points and become pixels through the surface's scale just before
 * `Outline` gets them. Pictures come from the content folder and are shared by file name while at
 * least one user holds them.
 */
#include "engine/ui/Shape.h"

#include "engine/runtime/SceneType.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Outline.h"

namespace Orvanne {

namespace {

const SceneType<Shape> shapeType;
const SceneType<PictureView> pictureViewType;

std::array<float, 4> Pixels(const CornerRadii& corners, float scale)
{
    std::array<float, 4> radii = corners.radii;
    for (float& radius : radii) {
        radius *= scale;
    }
    return radii;
}

/// Shared by all that show the same file.
std::shared_ptr<const Texture> LoadTexture(const std::string& file)
{
    static ProcessState<std::map<std::string, std::weak_ptr<const Texture>>> loaded;
    // A reference into the map, so that the assignment below fills the entry. Being weak, it
    // doesn't keep a texture alive: once the last holder lets go, the next request reads the file
    // again. After a failed read the entry is empty and the next request tries anew.
    std::weak_ptr<const Texture>& known = (*loaded)[file];
    std::shared_ptr<const Texture> texture = known.lock();
    if (!texture) {
        auto bytes = Files::Read(Folders::Content() / file);
        if (!bytes) {
            throw std::runtime_error("There is no picture " + file);
        }
        texture = std::make_shared<Texture>(Picture::Decode(*bytes));
        known = texture;
    }
    return texture;
}

} // namespace

void JsonForm<CornerRadii>::Read(const Json& json, CornerRadii& value)
{
    // A single number counts for all four corners. A list must have four, in the order top left,
    // top right, bottom right, bottom left.
    if (!json.AsList()) {
        value.radii.fill(static_cast<float>(ToDouble(json)));
        return;
    }
    auto radii = FromJson<std::vector<float>>(json);
    if (radii.size() != 4) {
        throw JsonError("corners are one radius, or four");
    }
    std::copy(radii.begin(), radii.end(), value.radii.begin());
}

Json JsonForm<CornerRadii>::Write(const CornerRadii& value)
{
    // A list even when a single number was read: 8 comes out as four times 8, which `Read` takes
    // as well.
    return ToJson(std::vector<float>(value.radii.begin(), value.radii.end()));
}

void Shape::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("fill", &Shape::Fill)("corners", &Shape::Corners)("lineWidth", &Shape::LineWidth)("line", &Shape::Line);
    fields("edgeHeight", &Shape::EdgeHeight)("edge", &Shape::Edge);
}

void Shape::Paint(Painter& painter, const Surface& surface)
{
    std::array<float, 4> radii = Pixels(Corners, surface.scale);
    if (EdgeHeight > 0.0f) {
        Rect lower = surface.area;
        // The same shape, moved down and painted first; the shape itself then covers all but a
        // strip of `EdgeHeight` at the bottom.
        lower.y -= EdgeHeight * surface.scale;
        Outline::Rectangle(lower, radii).Fill(painter, Edge);
    }
    float line = LineWidth * surface.scale;
    // Laying the fill over a full shape in the line's colour works only if both are opaque: a
    // translucent fill would show that colour beneath it. In the other cases the fill comes first
    // and the line, if any, goes on top.
    if (line <= 0.0f || Line.a < 1.0f || Fill.a < 1.0f) {
        Outline outline = Outline::Rectangle(surface.area, radii);
        outline.Fill(painter, Fill);
        outline.Draw(painter, line, Line);
        return;
    }
    // The paint begins inside the line, so that nothing of it shines through at the edge.
    Outline::Rectangle(surface.area, radii).Fill(painter, Line);
    const Rect& area = surface.area;
    // The inner corner shares its centre with the outer one, which keeps the line equally wide
    // round it: radius 12 with a line of 4 leaves 8, radius 3 leaves a square corner.
    for (float& radius : radii) {
        radius = std::max(radius - line, 0.0f);
    }
    Rect inner{area.x + line, area.y + line, area.width - 2.0f * line, area.height - 2.0f * line};
    Outline::Rectangle(inner, radii).Fill(painter, Fill);
}

void PictureView::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("file", &PictureView::File)("tint", &PictureView::Tint)("corners", &PictureView::Corners);
    fields("fit", &PictureView::Fit)("frame", &PictureView::Frame)("frameScale", &PictureView::FrameScale);
}

void PictureView::Created()
{
    if (!File.empty()) {
        _texture = LoadTexture(File);
    }
    // `PaintFrame` reads four sides without looking, so any other number is refused here.
    if (!Frame.empty() && Frame.size() != 4) {
        throw std::invalid_argument("A picture's frame has four sides: left, right, top, bottom");
    }
}

void PictureView::SetTexture(std::shared_ptr<const Texture> texture)
{
    // Null is allowed: then nothing is painted and the wanted size is zero.
    _texture = std::move(texture);
    Element().Invalidate();
}

void PictureView::SetFile(std::string file)
{
    File = std::move(file);
    SetTexture(File.empty() ? nullptr : LoadTexture(File));
}

Vector2 PictureView::WantedSize(float width) const
{
    if (!_texture) {
        return {};
    }
    // Pictures are drawn for screens with two pixels a point.
    Vector2 size{static_cast<float>(_texture->Width()) * 0.5f, static_cast<float>(_texture->Height()) * 0.5f};
    // Only ever shrinks, with the proportions kept: 400 × 200 pixels want 200 × 100 points, and at
    // a width of 150 they want 150 × 75. A width of 0 sets no limit.
    return size.x > width && width > 0.0f ? size * (width / size.x) : size;
}

void PictureView::Paint(Painter& painter, const Surface& surface)
{
    if (!_texture) {
        return;
    }
    // With a frame, `Fit` and `Corners` play no part.
    if (!Frame.empty()) {
        PaintFrame(painter, surface);
        return;
    }
    Rect area = surface.area;
    Rect whole = area;
    if (Fit != Fitting::Stretch && area.width > 0.0f && area.height > 0.0f) {
        float across = area.width / static_cast<float>(_texture->Width());
        float down = area.height / static_cast<float>(_texture->Height());
        // A picture of 200 × 100 in an area of 100 × 100 has the scales 0.5 and 1. Inside takes
        // 0.5 and shows all of it, 100 × 50. Otherwise 1 is taken: `whole` sticks out by 50 on
        // both sides, and the area shows the middle half.
        float scale = Fit == Fitting::Inside ? std::min(across, down) : std::max(across, down);
        Vector2 size{static_cast<float>(_texture->Width()) * scale, static_cast<float>(_texture->Height()) * scale};
        whole = {area.Center().x - size.x * 0.5f, area.Center().y - size.y * 0.5f, size.x, size.y};
        // Inside, the outline shrinks to the picture, so that the corners round the picture and
        // not the empty box.
        area = Fit == Fitting::Inside ? whole : area;
    }
    Outline::Rectangle(area, Pixels(Corners, surface.scale))
        .Fill(painter, _texture, whole, {0.0f, 0.0f, 1.0f, 1.0f}, Tint);
}

void PictureView::PaintFrame(Painter& painter, const Surface& surface) const
{
    auto width = static_cast<float>(_texture->Width());
    auto height = static_cast<float>(_texture->Height());
    // Frame sides are in pixels of the picture. Sides of 20 and 20 at scale 1 in a width of 30 are
    // squeezed to 0.75, which gives 15 each and no middle.
    float scale = FrameScale * surface.scale;
    // Too little room squeezes the frame.
    scale = std::min({scale, surface.area.width / std::max(Frame[0] + Frame[1], 1.0f),
                      surface.area.height / std::max(Frame[2] + Frame[3], 1.0f)});
    const Rect& area = surface.area;
    std::array<float, 4> x{area.x, area.x + Frame[0] * scale, area.XMax() - Frame[1] * scale, area.XMax()};
    // y and v both begin at the bottom, so the bottom side, `Frame[3]`, comes before the top,
    // `Frame[2]`.
    std::array<float, 4> y{area.y, area.y + Frame[3] * scale, area.YMax() - Frame[2] * scale, area.YMax()};
    // A left side of 20 in a picture 100 wide ends at 0.2.
    std::array<float, 4> u{0.0f, Frame[0] / width, 1.0f - Frame[1] / width, 1.0f};
    std::array<float, 4> v{0.0f, Frame[3] / height, 1.0f - Frame[2] / height, 1.0f};
    // Nine pieces: corners keep their proportions, sides stretch along one direction, and the
    // middle along both.
    for (size_t row = 0; row < 3; ++row) {
        for (size_t column = 0; column < 3; ++column) {
            painter.Picture({x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]}, _texture, Tint,
                            {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]});
        }
    }
}

} // namespace Orvanne
