#include "game/scene/stadium/CourtGround.h"

#include "engine/data/ContentFile.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/graphics/MaterialLOD.h"
#include "game/scene/stadium/NoisePicture.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtGround> sceneType;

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
            "strokes", &SurfaceLook::strokes)("stripes", &SurfaceLook::stripes)(
            "sheen", &SurfaceLook::sheen);
    }
};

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

void CourtGround::Build()
{
    auto look = ContentFile("surfaces/" + EnumName(Surface) + ".json").Read<SurfaceLook>();
    look.inner = Inner.value_or(look.inner);
    look.outer = Outer.value_or(look.outer);
    std::shared_ptr<Material> material = MakeMaterial(look);
    material->SetVector("_Wall", {HalfWidth, HalfLength, 0.0f, 0.0f});
    auto plain = std::make_shared<Material>(*material);
    plain->SetShader("plaincourt");
    auto kept = std::make_shared<RenderTexture>(768, 1536, RenderTexture::Content::Color);
    // In pieces: only where players are near, the shader has to look for their shadows.
    constexpr int columns = 3;
    constexpr int rows = 6;
    auto corner = [&](int column, int row) {
        return Vector3{(2.0f * static_cast<float>(column) / columns - 1.0f) * HalfWidth, 0.0f,
                       (2.0f * static_cast<float>(row) / rows - 1.0f) * HalfLength};
    };
    for (int i = 0; i < columns * rows; ++i) {
        int column = i % columns;
        int row = i / columns;
        auto mesh = std::make_shared<Mesh>();
        MeshBuilder(*mesh).Quad(
            corner(column, row), corner(column, row + 1), corner(column + 1, row + 1), corner(column + 1, row),
            {static_cast<float>(column) / columns, static_cast<float>(row) / rows, 1.0f / columns, 1.0f / rows});
        MeshRenderer& renderer = Show(std::move(mesh), {material});
        renderer.SetKept(kept);
        renderer.SetCastsShadows(false);
        renderer.SetFixed(true);
        renderer.Object().Add<MaterialLOD>().SetLowMaterials({plain});
    }
}

} // namespace Orvanne::Kestrune
