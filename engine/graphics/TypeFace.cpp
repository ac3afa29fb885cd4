#include "engine/graphics/TypeFace.h"

#include "engine/data/Utf8.h"
#include "engine/graphics/Atlas.h"
#include "engine/graphics/ReadingOrder.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"
#include "engine/storage/Folders.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MODULE_H
#include FT_TRUETYPE_TABLES_H
#include FT_STROKER_H
#include <hb.h>

#include <cmath>
#include <map>
#include <stdexcept>

namespace Orvanne {

namespace {

/// Pixels from top to bottom of a glyph's picture; text up to twice that size stays sharp.
constexpr int ImageSize = 48;
/// How far a picture tells the distance to the edge, in its pixels.
constexpr int Spread = 6;
/// In which HarfBuzz counts, for text of size 1.
constexpr int FontUnits = 1 << 16;

struct Fonts
{
    std::map<std::string, std::shared_ptr<const Font>, std::less<>> loaded;
    std::vector<Font::Fallback> fallbacks;
};

Fonts& AllFonts()
{
    static ProcessState<Fonts> fonts;
    return *fonts;
}

FT_Library FontLibrary()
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

using FilesByName = std::map<std::string, std::filesystem::path, std::less<>>;

FilesByName FontsIn(const std::filesystem::path& folder)
{
    FilesByName files;
    if (std::filesystem::exists(folder)) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            std::string ending = entry.path().extension();
            if (ending == ".ttf" || ending == ".otf" || ending == ".ttc") {
                files.emplace(entry.path().stem(), entry.path());
            }
        }
    }
    return files;
}

std::filesystem::path FindFile(std::string_view name)
{
    // Many hundreds: looked through once.
    static const FilesByName system = FontsIn("/usr/share/fonts");
    FilesByName own = FontsIn(Folders::Content() / "fonts");
    for (const FilesByName* files : {&std::as_const(own), &system}) {
        if (auto found = files->find(name); found != files->end()) {
            return found->second;
        }
    }
    throw std::runtime_error("There is no font " + std::string(name) + " in content/fonts or /usr/share/fonts");
}

/// White, and as opaque as the bytes say, which begin with the highest row.
Picture Whitened(const uint8_t* bytes, int width, int height, int pitch)
{
    Picture picture(width, height);
    uint8_t* to = picture.Bytes();
    for (int y = height - 1; y >= 0; --y) {
        for (int x = 0; x < width; ++x, to += 4) {
            to[0] = to[1] = to[2] = 255;
            to[3] = bytes[static_cast<ptrdiff_t>(y) * pitch + x];
        }
    }
    return picture;
}

} // namespace

std::shared_ptr<const Font> Font::Load(const std::string& name)
{
    auto& font = AllFonts().loaded[name];
    if (!font) {
        size_t colon = std::min(name.find(':'), name.size());
        int number = colon < name.size() ? std::atoi(name.c_str() + colon + 1) : 0;
        font = std::make_shared<TypeFace>(FindFile(std::string_view(name).substr(0, colon)), number);
    }
    return font;
}

void Font::SetFallbacks(std::vector<Fallback> fonts)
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

Picture Font::DrawColorSign(std::u32string_view letters)
{
    // Its signs are pictures of one size, which no other font has.
    struct Signs
    {
        FT_Face face = nullptr;
        hb_font_t* font = nullptr;

        Signs()
        {
            std::filesystem::path file = FindFile("NotoColorEmoji");
            if (FT_New_Face(FontLibrary(), file.c_str(), 0, &face) != 0 || FT_Select_Size(face, 0) != 0) {
                throw std::runtime_error("Cannot read the font " + file.string());
            }
            std::unique_ptr<hb_blob_t, void (*)(hb_blob_t*)> blob(hb_blob_create_from_file(file.c_str()),
                                                                  hb_blob_destroy);
            std::unique_ptr<hb_face_t, void (*)(hb_face_t*)> tables(hb_face_create(blob.get(), 0), hb_face_destroy);
            font = hb_font_create(tables.get());
        }
    };
    static const Signs signs;
    std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> buffer(hb_buffer_create(), hb_buffer_destroy);
    hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const uint32_t*>(letters.data()),
                        static_cast<int>(letters.size()), 0, static_cast<int>(letters.size()));
    hb_buffer_guess_segment_properties(buffer.get());
    hb_shape(signs.font, buffer.get(), nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer.get(), &count);
    if (count != 1 || FT_Load_Glyph(signs.face, glyphs[0].codepoint, FT_LOAD_COLOR) != 0 ||
        signs.face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) {
        return {};
    }
    const FT_Bitmap& bitmap = signs.face->glyph->bitmap;
    Picture picture(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
    for (int y = 0; y < picture.Height(); ++y) {
        const uint8_t* from = bitmap.buffer + static_cast<ptrdiff_t>(picture.Height() - 1 - y) * bitmap.pitch;
        uint8_t* to = picture.Bytes() + static_cast<ptrdiff_t>(y) * picture.Width() * 4;
        for (int x = 0; x < picture.Width(); ++x, from += 4, to += 4) {
            int cover = from[3];
            for (int i = 0; i < 3 && cover > 0; ++i) {
                to[i] =
                    static_cast<uint8_t>(std::min(from[2 - i] * 255 / cover, 255)); // it comes multiplied, blue first
            }
            to[3] = static_cast<uint8_t>(cover);
        }
    }
    return picture;
}

