#include "game/scene/stadium/TreePicture.h"

#include "engine/math/Random.h"
#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

namespace {

/// A ball of leaves; all lengths in heights of the tree.
struct Crown
{
    Vector3 center;
    Vector3 radii;
};

std::vector<Crown> Crowns(TreeKind kind, UniformRandom& random)
{
    std::vector<Crown> crowns;
    switch (kind) {
    case TreeKind::Broad:
        crowns.push_back({{0.0f, 0.60f, 0.0f}, {0.30f, 0.32f, 0.30f}});
        for (int i = 0; i < 9; ++i) {
            float angle = random.Range(0.0f, 2.0f * Pi);
            float out = random.Range(0.12f, 0.27f);
            float size = random.Range(0.11f, 0.18f);
            crowns.push_back({{std::cos(angle) * out, random.Range(0.42f, 0.82f), std::sin(angle) * out},
                              {size, size * 0.85f, size}});
        }
        break;
    case TreeKind::Cypress:
        for (int i = 0; i < 9; ++i) {
            float height = 0.12f + 0.095f * static_cast<float>(i);
            float size = 0.105f * std::sin(Pi * (0.25f + 0.72f * height)) + 0.01f;
            crowns.push_back({{random.Range(-0.012f, 0.012f), height, 0.0f}, {size, 0.11f, size}});
        }
        break;
    case TreeKind::Pine:
        for (int i = 0; i < 7; ++i) {
            float angle = random.Range(0.0f, 2.0f * Pi);
            float out = i == 0 ? 0.0f : random.Range(0.10f, 0.24f);
            crowns.push_back(
                {{std::cos(angle) * out, random.Range(0.72f, 0.88f), std::sin(angle) * out}, {0.17f, 0.085f, 0.17f}});
        }
        break;
    case TreeKind::Palm:
        // Balls in a row for each frond: up and over.
        for (int i = 0; i < 11; ++i) {
            float angle = 2.0f * Pi * static_cast<float>(i) / 11.0f + random.Range(-0.12f, 0.12f);
            float rise = random.Range(0.08f, 0.20f);
            for (float way = 0.08f; way <= 1.0f; way += 0.06f) {
                float out = 0.34f * std::sin(way * 1.5f);
                float size = 0.021f * std::sin(Pi * (0.25f + 0.7f * way)) + 0.003f;
                crowns.push_back({{std::cos(angle) * out, 0.80f + rise * std::sin(way * 2.2f) - 0.13f * way * way * way,
                                   std::sin(angle) * out},
                                  {size, size * 0.7f, size}});
            }
        }
        break;
    }
    return crowns;
}

Color Leaf(TreeKind kind)
{
    switch (kind) {
    case TreeKind::Cypress:
        return {0.20f, 0.33f, 0.20f};
    case TreeKind::Pine:
        return {0.26f, 0.40f, 0.22f};
    case TreeKind::Palm:
        return {0.33f, 0.47f, 0.24f};
    default:
        return {0.34f, 0.48f, 0.20f};
    }
}

} // namespace

void PaintTree(Picture& picture, Rect area, TreeKind kind, int seed)
{
    UniformRandom random(seed);
    // Metres don't matter here: the tree is as high as the area, its trunk in the middle.
    auto paint = [&](Vector2 at, float radius, Color color) {
        float x = area.Center().x + at.x * area.height;
        float y = area.y + at.y * area.height;
        float size = std::max(radius * area.height, 0.8f);
        for (int py = static_cast<int>(y - size); py <= static_cast<int>(y + size); ++py) {
            for (int px = static_cast<int>(x - size); px <= static_cast<int>(x + size); ++px) {
                Vector2 center{static_cast<float>(px) + 0.5f, static_cast<float>(py) + 0.5f};
                if ((center - Vector2{x, y}).SquaredLength() <= size * size && area.Contains(center)) {
                    picture.SetPixel(px, py, color);
                }
            }
        }
    };
    float trunk = kind == TreeKind::Cypress ? 0.15f : kind == TreeKind::Palm ? 0.85f : 0.75f;
    for (float height = 0.0f; height < trunk; height += 0.004f) {
        float width = (kind == TreeKind::Pine ? 0.016f : 0.024f) * (1.0f - 0.5f * height);
        paint({-width * 0.4f, height}, width, {0.38f, 0.28f, 0.20f});
        paint({width * 0.5f, height}, width * 0.7f, {0.22f, 0.16f, 0.12f});
    }

    const Vector3 sun = Vector3{-0.55f, 0.70f, -0.45f}.Normalized();
    std::vector<Crown> crowns = Crowns(kind, random);
    Color leaf = Leaf(kind);
    // Leaves hide the sky: behind them it is dark, and none of them floats beside its crown.
    for (const Crown& crown : crowns) {
        for (int i = 0; i < 40; ++i) {
            float angle = 2.4f * static_cast<float>(i);
            float out = 0.55f * std::sqrt(static_cast<float>(i) / 40.0f);
            paint({crown.center.x + std::cos(angle) * out * crown.radii.x,
                   crown.center.y + std::sin(angle) * out * crown.radii.y},
                  std::min(crown.radii.x, crown.radii.y) * 0.3f, {leaf.r * 0.4f, leaf.g * 0.48f, leaf.b * 0.42f});
        }
    }
    struct Clump
    {
        Vector3 position;
        float light;
    };
    std::vector<Clump> clumps;
    auto sizeOf = [](const Crown& crown) { return crown.radii.x * crown.radii.y; };
    float largest = 0.0f;
    for (const Crown& crown : crowns) {
        largest = std::max(largest, sizeOf(crown));
    }
    for (int i = 0; i < 16000; ++i) {
        const Crown& crown = crowns[static_cast<size_t>(random.Range(0, static_cast<int>(crowns.size())))];
        if (random.Value() > std::max(sizeOf(crown) / largest, 0.25f)) {
            continue; // small crowns take fewer leaves
        }
        Vector3 out{random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)};
        if (out.SquaredLength() > 0.76f || out.SquaredLength() < 0.25f) {
            continue;
        }
        Vector3 position = crown.center + Scale(out, crown.radii);
        // Leaves deep among the others are dark, those towards the sun bright.
        float light =
            0.5f + 0.42f * Dot(out.Normalized(), sun) + 0.35f * (position.y - 0.6f) + random.Range(-0.13f, 0.13f);
        clumps.push_back({position, light});
    }
    std::sort(clumps.begin(), clumps.end(), [](const Clump& a, const Clump& b) { return a.position.z > b.position.z; });
    for (const Clump& clump : clumps) {
        float light = Clamp(clump.light, 0.24f, 1.1f) * 1.25f;
        float warm = 0.75f + 0.35f * light;
        paint({clump.position.x, clump.position.y}, random.Range(0.006f, 0.012f),
              {leaf.r * light * warm, leaf.g * light, leaf.b * light * 0.9f});
    }
}

} // namespace Orvanne::Kestrune
