#include "game/scene/stadium/CourtGround.h"

#include "engine/data/ContentFile.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/NoisePicture.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtGround> courtGroundType;

struct SurfaceLook
{
    Color inner;
    Color outer;
    Color worn;
    Color line;
    float grain = 0.0f;
    float spots = 0.0f;
    float strokes = 0.0f;
    float stripes = 0.0f;
    float sheen = 0.0f;

    static void Describe(Fields& fields)
    {
        fields("inner", &SurfaceLook::inner)("outer", &SurfaceLook::outer)("worn", &SurfaceLook::worn)(
            "line", &SurfaceLook::line)("grain", &SurfaceLook::grain)("spots", &SurfaceLook::spots)(
            "strokes", &SurfaceLook::strokes)("stripes", &SurfaceLook::stripes)("sheen", &SurfaceLook::sheen);
    }
};

/// Lines on both sides of the middle, that far from it, and the ground beside them that is drawn with them.
struct Lines
{
    std::initializer_list<float> places;
    float beside;
    /// How far they reach from the middle of the court.
    float end;

    /// Where a piece of ground is cut, so that only what is near the lines is drawn with them.
    std::vector<float> Cuts(float from, float to) const
    {
        std::vector<float> cuts{from, to};
        for (float place : places) {
            for (float cut : {-place - beside, -place + beside, place - beside, place + beside}) {
                if (cut > from && cut < to) {
                    cuts.push_back(cut);
                }
            }
        }
        std::sort(cuts.begin(), cuts.end());
        return cuts;
    }

    /// `along`: where on the line.
    bool AreNear(float across, float along) const
    {
        return std::fabs(along) < end && std::any_of(places.begin(), places.end(), [=, this](float place) {
                   return std::fabs(std::fabs(across) - place) < beside;
               });
    }
};

constexpr Lines SideLines{{0.0f, 4.09f, 5.46f}, 0.2f, 12.0f};
constexpr Lines CrossLines{{6.375f, 11.835f}, 0.3f, 5.6f}; // far away a pixel is long

std::shared_ptr<Material> MakeMaterial(const SurfaceLook& look)
{
    auto material = std::make_shared<Material>("court");
    material->SetQueue(1); // everything stands on it: drawn last, little of it is left to paint
    material->SetColor("_Inner", look.inner);
    material->SetColor("_Outer", look.outer);
    material->SetColor("_Worn", look.worn);
    material->SetColor("_Line", look.line);
    material->SetFloat("_Grain", look.grain);
    material->SetFloat("_Spots", look.spots);
    material->SetFloat("_Strokes", look.strokes);
    material->SetFloat("_Stripes", look.stripes);
    material->SetFloat("_Sheen", look.sheen);
    material->SetTexture("_Noise",
                         std::make_shared<Texture>(NoisePicture(512), Texture::Filter::Stepped, Texture::Wrap::Repeat));
    return material;
}

} // namespace

void CourtGround::Describe(Fields& fields)
{
    fields("inner", &CourtGround::Inner)("outer", &CourtGround::Outer);
    fields("surface", &CourtGround::Surface)("halfWidth", &CourtGround::HalfWidth)("halfLength",
                                                                                   &CourtGround::HalfLength);
}

void CourtGround::Repaint(SurfaceType surface)
{
    Surface = surface;
    Inner.reset();
    Outer.reset();
    while (SceneObject* part = Object().Child("Part")) {
        part->Destroy();
    }
    Build();
}

void CourtGround::Build()
{
    auto look = ContentFile("surfaces/" + EnumName(Surface) + ".json").Read<SurfaceLook>();
    look.inner = Inner.value_or(look.inner);
    look.outer = Outer.value_or(look.outer);
    std::shared_ptr<Material> material = MakeMaterial(look);
    material->SetVector("_Wall", {HalfWidth, HalfLength, 0.0f, 0.0f});
    auto lined = std::make_shared<Material>(*material);
    lined->SetShader("linedcourt");
    // Mostly seen along the court: there fewer pixels to a metre do.
    auto kept = std::make_shared<RenderTexture>(1536, 2560, RenderTexture::Content::Color, Texture::Filter::Stepped);

    // In pieces: only where players are near, the shader has to look for their shadows.
    constexpr int columns = 3;
    constexpr int rows = 6;
    auto border = [](int i, int count, float half) {
        return (2.0f * static_cast<float>(i) / static_cast<float>(count) - 1.0f) * half;
    };
    for (int i = 0; i < columns * rows; ++i) {
        std::vector<float> across =
            SideLines.Cuts(border(i % columns, columns, HalfWidth), border(i % columns + 1, columns, HalfWidth));
        std::vector<float> along =
            CrossLines.Cuts(border(i / columns, rows, HalfLength), border(i / columns + 1, rows, HalfLength));
        auto mesh = std::make_shared<Mesh>();
        MeshBuilder builder(*mesh);
        for (size_t row = 0; row + 1 < along.size(); ++row) {
            for (size_t column = 0; column + 1 < across.size(); ++column) {
                float left = across[column];
                float right = across[column + 1];
                float near = along[row];
                float far = along[row + 1];
                Vector2 middle{(left + right) * 0.5f, (near + far) * 0.5f};
                builder.SetSubmesh(SideLines.AreNear(middle.x, middle.y) || CrossLines.AreNear(middle.y, middle.x));
                builder.Quad({left, 0.0f, near}, {left, 0.0f, far}, {right, 0.0f, far}, {right, 0.0f, near},
                             {left / HalfWidth * 0.5f + 0.5f, near / HalfLength * 0.5f + 0.5f,
                              (right - left) / HalfWidth * 0.5f, (far - near) / HalfLength * 0.5f});
            }
        }
        MeshRenderer& renderer = Show(std::move(mesh), {material, lined});
        renderer.SetKept(kept);
        renderer.SetCastsShadows(false);
        renderer.SetFixed(true);
    }
}

} // namespace Orvanne::Kestrune
