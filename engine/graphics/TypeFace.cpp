#include "engine/graphics/TypeFace.h"

#include "engine/graphics/GlyphAtlas.h"
#include "engine/runtime/ProcessState.h"
#include "engine/storage/Folders.h"

#include <fribidi.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MODULE_H
#include <hb-ft.h>
#include <hb.h>

#include <stdexcept>

namespace Orvanne {

namespace {

/// Pixels from top to bottom of a glyph's picture; text up to twice that size stays sharp.
constexpr int ImageSize = 48;
/// How far a picture tells the distance to the edge, in its pixels.
constexpr int Spread = 6;

struct Fonts
{
    std::map<std::string, std::shared_ptr<const Font>, std::less<>> loaded;
    std::vector<std::shared_ptr<const Font>> fallbacks;
};

Fonts& AllFonts()
{
    static ProcessState<Fonts> fonts;
    return *fonts;
}

FT_Library Library()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0) {
            throw std::runtime_error("FreeType doesn't start");
        }
        FT_Int spread = Spread;
        FT_Property_Set(made, "sdf", "spread", &spread);
        return made;
    }();
    return library;
}

std::filesystem::path FindFile(const std::string& name)
{
    for (const std::filesystem::path& folder :
         {Folders::Content() / "fonts", std::filesystem::path("/usr/share/fonts")}) {
        if (!std::filesystem::exists(folder)) {
            continue;
        }
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            std::string ending = entry.path().extension();
            if (entry.path().stem() == name && (ending == ".ttf" || ending == ".otf")) {
                return entry.path();
            }
        }
    }
    throw std::runtime_error("There is no font " + name + " in content/fonts or /usr/share/fonts");
}

/// Code points with the byte at which each begins; a broken sequence reads as a replacement character.
std::u32string Decode(std::string_view text, std::vector<uint32_t>& starts)
{
    std::u32string characters;
    for (size_t i = 0; i < text.size();) {
        auto lead = static_cast<uint8_t>(text[i]);
        size_t length = lead < 0x80 ? 1 : lead >> 5 == 6 ? 2 : lead >> 4 == 14 ? 3 : lead >> 3 == 30 ? 4 : 0;
        char32_t character = length == 1 ? lead : lead & (0x7f >> length);
        bool isWhole = length > 0 && i + length <= text.size();
        for (size_t k = 1; isWhole && k < length; ++k) {
            isWhole = (static_cast<uint8_t>(text[i + k]) & 0xc0) == 0x80;
            character = character << 6 | (static_cast<uint8_t>(text[i + k]) & 0x3f);
        }
        starts.push_back(static_cast<uint32_t>(i));
        characters.push_back(isWhole ? character : 0xfffd);
        i += isWhole ? length : 1;
    }
    return characters;
}

} // namespace

std::shared_ptr<const Font> Font::Load(const std::string& name)
{
    auto& font = AllFonts().loaded[name];
    if (!font) {
        font = std::make_shared<TypeFace>(FindFile(name));
    }
    return font;
}

void Font::SetFallbacks(std::vector<std::shared_ptr<const Font>> fonts)
{
    AllFonts().fallbacks = std::move(fonts);
}

void Font::Write(Picture& picture, const Line& line, Vector2 start, float size, Color color)
{
    for (const Glyph& glyph : line.glyphs) {
        Image image = glyph.font->GlyphImage(glyph.index);
        if (!image.atlas) {
            continue;
        }
        const Picture& atlas = image.atlas->Pixels();
        Vector2 corner = start + (glyph.position + Vector2{image.place.x, image.place.y}) * size;
        float width = image.place.width * size;
        float height = image.place.height * size;
        // As much of the distance as lies in one pixel of the picture.
        float pixel = ImageSize / (size * 2.0f * Spread);
        for (int y = std::max(0, static_cast<int>(corner.y));
             y < std::min(picture.Height(), static_cast<int>(corner.y + height) + 1); ++y) {
            for (int x = std::max(0, static_cast<int>(corner.x));
                 x < std::min(picture.Width(), static_cast<int>(corner.x + width) + 1); ++x) {
                float u = (static_cast<float>(x) + 0.5f - corner.x) / width;
                float v = (static_cast<float>(y) + 0.5f - corner.y) / height;
                if (u < 0.0f || v < 0.0f || u >= 1.0f || v >= 1.0f) {
                    continue;
                }
                float inside = atlas.Sample(image.uv.x + u * image.uv.width, image.uv.y + v * image.uv.height).a;
                float cover = color.a * Clamp01((inside - 0.5f) / pixel + 0.5f);
                Color below = picture.Pixel(x, y);
                Color mixed = Lerp(below, color, cover);
                mixed.a = std::max(below.a, cover);
                picture.SetPixel(x, y, mixed);
            }
        }
    }
}

TypeFace::TypeFace(const std::filesystem::path& file)
{
    if (FT_New_Face(Library(), file.c_str(), 0, &_face) != 0) {
        throw std::runtime_error("Cannot read the font " + file.string());
    }
    FT_Set_Pixel_Sizes(_face, 0, ImageSize);
    float scale = 1.0f / static_cast<float>(_face->units_per_EM);
    _ascent = static_cast<float>(_face->ascender) * scale;
    _descent = static_cast<float>(-_face->descender) * scale;
    _lineHeight = static_cast<float>(_face->height) * scale;
    _font = hb_ft_font_create_referenced(_face);
    hb_ft_font_set_load_flags(_font, FT_LOAD_NO_HINTING);
}

