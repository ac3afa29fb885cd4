#pragma once

#include "engine/graphics/Font.h"

#include <filesystem>
#include <map>

struct FT_FaceRec_;
struct hb_font_t;

namespace Orvanne {

/// A font from a file, drawn by FreeType and laid out by HarfBuzz.
class TypeFace final : public Font
{
public:
    explicit TypeFace(const std::filesystem::path& file);
    ~TypeFace() override;

    Line Shape(std::string_view text) const override;
    Image GlyphImage(uint32_t glyph) const override;
    bool Has(char32_t character) const override;
    float Ascent() const override { return _ascent; }
    float Descent() const override { return _descent; }
    float LineHeight() const override { return _lineHeight; }

private:
    struct Run;

    std::vector<Run> SplitIntoRuns(const std::u32string& text) const;
    const TypeFace& FaceFor(char32_t character) const;

    FT_FaceRec_* _face = nullptr;
    hb_font_t* _font = nullptr;
    float _ascent = 0.0f;
    float _descent = 0.0f;
    float _lineHeight = 0.0f;
    mutable std::map<uint32_t, Image> _images;
};

} // namespace Orvanne
