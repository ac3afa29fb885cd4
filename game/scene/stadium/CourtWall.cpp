#include "game/scene/stadium/CourtWall.h"

#include "engine/graphics/Font.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtWall> sceneType;

/// Of the wall, painted on one texture again and again.
constexpr float PaintedLength = 24.0f;

} // namespace

void CourtWall::Describe(Fields& fields)
{
    RingScenery::Describe(fields);
    fields("height", &CourtWall::Height)("paint", &CourtWall::Paint)("letters", &CourtWall::Letters)("names",
                                                                                                     &CourtWall::Names);
}

Picture CourtWall::PaintNames(float length) const
{
    constexpr int width = 2048;
    float metre = width / length;
    Picture picture(width, static_cast<int>(Height * metre), Paint);
    auto font = Font::Load("Lato-Black");
    for (size_t i = 0; i < Names.size(); ++i) {
        Font::Line line = font->Shape(Names[i]);
        float place = width / static_cast<float>(Names.size());
        float size = std::min(0.62f * Height * metre, 0.85f * place / line.width);
        Font::Write(
            picture, line,
            {(static_cast<float>(i) + 0.5f) * place - line.width * size * 0.5f, (Height * metre - 0.7f * size) * 0.5f},
            size, Letters);
    }
    return picture;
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
    auto painted = std::make_shared<Material>();
    painted->SetTexture("_MainTex", std::make_shared<Texture>(PaintNames(path.Length() / paintings),
                                                              Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
    Show(std::move(mesh), {painted, SceneryMaterials::Plain()}).SetFixed(true);
}

} // namespace Orvanne::Kestrune