TypeFace::TypeFace(const std::filesystem::path& file, int number)
    : _letters(file.stem().string() + "." + std::to_string(number),
               file.string() + std::to_string(std::filesystem::file_size(file)))
{
    if (FT_New_Face(FontLibrary(), file.c_str(), number, &_face) != 0) {
        throw std::runtime_error("Cannot read the font " + file.string());
    }
    FT_Set_Pixel_Sizes(_face, 0, ImageSize);
    float scale = 1.0f / static_cast<float>(_face->units_per_EM);
    _ascent = static_cast<float>(_face->ascender) * scale;
    _descent = static_cast<float>(-_face->descender) * scale;
    _lineHeight = static_cast<float>(_face->height) * scale;
    auto weights = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(_face, FT_SFNT_OS2));
    _isBold = weights && weights->usWeightClass > 550;
    // Measures come from the file itself: the same at every size, with or without a window.
    std::unique_ptr<hb_blob_t, void (*)(hb_blob_t*)> blob(hb_blob_create_from_file(file.c_str()), hb_blob_destroy);
    std::unique_ptr<hb_face_t, void (*)(hb_face_t*)> face(hb_face_create(blob.get(), static_cast<unsigned>(number)),
                                                          hb_face_destroy);
    _font = hb_font_create(face.get());
    hb_font_set_scale(_font, FontUnits, FontUnits);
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
    if (Has(character)) {
        return *this;
    }
    std::vector<Fallback>& fallbacks = AllFonts().fallbacks;
    for (size_t i = 0; i < fallbacks.size();) {
        try {
            auto font = Load(_isBold ? fallbacks[i].bold : fallbacks[i].regular);
            if (font->Has(character)) {
                return static_cast<const TypeFace&>(*font);
            }
            ++i;
        } catch (const std::runtime_error& error) {
            EngineLog::Warning(error.what());
            fallbacks.erase(fallbacks.begin() + static_cast<ptrdiff_t>(i));
        }
    }
    return *this;
}

/// Neighbours that share typeface and script.
struct TypeFace::Run
{
    const TypeFace* face;
    size_t start;
    size_t length;
    hb_script_t script;
};

std::vector<TypeFace::Run> TypeFace::SplitIntoRuns(std::u32string_view text, size_t start, size_t length) const
{
    std::vector<Run> runs;
    hb_unicode_funcs_t* unicode = hb_unicode_funcs_get_default();
    for (size_t i = start; i < start + length; ++i) {
        hb_script_t script = hb_unicode_script(unicode, text[i]);
        bool isShared = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED;
        if (!runs.empty()) {
            Run& last = runs.back();
            bool hasScript = last.script == HB_SCRIPT_COMMON;
            bool fitsFace = last.face->Has(text[i]) && (last.face == this || !Has(text[i]) || isShared);
            if (fitsFace && (isShared || hasScript || last.script == script)) {
                ++last.length;
                last.script = isShared ? last.script : script;
                continue;
            }
        }
        runs.push_back({&FaceFor(text[i]), i, 1, isShared ? HB_SCRIPT_COMMON : script});
    }
    return runs;
}

