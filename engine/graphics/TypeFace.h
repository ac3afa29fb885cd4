#pragma once

#include "engine/graphics/Font.h"
#include "engine/graphics/KeptLetters.h"

#include <filesystem>
#include <unordered_map>

struct FT_FaceRec_;
struct hb_font_t;

namespace Orvanne {

/// A font from a file, drawn by FreeType and laid out by HarfBuzz.
class TypeFace final : public Font
{
public:
    explicit TypeFace(const std::filesystem::path& file, int number = 0);
    ~TypeFace() override;

    void ShapePart(std::u32string_view text, size_t start, size_t length, bool isRightToLeft,
                   Line& line) const override;
    Image GlyphImage(uint32_t glyph) const override;
    Image GlyphImage(uint32_t glyph, Stamp stamp) const override;
    bool Has(char32_t character) const override;
    float Ascent() const override { return _ascent; }
    float Descent() const override { return _descent; }
    float LineHeight() const override { return _lineHeight; }

private:
    struct Run;

    std::vector<Run> SplitIntoRuns(std::u32string_view text, size_t start, size_t length) const;
    const TypeFace& FaceFor(char32_t character) const;
    KeptLetters::Letter DrawLetter(uint32_t glyph) const;

    FT_FaceRec_* _face = nullptr;
    hb_font_t* _font = nullptr;
    float _ascent = 0.0f;
    float _descent = 0.0f;
    float _lineHeight = 0.0f;
    bool _isBold = false;
    mutable KeptLetters _letters;
    mutable std::unordered_map<uint32_t, Image> _images;
    mutable std::unordered_map<uint64_t, Image> _stamps;
};

} // namespace Orvanne
