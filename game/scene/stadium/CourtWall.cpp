#include "game/scene/stadium/CourtWall.h"

#include "engine/graphics/Font.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/math/Shapes.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtWall> courtWallType;

/// Of the wall, painted on one texture again and again.
constexpr float PaintedLength = 24.0f;

void PaintOver(Picture& picture, const Picture& other, float left, float bottom, float size)
{
    for (int y = 0; y < static_cast<int>(size); ++y) {
        for (int x = 0; x < static_cast<int>(size); ++x) {
            int toX = static_cast<int>(left) + x;
            int toY = static_cast<int>(bottom) + y;
            if (toX >= 0 && toY >= 0 && toX < picture.Width() && toY < picture.Height()) {
                Color over = other.Sample((static_cast<float>(x) + 0.5f) / size, (static_cast<float>(y) + 0.5f) / size);
                Color mixed = Lerp(picture.Pixel(toX, toY), over, over.a);
                picture.SetPixel(toX, toY, {mixed.r, mixed.g, mixed.b});
            }
        }
    }
}

} // namespace

void CourtWall::Describe(Fields& fields)
{
    RingScenery::Describe(fields);
    fields("height", &CourtWall::Height)("paint", &CourtWall::Paint)("letters", &CourtWall::Letters)("names",
                                                                                                     &CourtWall::Names);
}

Picture CourtWall::PaintNames(const std::vector<std::string>& names, const Picture* emblem, Color edge)
{
    constexpr int width = 2048;
    float metre = width / _paintedLength;
    Picture picture(width, static_cast<int>(Height * metre), Paint);
    constexpr float edgeWidth = 0.06f;
    for (int y = 0; edge.a > 0.0f && y < static_cast<int>(edgeWidth * metre); ++y) {
        for (int x = 0; x < width; ++x) {
            picture.SetPixel(x, y, edge);
            picture.SetPixel(x, picture.Height() - 1 - y, edge);
        }
    }
    auto font = Font::Load("Lato-Black");
    float emblemSize = emblem ? 0.86f * Height * metre : 0.0f;
    _hanging = std::min(_boards, names.size());
    float place = _place = width / static_cast<float>(names.size() + _hanging);
    float next = 0.0f;
    for (size_t i = 0; i < names.size(); ++i) {
        if (i < _hanging) {
            PaintBoard(i, picture);
            next += place;
        }
        Font::Line line = font->Shape(names[i]);
        float left = next + emblemSize * 0.5f;
        next += place;
        float size = std::min(0.62f * Height * metre, 0.85f * (place - emblemSize) / std::max(line.width, 0.01f));
        Font::Write(picture, line, {left + (place - line.width * size) * 0.5f, (Height * metre - 0.7f * size) * 0.5f},
                    size, Letters);
        if (emblem) {
            PaintOver(picture, *emblem, left - emblemSize * 0.25f, (Height * metre - emblemSize) * 0.5f, emblemSize);
        }
    }
    return picture;
}

void CourtWall::Dress(const std::vector<std::string>& names, const Picture* emblem, Color edge)
{
    if (_painted) {
        _painted->SetPixels(PaintNames(names.empty() ? Names : names, emblem, edge));
    }
}

/// Between the first names.
void CourtWall::PaintBoard(size_t board, Picture& wall) const
{
    const Picture* picture = _paintBoard(board, static_cast<int>(_place), wall.Height());
    const Picture bare = picture ? Picture() : Picture(static_cast<int>(_place), wall.Height(), Paint);
    picture = picture ? picture : &bare;
    auto left = static_cast<size_t>(_place * static_cast<float>(2 * board));
    auto row = static_cast<size_t>(picture->Width()) * 4;
    for (size_t y = 0; y < static_cast<size_t>(wall.Height()); ++y) {
        std::copy_n(picture->Bytes() + row * y, row, wall.Bytes() + (static_cast<size_t>(wall.Width()) * y + left) * 4);
    }
}

void CourtWall::ChangeBoard(size_t board)
{
    if (_painted && board < _hanging) {
        _painted->Change([&](Picture& wall) { PaintBoard(board, wall); });
    }
}

std::optional<size_t> CourtWall::BoardAt(const Ray& ray) const
{
    RingPath path = Path();
    std::vector<RingPath::Point> points = path.Between(0.0f, path.Length());
    float farthest = 0.0f; // it is seen from the court: what is nearer is met from behind
    std::optional<float> along;
    for (size_t i = 0; i + 1 < points.size(); ++i) {
        Vector3 start = points[i].position;
        Vector3 side = points[i + 1].position - start;
        float distance = 0.0f;
        if (!Plane::Through(start, Cross(side, Vector3::Up())).Raycast(ray, distance) || distance < farthest) {
            continue;
        }
        Vector3 point = ray.At(distance);
        float part = Dot(point - start, side) / side.SquaredLength();
        if (part >= 0.0f && part <= 1.0f) {
            farthest = distance;
            bool isWall = point.y >= 0.0f && point.y <= Height;
            along = isWall ? std::optional(Lerp(points[i].along, points[i + 1].along, part)) : std::nullopt;
        }
    }
    if (!along || _hanging == 0) {
        return std::nullopt;
    }
    // Boards and names take turns in each painting.
    float painting = std::fmod(*along / _paintedLength, 1.0f);
    auto place = static_cast<size_t>(painting * static_cast<float>(_painted->Width()) / _place);
    return place % 2 == 0 && place / 2 < _hanging ? std::optional(place / 2) : std::nullopt;
}

void CourtWall::Hang(size_t boards, BoardPainter paint)
{
    _boards = boards;
    _paintBoard = std::move(paint);
}

void CourtWall::Build()
{
    RingPath path = Path();
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    // A whole number of paintings goes around.
    float paintings = std::round(path.Length() / PaintedLength);
    std::vector<RingPath::Point> points = path.Between(0.0f, path.Length());
    for (size_t i = 0; i + 1 < points.size(); ++i) {
        auto at = [&](size_t point, float out, float height) { return path.Place(points[point].along, out, height); };
        float from = points[i].along / path.Length() * paintings;
        float to = points[i + 1].along / path.Length() * paintings;
        builder.SetSubmesh(0);
        builder.SetColor(Color::White());
        builder.Quad(at(i, 0, 0), at(i, 0, Height), at(i + 1, 0, Height), at(i + 1, 0, 0), {from, 0, to - from, 1});
        builder.SetSubmesh(1);
        builder.SetColor(Lerp(Paint, Color::White(), 0.15f));
        builder.Quad(at(i, 0, Height), at(i, 0.35f, Height), at(i + 1, 0.35f, Height), at(i + 1, 0, Height));
        builder.SetColor(Color{0.5f, 0.5f, 0.48f});
        builder.Quad(at(i, 0.35f, Height), at(i, 1.3f, Height - 0.1f), at(i + 1, 1.3f, Height - 0.1f),
                     at(i + 1, 0.35f, Height));
    }
    _paintedLength = path.Length() / paintings;
    _painted = std::make_shared<Texture>(PaintNames(Names, nullptr, Color::Clear()), Texture::Filter::Mipmapped,
                                         Texture::Wrap::Repeat);
    auto painted = std::make_shared<Material>();
    painted->SetTexture("_MainTex", _painted);
    Show(std::move(mesh), {painted, SceneryMaterials::Plain()}).SetFixed(true);
}

} // namespace Orvanne::Kestrune