void TypeFace::ShapePart(std::u32string_view text, size_t start, size_t length, bool isRightToLeft, Line& line) const
{
    static const std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> buffer(hb_buffer_create(), hb_buffer_destroy);
    // Figures of equal width: numbers that change stay where they are.
    static const hb_feature_t features[] = {
        {HB_TAG('t', 'n', 'u', 'm'), 1, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
        {HB_TAG('l', 'n', 'u', 'm'), 1, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
    };
    constexpr float scale = 1.0f / FontUnits;
    std::vector<Run> runs = SplitIntoRuns(text, start, length);
    if (isRightToLeft) {
        std::reverse(runs.begin(), runs.end());
    }
    for (const Run& run : runs) {
        hb_buffer_clear_contents(buffer.get());
        hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const uint32_t*>(text.data()), static_cast<int>(text.size()),
                            static_cast<unsigned>(run.start), static_cast<int>(run.length));
        hb_buffer_set_direction(buffer.get(), isRightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_buffer_set_script(buffer.get(), run.script);
        hb_buffer_guess_segment_properties(buffer.get());
        hb_shape(run.face->_font, buffer.get(), features, std::size(features));
        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer.get(), &count);
        for (unsigned i = 0; i < count; ++i) {
            float advance = static_cast<float>(places[i].x_advance) * scale;
            Vector2 offset{static_cast<float>(places[i].x_offset) * scale,
                           static_cast<float>(places[i].y_offset) * scale};
            line.glyphs.push_back(
                {run.face, infos[i].codepoint, infos[i].cluster, Vector2{line.width, 0.0f} + offset, advance});
            line.width += advance;
        }
    }
}

Font::Line Font::Shape(std::string_view text) const
{
    Characters decoded = DecodeUtf8(text);
    ReadingOrder order(decoded.characters);
    struct Part
    {
        size_t start;
        size_t length;
    };
    std::vector<Part> parts;
    std::vector<uint8_t> levels;
    for (size_t i = 0; i < decoded.characters.size(); ++i) {
        if (levels.empty() || levels.back() != order.Level(i)) {
            parts.push_back({i, 0});
            levels.push_back(order.Level(i));
        }
        ++parts.back().length;
    }
    Line line;
    for (size_t i : ReadingOrder::Arrange(levels)) {
        ShapePart(decoded.characters, parts[i].start, parts[i].length, levels[i] % 2 != 0, line);
    }
    for (Glyph& glyph : line.glyphs) {
        glyph.cluster = decoded.starts[glyph.cluster];
    }
    return line;
}

Font::Image TypeFace::GlyphImage(uint32_t glyph) const
{
    auto [found, isNew] = _images.try_emplace(glyph);
    Image& image = found->second;
    if (!isNew) {
        return image;
    }
    const KeptLetters::Letter* letter = _letters.Find(glyph);
    if (!letter) {
        letter = &_letters.Add(glyph, DrawLetter(glyph));
    }
    if (letter->width > 0) {
        Atlas::Place place =
            Atlas::Add(Whitened(letter->distances.data(), letter->width, letter->height, letter->width));
        constexpr float pixel = 1.0f / ImageSize;
        image = {place.texture,
                 place.uv,
                 {static_cast<float>(letter->left) * pixel, static_cast<float>(letter->top - letter->height) * pixel,
                  static_cast<float>(letter->width) * pixel, static_cast<float>(letter->height) * pixel}};
    }
    return image;
}

KeptLetters::Letter TypeFace::DrawLetter(uint32_t glyph) const
{
    KeptLetters::Letter letter;
    FT_Set_Pixel_Sizes(_face, 0, ImageSize);
    if (FT_Load_Glyph(_face, glyph, FT_LOAD_NO_HINTING) == 0 && _face->glyph->outline.n_points > 0 &&
        FT_Render_Glyph(_face->glyph, FT_RENDER_MODE_SDF) == 0) {
        const FT_Bitmap& bitmap = _face->glyph->bitmap;
        letter = {_face->glyph->bitmap_left, _face->glyph->bitmap_top, static_cast<int32_t>(bitmap.width),
                  static_cast<int32_t>(bitmap.rows)};
        for (int y = 0; y < letter.height; ++y) {
            const uint8_t* row = bitmap.buffer + static_cast<ptrdiff_t>(y) * bitmap.pitch;
            letter.distances.insert(letter.distances.end(), row, row + letter.width);
        }
    }
    return letter;
}

Font::Image TypeFace::GlyphImage(uint32_t glyph, Stamp stamp) const
{
    auto size = static_cast<uint64_t>(std::lround(stamp.size * 64.0f));
    auto outline = static_cast<uint64_t>(std::lround(stamp.outline * 64.0f));
    uint64_t key = glyph | size << 24 | outline << 44 | static_cast<uint64_t>(stamp.quarter) << 60;
    auto [found, isNew] = _stamps.try_emplace(key);
    Image& image = found->second;
    if (!isNew) {
        return image;
    }
    FT_Set_Char_Size(_face, 0, static_cast<FT_F26Dot6>(size), 72, 72);
    FT_Glyph drawn = nullptr;
    if (FT_Load_Glyph(_face, glyph, FT_LOAD_NO_HINTING) != 0 || _face->glyph->outline.n_points == 0 ||
        FT_Get_Glyph(_face->glyph, &drawn) != 0) {
        return image;
    }
    if (outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(FontLibrary(), &stroker);
        FT_Stroker_Set(stroker, static_cast<FT_Fixed>(outline), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&drawn, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    FT_Vector shift{stamp.quarter * 16, 0};
    if (FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, &shift, true) == 0) {
        auto made = reinterpret_cast<FT_BitmapGlyph>(drawn);
        if (made->bitmap.width > 0 && made->bitmap.rows > 0) {
            const FT_Bitmap& bitmap = made->bitmap;
            Atlas::Place place = Atlas::Add(
                Whitened(bitmap.buffer, static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), bitmap.pitch));
            auto height = static_cast<float>(made->bitmap.rows);
            image = {place.texture,
                     place.uv,
                     {static_cast<float>(made->left), static_cast<float>(made->top) - height,
                      static_cast<float>(made->bitmap.width), height}};
        }
    }
    FT_Done_Glyph(drawn);
    return image;
}

} // namespace Orvanne
