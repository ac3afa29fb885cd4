#include "engine/graphics/TextRenderer.h"

#include "engine/graphics/DrawList.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

const SceneType<TextRenderer> sceneType;

} // namespace

void TextRenderer::Describe(Fields& fields)
{
    fields("text", &TextRenderer::Text)("font", &TextRenderer::FontName)("size", &TextRenderer::Size)(
        "color", &TextRenderer::Color)("maxWidth", &TextRenderer::MaxWidth);
}

void TextRenderer::Created()
{
    SetMaterial(std::make_shared<Material>("sign", Material::Blend::Transparent));
    Materials()[0]->SetTwoSided(true);
    SetCastsShadows(false);
    Apply();
}

void TextRenderer::Apply()
{
    auto font = Font::Load(FontName);
    Font::Line line = font->Shape(Text);
    float size = MaxWidth > 0.0f && line.width * Size > MaxWidth ? MaxWidth / line.width : Size;
    Vector2 start{-line.width * size * 0.5f, (font->Descent() - font->Ascent()) * size * 0.5f};
    _mesh.vertices.clear();
    _mesh.uv.clear();
    _mesh.submeshes.assign(1, {});
    for (const Font::Glyph& glyph : line.glyphs) {
        Font::Image image = glyph.font->GlyphImage(glyph.index);
        if (!image.atlas) {
            continue;
        }
        Overrides().SetTexture("_MainTex", image.atlas);
        Vector2 corner = start + (glyph.position + Vector2{image.place.x, image.place.y}) * size;
        auto first = static_cast<uint32_t>(_mesh.vertices.size());
        for (Vector2 side : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
            _mesh.vertices.push_back(
                {corner.x + side.x * image.place.width * size, corner.y + side.y * image.place.height * size, 0});
            _mesh.uv.push_back({image.uv.x + side.x * image.uv.width, image.uv.y + side.y * image.uv.height});
        }
        _mesh.AddTriangle(first, first + 1, first + 2);
        _mesh.AddTriangle(first, first + 2, first + 3);
    }
    _mesh.Apply();
}

Bounds TextRenderer::WorldBounds() const
{
    return Transform().LocalToWorld().TransformBounds(_mesh.Bounds());
}

void TextRenderer::Draw(DrawList& list, const Camera&)
{
    Overrides().SetColor("_Color", Color);
    list.Add(_mesh, Materials(), Transform().LocalToWorld(), &Overrides(), false);
}

} // namespace Orvanne
