#include "game/scene/stadium/Clubhouse.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Clubhouse> clubhouseType;

// The materials.
constexpr size_t Plain = 0;
constexpr size_t Tiled = 1;
constexpr size_t Shining = 2;

constexpr float Eaves = 0.55f;
constexpr float TileSize = 2.4f; // metres of eight tiles
constexpr float GableWidth = 5.2f;
constexpr float GableDepth = 1.2f;
constexpr float TowerWidth = 4.4f;

} // namespace

void Clubhouse::Describe(Fields& fields)
{
    fields("width", &Clubhouse::Width)("depth", &Clubhouse::Depth)("storey", &Clubhouse::Storey);
    fields("roof", &Clubhouse::Roof)("tower", &Clubhouse::Tower)("walls", &Clubhouse::Walls)("tiles",
                                                                                             &Clubhouse::Tiles);
    fields("frames", &Clubhouse::Frames)("shutters", &Clubhouse::Shutters)("glass", &Clubhouse::Glass);
    fields("lamps", &Clubhouse::Lamps)("awning", &Clubhouse::Awning);
}

void Clubhouse::BuildWindow(MeshBuilder& builder, Vector3 foot, float width, float height, bool hasShutters) const
{
    float left = foot.x - width * 0.5f;
    float right = foot.x + width * 0.5f;
    float top = foot.y + height;
    auto plate = [&](float x1, float y1, float x2, float y2, float out) {
        float z = foot.z - out;
        builder.Quad({x1, y1, z}, {x1, y2, z}, {x2, y2, z}, {x2, y1, z});
    };
    // Flat: shadows are too coarse for what stands out by a hand.
    builder.SetColor(Frames);
    builder.Box({left - 0.1f, foot.y - 0.06f, foot.z - 0.03f}, {right + 0.1f, top + 0.1f, foot.z});
    // The panes mirror the sky above and the ground below.
    builder.SetSubmesh(Lamps > 0.0f ? Shining : Plain);
    Color lamp{1.0f, 0.84f, 0.56f};
    float middle = foot.y + height * 0.55f;
    builder.SetColor(Lerp(Glass * 0.8f, lamp * 0.9f, Lamps));
    plate(left, foot.y, right, middle, 0.035f);
    builder.SetColor(Lerp(Lerp(Glass, Color{0.62f, 0.74f, 0.84f}, 0.4f), lamp, Lamps));
    plate(left, middle, right, top, 0.035f);
    builder.SetSubmesh(Plain);
    builder.SetColor(Frames);
    plate(foot.x - 0.035f, foot.y, foot.x + 0.035f, top, 0.04f);
    plate(left, middle - 0.03f, right, middle + 0.03f, 0.04f);
    if (hasShutters) {
        for (float side : {left - 0.12f - width * 0.42f, right + 0.12f}) {
            builder.SetColor(Shutters);
            builder.Box({side, foot.y, foot.z - 0.035f}, {side + width * 0.42f, top, foot.z});
            builder.SetColor(Shutters * 0.8f);
            for (float slat = foot.y + 0.15f; slat < top - 0.1f; slat += 0.28f) {
                plate(side + 0.06f, slat, side + width * 0.42f - 0.06f, slat + 0.07f, 0.04f);
            }
        }
    }
}

void Clubhouse::BuildHip(MeshBuilder& builder, Vector3 min, Vector3 max, float ridge) const
{
    // The ridge runs along the longer side.
    float inset = std::min(max.x - min.x, max.z - min.z) * 0.5f;
    Vector3 left{min.x + inset, ridge, min.z + inset};
    Vector3 right{max.x - inset, ridge, max.z - inset};
    float slope = std::hypot(inset, ridge - min.y) / TileSize;
    Vector3 a{min.x, min.y, min.z}, b{min.x, min.y, max.z}, c{max.x, min.y, max.z}, d{max.x, min.y, min.z};
    auto side = [&](Vector3 from, Vector3 upper, Vector3 otherUpper, Vector3 to) {
        Rect uv{0.0f, 0.0f, Distance(from, to) / TileSize, slope};
        if (Distance(upper, otherUpper) > 0.01f) {
            builder.Quad(from, upper, otherUpper, to, uv);
        } else {
            builder.Quad(from, upper, to, to, uv);
        }
    };
    builder.SetSubmesh(Tiled);
    builder.SetColor(Tiles);
    side(a, left, right, d);
    side(c, right, left, b);
    side(b, left, left, a);
    side(d, right, right, c);
    builder.SetSubmesh(Plain);
    builder.SetColor(Frames * 0.92f);
    builder.Box({min.x, min.y - 0.22f, min.z}, {max.x, min.y - 0.01f, max.z});
}