TypeFace::~TypeFace()
{
    hb_font_destroy(_font);
    FT_Done_Face(_face);
}

bool TypeFace::Has(char32_t character) const
{
    return FT_Get_Char_Index(_face, character) != 0;
}

const TypeFace& TypeFace::FaceFor(char32_t character) const
{
    if (!Has(character)) {
        for (const auto& fallback : AllFonts().fallbacks) {
            if (fallback->Has(character)) {
                return static_cast<const TypeFace&>(*fallback);
            }
        }
    }
    return *this;
}

/// Neighbours that share typeface, direction and script.
struct TypeFace::Run
{
    const TypeFace* face;
    int start;
    int length;
    FriBidiLevel level;
    hb_script_t script;
};

std::vector<TypeFace::Run> TypeFace::SplitIntoRuns(const std::u32string& text) const
{
    int count = static_cast<int>(text.size());
    auto characters = reinterpret_cast<const FriBidiChar*>(text.data());
    std::vector<FriBidiCharType> types(text.size());
    std::vector<FriBidiBracketType> brackets(text.size());
    std::vector<FriBidiLevel> levels(text.size());
    fribidi_get_bidi_types(characters, count, types.data());
    fribidi_get_bracket_types(characters, count, types.data(), brackets.data());
    FriBidiParType direction = FRIBIDI_PAR_ON;
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data())) {
        throw std::bad_alloc(); // the only way it fails
    }

    std::vector<Run> runs;
    hb_unicode_funcs_t* unicode = hb_unicode_funcs_get_default();
    for (int i = 0; i < count; ++i) {
        hb_script_t script = hb_unicode_script(unicode, text[i]);
        bool isShared = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED;
        if (!runs.empty()) {
            Run& last = runs.back();
            bool hasScript = last.script == HB_SCRIPT_COMMON;
            bool fitsFace = last.face->Has(text[i]) && (last.face == this || !Has(text[i]) || isShared);
            if (last.level == levels[i] && fitsFace && (isShared || hasScript || last.script == script)) {
                ++last.length;
                last.script = isShared ? last.script : script;
                continue;
            }
        }
        runs.push_back({&FaceFor(text[i]), i, 1, levels[i], isShared ? HB_SCRIPT_COMMON : script});
    }

    // From the highest level down, everything at or above it is turned around.
    FriBidiLevel highest = 0;
    for (const Run& run : runs) {
        highest = std::max(highest, run.level);
    }
    for (FriBidiLevel level = highest; level > 0; --level) {
        for (size_t i = 0; i < runs.size();) {
            size_t end = i;
            while (end < runs.size() && runs[end].level >= level) {
                ++end;
            }
            std::reverse(runs.begin() + static_cast<ptrdiff_t>(i), runs.begin() + static_cast<ptrdiff_t>(end));
            i = end + 1;
        }
    }
    return runs;
}

Font::Line TypeFace::Shape(std::string_view text) const
{
    std::vector<uint32_t> starts;
    std::u32string characters = Decode(text, starts);
    Line line;
    if (characters.empty()) {
        return line;
    }
    std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> buffer(hb_buffer_create(), hb_buffer_destroy);
    constexpr float scale = 1.0f / (64.0f * ImageSize);
    for (const Run& run : SplitIntoRuns(characters)) {
        hb_buffer_clear_contents(buffer.get());
        hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const uint32_t*>(characters.data()),
                            static_cast<int>(characters.size()), static_cast<unsigned>(run.start), run.length);
        hb_buffer_set_direction(buffer.get(), run.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_buffer_set_script(buffer.get(), run.script);
        hb_buffer_guess_segment_properties(buffer.get());
        hb_shape(run.face->_font, buffer.get(), nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer.get(), &count);
        for (unsigned i = 0; i < count; ++i) {
            float advance = static_cast<float>(places[i].x_advance) * scale;
            Vector2 offset{static_cast<float>(places[i].x_offset) * scale,
                           static_cast<float>(places[i].y_offset) * scale};
            line.glyphs.push_back(
                {run.face, infos[i].codepoint, starts[infos[i].cluster], Vector2{line.width, 0.0f} + offset, advance});
            line.width += advance;
        }
    }
    return line;
}

Font::Image TypeFace::GlyphImage(uint32_t glyph) const
{
    auto found = _images.find(glyph);
    if (found != _images.end()) {
        return found->second;
    }
    Image image;
    if (FT_Load_Glyph(_face, glyph, FT_LOAD_NO_HINTING) == 0 && _face->glyph->outline.n_points > 0 &&
        FT_Render_Glyph(_face->glyph, FT_RENDER_MODE_SDF) == 0) {
        const FT_Bitmap& bitmap = _face->glyph->bitmap;
        auto width = static_cast<int>(bitmap.width);
        auto height = static_cast<int>(bitmap.rows);
        GlyphAtlas::Place place = GlyphAtlas::Add(bitmap.buffer, width, height);
        constexpr float pixel = 1.0f / ImageSize;
        image = {place.texture,
                 place.uv,
                 {_face->glyph->bitmap_left * pixel, (_face->glyph->bitmap_top - height) * pixel, width * pixel,
                  height * pixel}};
    }
    _images.emplace(glyph, image);
    return image;
}

} // namespace Orvanne
