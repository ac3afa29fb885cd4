#include "engine/graphics/TextRenderer.h"

#include "engine/graphics/Atlas.h"
#include "engine/graphics/DrawList.h"
#include "engine/runtime/SceneType.h"

#include <algorithm>

namespace Orvanne {

namespace {

const SceneType<TextRenderer> textRendererType;

} // namespace

void TextRenderer::Describe(Fields& fields)
{
    fields("text", &TextRenderer::Text)("font", &TextRenderer::FontName)("size", &TextRenderer::Size)(
        "color", &TextRenderer::Color)("maxWidth", &TextRenderer::MaxWidth)("underlined", &TextRenderer::IsUnderlined);
}

void TextRenderer::Created()
{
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
    // Its letters may lie on several pages of the atlas: a part of the mesh for each.
    std::vector<std::shared_ptr<const Texture>> pages;
    auto add = [this, &pages](const Rect& place, const std::shared_ptr<const Texture>& atlas, const Rect& uv) {
        auto page = std::find(pages.begin(), pages.end(), atlas);
        auto number = static_cast<size_t>(page - pages.begin());
        if (page == pages.end()) {
            pages.push_back(atlas);
        }
        auto first = static_cast<uint32_t>(_mesh.vertices.size());
        for (Vector2 side : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
            _mesh.vertices.push_back({place.x + side.x * place.width, place.y + side.y * place.height, 0});
            _mesh.uv.push_back({uv.x + side.x * uv.width, uv.y + side.y * uv.height});
        }
        _mesh.AddTriangle(first, first + 1, first + 2, number);
        _mesh.AddTriangle(first, first + 2, first + 3, number);
    };
    for (const Font::Glyph& glyph : line.glyphs) {
        Font::Image image = glyph.font->GlyphImage(glyph.index);
        if (!image.atlas) {
            continue;
        }
        Vector2 corner = start + (glyph.position + Vector2{image.place.x, image.place.y}) * size;
        add({corner.x, corner.y, image.place.width * size, image.place.height * size}, image.atlas, image.uv);
    }
    if (IsUnderlined && !pages.empty()) {
        Atlas::Place white = Atlas::White(pages.back());
        add({start.x, start.y - 0.24f * size, line.width * size, 0.09f * size}, white.texture, white.uv);
    }
    for (size_t i = 0; i < std::max<size_t>(pages.size(), 1); ++i) {
        auto material = std::make_shared<Material>("sign", Material::Blend::Transparent);
        material->SetTwoSided(true);
        material->SetTexture("_MainTex", i < pages.size() ? pages[i] : nullptr);
        SetMaterial(std::move(material), i);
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