void Clubhouse::BuildWalls(MeshBuilder& builder) const
{
    float half = Width * 0.5f;
    builder.SetColor(Walls);
    builder.Box({-half, 0.0f, 0.0f}, {half, Storey, Depth});
    builder.SetColor(Walls * 0.78f);
    builder.Box({-half - 0.04f, 0.0f, -0.04f}, {half + 0.04f, 0.35f, Depth + 0.04f});
    constexpr float step = 2.7f;
    for (float out = GableWidth * 0.5f + step * 0.55f; out < half - 1.0f; out += step) {
        for (float side : {-1.0f, 1.0f}) {
            if (Tower <= 0.0f || side * out < half - TowerWidth) {
                BuildWindow(builder, {side * out, 0.1f, 0.0f}, 1.2f, 2.25f, true);
            }
        }
    }
}

void Clubhouse::BuildGable(MeshBuilder& builder) const
{
    constexpr float half = GableWidth * 0.5f;
    float wall = Storey + 0.9f;
    float top = wall + half * 0.62f;
    builder.SetColor(Walls);
    builder.Box({-half, 0.0f, -GableDepth}, {half, wall, 0.5f});
    Vector3 corner{half, wall, -GableDepth};
    builder.Quad({-half, wall, -GableDepth}, {0.0f, top, -GableDepth}, corner, corner);
    // Its roof runs back into the other.
    const float back = Depth * 0.5f;
    constexpr float over = 0.35f;
    builder.SetSubmesh(Tiled);
    builder.SetColor(Tiles);
    for (float side : {-1.0f, 1.0f}) {
        Vector3 low{side * (half + over), wall - over * 0.62f, -GableDepth - over};
        Vector3 high{0.0f, top, -GableDepth - over};
        Vector3 in{0.0f, 0.0f, back + GableDepth + over};
        Rect uv{0.0f, 0.0f, in.z / TileSize, Distance(low, high) / TileSize};
        if (side < 0.0f) {
            builder.Quad(low + in, high + in, high, low, uv);
        } else {
            builder.Quad(low, high, high + in, low + in, uv);
        }
    }
    builder.SetSubmesh(Plain);
    builder.SetColor(Frames);
    for (float side : {-1.0f, 1.0f}) {
        builder.Beam({side * (half + over), wall - over * 0.62f - 0.07f, -GableDepth - over},
                     {0.0f, top - 0.07f, -GableDepth - over}, 0.08f, 0.2f);
    }
    Vector3 clock{0.0f, wall + half * 0.2f, -GableDepth};
    auto out = [](float distance) { return Vector3{0.0f, 0.0f, -distance}; };
    builder.SetColor(Shutters);
    builder.Rod(clock, clock + out(0.02f), 0.56f, 20);
    builder.SetColor(Color::White());
    builder.Rod(clock, clock + out(0.03f), 0.47f, 20);
    builder.SetColor({0.1f, 0.12f, 0.14f});
    builder.Beam(clock + out(0.045f), clock + out(0.045f) + Vector3{0.19f, 0.15f, 0.0f}, 0.02f, 0.06f);
    builder.Beam(clock + out(0.045f), clock + out(0.045f) + Vector3{-0.06f, 0.37f, 0.0f}, 0.02f, 0.045f);
    BuildWindow(builder, {0.0f, 0.05f, -GableDepth}, 1.9f, 2.4f, false);
}

void Clubhouse::BuildTower(MeshBuilder& builder) const
{
    Vector3 min{Width * 0.5f + 0.4f - TowerWidth, 0.0f, -0.6f};
    Vector3 max = min + Vector3{TowerWidth, Tower, TowerWidth};
    builder.SetColor(Walls * 0.97f);
    builder.Box(min, max);
    builder.SetColor(Walls * 0.78f);
    builder.Box(min - Vector3{0.04f, 0.0f, 0.04f}, {max.x + 0.04f, 0.35f, max.z + 0.04f});
    float middle = (min.x + max.x) * 0.5f;
    BuildWindow(builder, {middle, 0.1f, min.z}, 1.2f, 2.25f, true);
    for (float side : {-0.95f, 0.0f, 0.95f}) {
        BuildWindow(builder, {middle + side, Tower - 2.0f, min.z}, 0.62f, 1.35f, false);
    }
    Vector3 eaves{0.45f, 0.0f, 0.45f};
    BuildHip(builder, Vector3{min.x, Tower, min.z} - eaves, max + eaves, Tower + 1.7f);
}

