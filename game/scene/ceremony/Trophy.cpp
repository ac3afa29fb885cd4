/*
 * Builds trophies from code: a cup on a wooden base for first place, a plate for second. Create
 * chooses between them; each builder shapes the metal, then lays an emblem and a label over it as
 * separate pieces. The metal, the emblem and the label all depend on the tournament, while the
 * inscription only goes into the label, which is drawn pixel by pixel into a picture. All heights
 * are measured from the hands, at 0.
 */
#include "game/scene/ceremony/Trophy.h"

#include "engine/graphics/Font.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/ConvertUtility.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/scene/dressing/TournamentEmblem.h"

#include <numeric>

namespace Orvanne::Kestrune {

namespace {

using Outline = std::vector<Vector2>;

/// Radius and height, with the hands at height 0.
const Outline Cups[] = {
    // A wide bowl.
    {{0.058f, -0.150f},
     {0.052f, -0.138f},
     {0.026f, -0.122f},
     {0.013f, -0.100f},
     {0.013f, -0.092f},
     {0.021f, -0.084f},
     {0.013f, -0.076f},
     {0.018f, -0.062f},
     {0.056f, -0.040f},
     {0.090f, 0.000f},
     {0.106f, 0.050f},
     {0.112f, 0.105f},
     {0.114f, 0.140f},
     {0.122f, 0.152f},
     {0.122f, 0.152f},
     {0.112f, 0.150f},
     {0.102f, 0.100f},
     {0.070f, 0.020f},
     {0.000f, -0.010f}},
    // A tall vase.
    {{0.058f, -0.150f},
     {0.050f, -0.140f},
     {0.024f, -0.128f},
     {0.015f, -0.112f},
     {0.022f, -0.100f},
     {0.050f, -0.078f},
     {0.074f, -0.040f},
     {0.084f, 0.010f},
     {0.080f, 0.060f},
     {0.068f, 0.105f},
     {0.066f, 0.140f},
     {0.080f, 0.172f},
     {0.094f, 0.182f},
     {0.094f, 0.182f},
     {0.076f, 0.176f},
     {0.058f, 0.130f},
     {0.000f, 0.100f}},
    // A goblet.
    {{0.058f, -0.150f},
     {0.046f, -0.142f},
     {0.018f, -0.130f},
     {0.011f, -0.090f},
     {0.011f, -0.060f},
     {0.022f, -0.050f},
     {0.022f, -0.044f},
     {0.014f, -0.034f},
     {0.040f, -0.018f},
     {0.072f, 0.010f},
     {0.092f, 0.055f},
     {0.100f, 0.110f},
     {0.100f, 0.160f},
     {0.107f, 0.172f},
     {0.107f, 0.172f},
     {0.096f, 0.168f},
     {0.090f, 0.110f},
     {0.050f, 0.030f},
     {0.000f, 0.012f}},
};

// Equal to the lowest height in each outline of Cups, so that a cup stands on its base without a
// gap. The base also covers the cup's open foot.
constexpr float BaseTop = -0.150f;
constexpr float BaseBottom = -0.222f;
constexpr float BaseRadius = 0.066f;

constexpr Color Gold{0.98f, 0.80f, 0.42f};
constexpr Color Silver{0.93f, 0.94f, 0.96f};

// Takes the first stretch that reaches the height. As the outlines climb the outer wall before
// they turn inside, this gives the outer radius: for the bowl at 0.09, between 0.106 and 0.112, it
// is about 0.110. The height has to lie below the rim.
float RadiusAt(const Outline& outline, float height)
{
    for (size_t i = 1; i < outline.size(); ++i) {
        if (outline[i].y >= height) {
            return Lerp(outline[i - 1].x, outline[i].x, InverseLerp(outline[i - 1].y, outline[i].y, height));
        }
    }
    return outline.back().x;
}

/// A piece of a round wall that faces z, for a picture on it.
template <class Radius>
std::shared_ptr<Mesh> Patch(Radius radius, float bottom, float top, float halfAngle)
{
    constexpr int columns = 16;
    constexpr int rows = 6;
    auto mesh = std::make_shared<Mesh>();
    for (int row = 0; row <= rows; ++row) {
        float up = static_cast<float>(row) / rows;
        float height = Lerp(bottom, top, up);
        for (int column = 0; column <= columns; ++column) {
            float across = static_cast<float>(column) / columns;
            // The angle runs from plus to minus halfAngle, so the left edge of the picture lies at
            // positive x, as on the plate. The other way round the writing would be mirrored.
            float angle = (1.0f - 2.0f * across) * halfAngle * DegreesToRadians;
            Vector3 out{std::sin(angle), 0.0f, std::cos(angle)};
            // Lifted a little off the wall, or the two surfaces would flicker through each other.
            // The radius is asked for at each height, so the patch follows a curved wall.
            mesh->vertices.push_back(out * (radius(height) + 0.0008f) + Vector3::Up() * height);
            mesh->normals.push_back(out);
            mesh->uv.push_back({across, up});
        }
    }
    for (uint32_t row = 0; row < rows; ++row) {
        for (uint32_t column = 0; column < columns; ++column) {
            // Each row has one vertex more than it has columns, 17 in all: row 2, column 3 is
            // vertex 37, and the one above it is 54.
            uint32_t corner = row * (columns + 1) + column;
            uint32_t above = corner + columns + 1;
            mesh->AddTriangle(corner, above, above + 1);
            mesh->AddTriangle(corner, above + 1, corner + 1);
        }
    }
    return mesh;
}

void Show(SceneObject& trophy, const char* name, std::shared_ptr<Mesh> mesh, std::shared_ptr<Material> material)
{
    mesh->Apply();
    auto& renderer = SceneObject::Create(name, &trophy).Add<MeshRenderer>();
    renderer.SetMesh(std::move(mesh));
    renderer.SetMaterial(std::move(material));
    renderer.SetReceivesShadows(false);
}

std::shared_ptr<Material> Metal(Color color)
{
    auto metal = std::make_shared<Material>("metal");
    metal->SetColor("_Color", color);
    metal->SetTwoSided(true);
    return metal;
}

std::shared_ptr<Material> Wood()
{
    auto wood = std::make_shared<Material>("lit");
    wood->SetColor("_Color", {0.17f, 0.10f, 0.07f});
    return wood;
}

constexpr Color Ink{0.16f, 0.11f, 0.06f};

/// With five points, one of them up.
void EngraveStar(Picture& picture, Vector2 centre, float radius)
{
    constexpr float point = 2.0f * Pi / 5.0f;
    constexpr float dent = 0.42f; // of the radius
    // Only the square around the star is visited, not the whole picture.
    for (int y = static_cast<int>(centre.y - radius); y <= static_cast<int>(centre.y + radius); ++y) {
        for (int x = static_cast<int>(centre.x - radius); x <= static_cast<int>(centre.x + radius); ++x) {
            Vector2 way = Vector2{static_cast<float>(x), static_cast<float>(y)} - centre;
            // From the middle of a point to the dent beside it the edge is straight.
            float angle = std::fabs(std::remainder(std::atan2(way.x, way.y), point));
            // Distance from the centre to the straight edge in this direction, with the angle
            // counted from the nearest point. At 0 degrees it gives the full radius, at 36 degrees
            // the dent, 0.42 of it, and at 18 degrees about 0.56.
            float edge =
                radius * dent * std::sin(point * 0.5f) / (dent * std::sin(point * 0.5f - angle) + std::sin(angle));
            if (way.Length() < edge) {
                picture.SetPixel(x, y, Ink);
            }
        }
    }
}

/// The tournament's name over the winner's, and how hard it was to win: a star for each step, and what only
/// professionals play.
std::shared_ptr<Material> Label(const TournamentInfo& tournament, const Trophy::Inscription& inscription, Color metal)
{
    constexpr int width = 768;
    constexpr int height = 224;
    Picture picture(width, height, metal * 0.92f);
    auto font = Font::Load("Lato-Black");
    // Writes one line, centred together with the free room to its right, and returns where the
    // text ends, so that something can follow it.
    auto write = [&](const std::string& text, float size, float base, float room) {
        Font::Line line = font->Shape(text);
        size = std::min(size, (0.92f * width - room) / std::max(line.width, 0.01f));
        float left = (width - room - line.width * size) * 0.5f;
        Font::Write(picture, line, {left, base}, size, Ink);
        return left + line.width * size;
    };
    // The bases count from the lower edge of the picture: 144, 76 and 20 put the three lines below
    // each other.
    write(LocalizationManager::Text(tournament.NameKey()), 74.0f, 144.0f, 0.0f);
    write(inscription.player, 66.0f, 76.0f, 0.0f);
    constexpr float star = 46.0f;
    auto stars = static_cast<int>(tournament.Difficulty);
    // Room for the stars is kept free here. With three stars it is 138 pixels; text 230 wide then
    // starts at (768 - 138 - 230) / 2 = 200 and ends at 430.
    float end = write(ConvertUtility::ToRomanNumber(inscription.level) + "  " + std::to_string(inscription.year) +
                          (tournament.IsPro ? " PRO" : ""),
                      46.0f, 20.0f, star * static_cast<float>(stars));
    for (int i = 0; i < stars; ++i) {
        // The first centre lies 0.7 of a star's step past the text, 32.2 pixels, which leaves
        // about 12 between the text and the star's circle of radius 20.24.
        EngraveStar(picture, {end + star * (static_cast<float>(i) + 0.7f), 37.0f}, 0.44f * star);
    }
    auto label = std::make_shared<Material>("lit");
    label->SetTexture("_MainTex", std::make_shared<Texture>(std::move(picture)));
    return label;
}

std::shared_ptr<Material> Engraving(const TournamentInfo& tournament)
{
    auto engraving = std::make_shared<Material>("lit", Material::Blend::Transparent);
    engraving->SetTexture("_MainTex", TournamentEmblem::Stamp(tournament));
    // With an alpha of 0.8 some of the metal shows through, as the material blends.
    engraving->SetColor("_Color", {0.30f, 0.22f, 0.12f, 0.8f});
    return engraving;
}

void BuildCup(SceneObject& trophy, const TournamentInfo& tournament, const Trophy::Inscription& inscription)
{
    Color color = tournament.IsPro ? Gold : Silver;
    // The sum of the id's characters picks the shape, so a tournament has the same cup each time:
    // "paris" adds up to 543, which divides by three and gives the bowl.
    const Outline& outline =
        Cups[std::accumulate(tournament.Id.begin(), tournament.Id.end(), size_t{0}) % std::size(Cups)];
    auto cup = std::make_shared<Mesh>();
    MeshBuilder builder(*cup);
    builder.Lathe(outline, 40);
    for (float side : {-1.0f, 1.0f}) {
        // Both ends of a handle sit on the wall, at the heights 0.09 and -0.01 that the curve
        // below runs between.
        float top = RadiusAt(outline, 0.09f);
        float bottom = RadiusAt(outline, -0.01f);
        std::vector<Vector3> handle;
        constexpr int steps = 14;
        for (int i = 0; i <= steps; ++i) {
            float way = static_cast<float>(i) / steps;
            float out = std::sin(way * Pi);
            float start = Lerp(top, bottom, way);
            // The sine is 0 at both ends, where the handle touches the wall, and 1 halfway, where
            // it reaches 0.012 beyond half the grip. The root makes it leave the wall steeply, for
            // a rounder bow. The sine can come out just below zero at the last step, and its root
            // would then not be a number.
            handle.push_back({side * (start + (Trophy::Grip * 0.5f + 0.012f - start) * std::sqrt(std::max(out, 0.0f))),
                              Lerp(0.09f, -0.01f, way) + out * 0.012f, 0.0f});
        }
        builder.Tube(handle, 0.0065f, 10);
    }
    Show(trophy, "Cup", cup, Metal(color));

    auto base = std::make_shared<Mesh>();
    // Begins and ends on the axis, so the base is closed at the bottom and at the top.
    const Vector2 foot[] = {{0.0f, BaseBottom},
                            {BaseRadius + 0.006f, BaseBottom},
                            {BaseRadius + 0.006f, BaseBottom},
                            {BaseRadius + 0.006f, BaseBottom + 0.008f},
                            {BaseRadius, BaseBottom + 0.012f},
                            {BaseRadius, BaseTop},
                            {BaseRadius, BaseTop},
                            {0.0f, BaseTop}};
    MeshBuilder(*base).Lathe(foot, 32);
    Show(trophy, "Base", base, Wood());
    // The patch is about 0.17 along the curve and 0.051 high, close to the 768 to 224 of the
    // label's picture, so the letters are hardly stretched. Changing one of these sizes means
    // changing the others.
    Show(trophy, "Label", Patch([](float) { return BaseRadius; }, BaseBottom + 0.016f, BaseTop - 0.005f, 74.0f),
         Label(tournament, inscription, color));
    // Both heights lie below the rim of all three cups, where RadiusAt still gives the outer wall.
    Show(trophy, "Emblem", Patch([&](float height) { return RadiusAt(outline, height); }, 0.028f, 0.128f, 32.0f),
         Engraving(tournament));
}

void BuildPlate(SceneObject& trophy, const TournamentInfo& tournament, const Trophy::Inscription& inscription)
{
    Color color = tournament.IsPro ? Gold : Silver;
    // It lies on the lathe, and is stood up.
    constexpr float radius = Trophy::Grip * 0.5f + 0.006f;
    // Runs from the middle of the back over the rim to the middle of the front. The rim lies 0.006
    // beyond half the grip, so the hands close over it.
    const Vector2 outline[] = {{0.0f, -0.010f},   {0.100f, -0.010f}, {radius, 0.006f},          {radius, 0.006f},
                               {radius, 0.010f},  {radius, 0.010f},  {radius - 0.006f, 0.010f}, {0.112f, 0.002f},
                               {0.104f, -0.004f}, {0.0f, -0.004f}};
    auto plate = std::make_shared<Mesh>();
    MeshBuilder builder(*plate);
    // A quarter turn about x brings the lathe's axis from y to z, so the plate's front faces z
    // like the cup's label.
    builder.SetPlace(Matrix4::Place({}, Quaternion::Euler(90.0f, 0.0f, 0.0f)));
    builder.Lathe(outline, 48);
    Show(trophy, "Plate", plate, Metal(color));

    auto engrave = [&](const char* name, float height, Vector2 half, std::shared_ptr<Material> what) {
        auto mesh = std::make_shared<Mesh>();
        // The front of the plate lies at -0.004, so the pictures float 0.001 before it and are not
        // hidden by the metal.
        constexpr float above = -0.003f;
        MeshBuilder(*mesh).Quad({half.x, height - half.y, above}, {half.x, height + half.y, above},
                                {-half.x, height + half.y, above}, {-half.x, height - half.y, above});
        Show(trophy, name, std::move(mesh), std::move(what));
    };
    engrave("Emblem", 0.030f, {0.066f, 0.066f}, Engraving(tournament));
    // The label measures 0.136 by 0.040, a ratio of 3.4, which again fits its picture.
    engrave("Label", -0.056f, {0.068f, 0.020f}, Label(tournament, inscription, color));
}

} // namespace

SceneObject& Trophy::Create(const TournamentInfo& tournament, int place, const Inscription& inscription,
                            SceneObject* parent)
{
    SceneObject& trophy = SceneObject::Create("Trophy", parent);
    // Without a graphics device, or for another place, the object is still made but stays empty,
    // so callers get something to move and destroy in either case.
    if (Graphics::IsOpen() && place == 1) {
        BuildCup(trophy, tournament, inscription);
    } else if (Graphics::IsOpen() && place == 2) {
        BuildPlate(trophy, tournament, inscription);
    }
    return trophy;
}

} // namespace Orvanne::Kestrune
