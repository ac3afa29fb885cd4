#include "game/scene/stadium/CourtGround.h"

#include "engine/data/ContentFile.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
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
    material->SetTexture(
        "_Noise", std::make_shared<Texture>(NoisePicture(512), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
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
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder(*mesh).Quad({-HalfWidth, 0, -HalfLength}, {-HalfWidth, 0, HalfLength}, {HalfWidth, 0, HalfLength},
                            {HalfWidth, 0, -HalfLength});
    auto look = ContentFile("surfaces/" + EnumName(Surface) + ".json").Read<SurfaceLook>();
    look.inner = Inner.value_or(look.inner);
    look.outer = Outer.value_or(look.outer);
    MeshRenderer& renderer = Show(std::move(mesh), {MakeMaterial(look)});
    renderer.Overrides().SetVector("_Wall", {HalfWidth, HalfLength, 0.0f, 0.0f});
    renderer.SetCastsShadows(false);
    renderer.SetFixed(true);
}

} // namespace Orvanne::Kestrune