void Clubhouse::BuildFlatRoof(MeshBuilder& builder) const
{
    float half = Width * 0.5f + 0.9f;
    builder.SetColor(Frames);
    builder.Box({-half, Storey, -1.6f}, {half, Storey + 0.35f, Depth + 0.5f});
    builder.SetColor(Tiles);
    builder.Box({-half - 0.02f, Storey + 0.1f, -1.62f}, {half + 0.02f, Storey + 0.22f, -1.5f});
    builder.SetColor(Frames * 0.9f);
    float rail = Storey + 1.35f;
    builder.Beam({-half + 0.2f, rail, -1.4f}, {half - 0.2f, rail, -1.4f}, 0.05f, 0.05f);
    for (float x = -half + 0.2f; x < half; x += 1.45f) {
        builder.Box({x - 0.02f, Storey + 0.35f, -1.42f}, {x + 0.02f, rail, -1.38f});
    }
    // The name stands on this.
    builder.SetColor(Tiles);
    builder.Box({-3.3f, Storey + 0.35f, -1.56f}, {3.3f, Storey + 1.2f, -1.46f});
    // A glass room on the roof.
    builder.SetColor(Walls);
    builder.Box({-half * 0.5f, Storey + 0.35f, 1.2f}, {half * 0.5f, Storey + 3.2f, Depth - 0.5f});
    for (float x = -half * 0.5f + 1.1f; x < half * 0.5f - 0.6f; x += 1.9f) {
        BuildWindow(builder, {x, Storey + 0.5f, 1.2f}, 1.6f, 2.2f, false);
    }
    builder.SetColor(Frames);
    builder.Box({-half * 0.5f - 0.7f, Storey + 3.2f, 0.2f}, {half * 0.5f + 0.7f, Storey + 3.5f, Depth});
}

void Clubhouse::BuildAwning(MeshBuilder& builder, float from, float to) const
{
    constexpr float out = 2.1f;
    const float high = Storey - 0.3f;
    const float low = Storey - 0.95f;
    int stripes = static_cast<int>(std::round((to - from) / 0.55f)) | 1; // the same colour at both ends
    for (int i = 0; i < stripes; ++i) {
        float left = from + (to - from) * static_cast<float>(i) / static_cast<float>(stripes);
        float right = from + (to - from) * static_cast<float>(i + 1) / static_cast<float>(stripes);
        Color color = Awning[static_cast<size_t>(i) % Awning.size()];
        builder.SetColor(color);
        builder.Quad({left, low, -out}, {left, high, 0.0f}, {right, high, 0.0f}, {right, low, -out});
        builder.Quad({left, low - 0.26f, -out}, {left, low, -out}, {right, low, -out}, {right, low - 0.26f, -out});
        builder.SetColor(color * 0.75f);
        builder.Quad({right, low, -out}, {right, high, 0.0f}, {left, high, 0.0f}, {left, low, -out});
    }
    builder.SetColor(Frames);
    for (float post : {from + 0.08f, to - 0.08f}) {
        builder.Rod({post, 0.0f, -out + 0.05f}, {post, low, -out + 0.05f}, 0.04f, 6);
    }
}

void Clubhouse::Build()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    BuildWalls(builder);
    float half = Width * 0.5f;
    if (Roof > 0.0f) {
        BuildHip(builder, {-half - Eaves, Storey, -Eaves}, {half + Eaves, Storey, Depth + Eaves}, Storey + Roof);
        BuildGable(builder);
    } else {
        BuildFlatRoof(builder);
        BuildWindow(builder, {0.0f, 0.05f, 0.0f}, 3.4f, 2.5f, false);
    }
    if (Tower > 0.0f) {
        BuildTower(builder);
    }
    if (Awning.size() > 1) {
        float inner = GableWidth * 0.5f + 0.35f;
        BuildAwning(builder, -half + 0.2f, -inner);
        BuildAwning(builder, inner, half - (Tower > 0.0f ? TowerWidth - 0.2f : 0.2f));
    }
    Show(std::move(mesh), {SceneryMaterials::Plain(), SceneryMaterials::Tiles(), SceneryMaterials::Shining()})
        .SetFixed(true);
}

} // namespace Orvanne::Kestrune
