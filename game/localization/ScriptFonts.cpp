/*
 * Gives the engine's fonts their fallback typefaces, regular and bold; LocalizationManager calls
 * it when the language is first decided and when it changes.
 */
#include "game/localization/ScriptFonts.h"

#include "engine/graphics/Font.h"

namespace Orvanne::Kestrune {

void ScriptFonts::Use(Language language)
{
    const Font::Fallback japanese{"NotoSansCJK-Regular:0", "NotoSansCJK-Bold:0"};
    const Font::Fallback korean{"NotoSansCJK-Regular:1", "NotoSansCJK-Bold:1"};
    const Font::Fallback traditionalChinese{"NotoSansCJK-Regular:3", "NotoSansCJK-Bold:3"};
    // Only the first pair depends on the language: any but ChineseTW and Korean, Russian for
    // example, gets the Japanese forms.
    Font::SetFallbacks({
        language == Language::ChineseTW ? traditionalChinese
        : language == Language::Korean  ? korean
                                        : japanese,
        {"NotoSansArabic-Regular", "NotoSansArabic-Bold"},
        {"NotoSansDevanagari-Regular", "NotoSansDevanagari-Bold"},
        {"NotoSansThai-Regular", "NotoSansThai-Bold"},
        {"DejaVuSans", "DejaVuSans-Bold"},
    });
}

} // namespace Orvanne::Kestrune
