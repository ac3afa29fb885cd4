#include "game/scene/stadium/Stands.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Stands> standsType;

constexpr float StairsWidth = 1.1f;

} // namespace

void Stands::Describe(Fields& fields)
{
    RingScenery::Describe(fields);
    fields("from", &Stands::From);
    fields("to", &Stands::To);
    fields("firstOut", &Stands::FirstOut);
    fields("firstHeight", &Stands::FirstHeight);
    fields("rows", &Stands::Rows).Within(0, 200);
    fields("rowDepth", &Stands::RowDepth);
    fields("rowHeight", &Stands::RowHeight);
    fields("blockWidth", &Stands::BlockWidth);
    fields("seatWidth", &Stands::SeatWidth);
    fields("seatColor", &Stands::SeatColor);
    fields("floorColor", &Stands::FloorColor);
}

void Stands::Build()
{
    RingPath path = Path();
    PlaceStairs(path);
    // Pieces that are out of the picture aren't drawn.
    constexpr int pieces = 12;
    float length = (To - From) * path.Length();
    for (int i = 0; i < pieces; ++i) {
        float start = From * path.Length() + length * static_cast<float>(i) / pieces;
        BuildPiece(path, start, start + length / pieces);
    }
    PlaceSeats(path);
}

void Stands::PlaceStairs(const RingPath& path)
{
    // Only along the straight parts: in a corner they would fan out.
    for (auto [start, end] : path.Sides()) {
        float way = end - start - StairsWidth;
        int blocks = std::max(1, static_cast<int>(std::lround(way / BlockWidth)));
        for (int i = 0; i <= blocks; ++i) {
            _stairs.push_back(
                std::fmod(start + way * static_cast<float>(i) / static_cast<float>(blocks), path.Length()));
        }
    }
}

bool Stands::IsStairs(float along) const
{
    return std::any_of(_stairs.begin(), _stairs.end(),
                       [=](float start) { return along >= start && along < start + StairsWidth; });
}

void Stands::BuildPiece(const RingPath& path, float from, float to)
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    std::vector<float> edges;
    for (float start : _stairs) {
        edges.insert(edges.end(), {start, start + StairsWidth});
    }
    std::vector<RingPath::Point> points = path.Between(from, to, edges);
    auto place = [&](const RingPath::Point& point, float out, float height) {
        return path.Place(point.along, out, height);
    };
    for (size_t i = 0; i + 1 < points.size(); ++i) {
        // Seen from the court the path runs to the right.
        const RingPath::Point& left = points[i];
        const RingPath::Point& right = points[i + 1];
        auto strip = [&](float lowOut, float low, float highOut, float high, Rect uv = {0, 0, 1, 1}) {
            builder.Quad(place(left, lowOut, low), place(left, highOut, high), place(right, highOut, high),
                         place(right, lowOut, low), uv);
        };
        bool isStairs = IsStairs((left.along + right.along) * 0.5f);
        for (int row = 0; row < Rows; ++row) {
            float out = FirstOut + RowDepth * static_cast<float>(row);
            float height = FirstHeight + RowHeight * static_cast<float>(row);
            float shade =
                0.72f + 0.28f * static_cast<float>(row) / static_cast<float>(Rows); // the foot of a stand is darker
            builder.SetSubmesh(0);
            builder.SetColor(FloorColor * (0.62f * shade));
            strip(out, height - RowHeight, out, height);
            builder.SetColor(FloorColor * (0.85f * shade));
            strip(out, height, out + RowDepth, height);
            if (isStairs) {
                // A step half way up to the next row.
                builder.SetColor(FloorColor * (1.1f * shade));
                float middle = height + RowHeight * 0.5f;
                strip(out + RowDepth * 0.5f, height, out + RowDepth * 0.5f, middle);
                builder.SetColor(FloorColor * (1.35f * shade));
                strip(out + RowDepth * 0.5f, middle, out + RowDepth, middle);
                continue;
            }
            builder.SetSubmesh(1);
            builder.SetColor(SeatColor * shade);
            float seats = (right.along - left.along) / SeatWidth;
            strip(out + RowDepth - 0.28f, height + 0.1f, out + RowDepth - 0.12f, height + SeatHeight + 0.38f,
                  {left.along / SeatWidth, 0.0f, seats, 1.0f});
        }
        // The back, as seen from outside.
        builder.SetSubmesh(0);
        builder.SetColor(FloorColor * 0.7f);
        float top = FirstHeight + RowHeight * static_cast<float>(Rows) + 0.7f;
        float back = FirstOut + RowDepth * static_cast<float>(Rows);
        strip(back, top - RowHeight - 0.7f, back, top);
        strip(back, top, back + 0.3f, top);
        builder.Quad(place(right, back + 0.3f, 0.0f), place(right, back + 0.3f, top), place(left, back + 0.3f, top),
                     place(left, back + 0.3f, 0.0f));
    }
    MeshRenderer& renderer = Show(std::move(mesh), {SceneryMaterials::Plain(), SceneryMaterials::Seats()});
    renderer.SetFixed(true);
    renderer.CopyMaterials();
    for (const std::shared_ptr<Material>& material : renderer.Materials()) {
        material->SetQueue(1); // spectators hide most of them
        material->SetFloat("Thing", CrowdThing);
    }
}

void Stands::PlaceSeats(const RingPath& path)
{
    for (int row = 0; row < Rows; ++row) {
        float out = FirstOut + RowDepth * (static_cast<float>(row) + 0.55f);
        float height = FirstHeight + RowHeight * static_cast<float>(row) + SeatHeight;
        float end = To * path.Length();
        for (float along = From * path.Length() + SeatWidth * 0.5f; along < end;) {
            RingPath::Point point = path.At(along, out);
            if (!IsStairs(along)) {
                _seats.push_back({{point.position.x, height, point.position.z}, -point.outward, row});
            }
            // Further out the corners are longer than the path.
            Vector3 next = path.At(along + 0.1f, out).position;
            along += SeatWidth * 0.1f / std::max(Distance(next, point.position), 0.01f);
        }
    }
}

} // namespace Orvanne::Kestrune
