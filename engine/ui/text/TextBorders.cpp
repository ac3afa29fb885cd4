#include "engine/ui/text/TextBorders.h"

#include <algorithm>
#include <memory>
#include <numeric>
#include <stdexcept>
#include <unicode/brkiter.h>

namespace Orvanne {

namespace {

using Create = icu::BreakIterator* (*)(const icu::Locale&, UErrorCode&);

icu::BreakIterator& Rules(Create create, const icu::Locale& locale = icu::Locale::getRoot())
{
    UErrorCode error = U_ZERO_ERROR;
    icu::BreakIterator* rules = create(locale, error);
    if (U_FAILURE(error)) {
        throw std::runtime_error("ICU has no rules for the borders of letters and lines");
    }
    return *rules;
}

/// All but the end of the text. ICU counts in units of 16 bits.
std::vector<uint32_t> Find(icu::BreakIterator& rules, std::u32string_view characters)
{
    // The rules read it in place while they search.
    icu::UnicodeString text = icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(characters.data()),
                                                            static_cast<int32_t>(characters.size()));
    rules.setText(text);
    std::vector<uint32_t> borders;
    uint32_t character = 0;
    int32_t unit = 0;
    for (int32_t border = rules.first(); border != icu::BreakIterator::DONE; border = rules.next()) {
        for (; unit < border; ++character) {
            unit += characters[character] > 0xffff ? 2 : 1;
        }
        if (character < characters.size()) {
            borders.push_back(character);
        }
    }
    return borders;
}

bool IsHangul(char32_t c)
{
    return c >= 0xac00 && c <= 0xd7a3;
}
bool IsHiragana(char32_t c)
{
    return c >= 0x3041 && c <= 0x309f;
}
bool IsKatakana(char32_t c)
{
    return c >= 0x30a0 && c <= 0x30ff;
}
bool IsHan(char32_t c)
{
    return (c >= 0x4e00 && c <= 0x9fff) || c == U'々';
}
bool IsPause(char32_t c)
{
    return std::u32string_view(U" \u3000、。，．！？…:").find(c) != std::u32string_view::npos;
}

/// ICU ends Korean lines beside figures and names too, though what follows belongs to them: "10 | 번", "Ann | 은".
bool IsInKoreanWord(std::u32string_view text, size_t i)
{
    return (IsHangul(text[i - 1]) || IsHangul(text[i])) && !IsPause(text[i - 1]);
}

/// ICU knows Japanese words, but not all of their endings: "くだ | さい", "戻りま | しょう". Endings are written in
/// hiragana, so a line begins with them only after a pause or a particle.
bool IsInJapaneseWord(std::u32string_view text, size_t i)
{
    auto at = [&](size_t place) { return place < text.size() ? text[place] : U' '; };
    char32_t before = text[i - 1];
    char32_t after = text[i];
    if (IsPause(before)) {
        return false;
    }
    if (IsHiragana(after)) {
        return std::u32string_view(U"をはがにでとものてへ").find(before) == std::u32string_view::npos;
    }
    if (IsHan(after) && IsHiragana(before)) { // 申し | 込む
        return IsHan(at(i - 2)) &&
               std::u32string_view(U"しきちりみびぎけえせれめべげじ").find(before) != std::u32string_view::npos;
    }
    // One sign alone belongs to its neighbour: クラン | 名, 使用 | 中.
    bool isLoneBefore = IsHan(before) && !IsHan(at(i - 2));
    bool isLoneAfter = IsHan(after) && !IsHan(at(i + 1));
    return (isLoneBefore && (IsHan(after) || IsKatakana(after))) ||
           (isLoneAfter && (IsHan(before) || IsKatakana(before)));
}

} // namespace

std::vector<uint32_t> TextBorders::Letters(std::u32string_view text)
{
    if (std::all_of(text.begin(), text.end(), [](char32_t c) { return c < 0x300; })) {
        std::vector<uint32_t> letters(text.size());
        std::iota(letters.begin(), letters.end(), 0u);
        return letters;
    }
    static icu::BreakIterator& rules = Rules(icu::BreakIterator::createCharacterInstance);
    return Find(rules, text);
}

std::vector<uint32_t> TextBorders::Lines(std::u32string_view text)
{
    // Japanese and Korean lines end between words, as in headings. Other languages have the same rules there.
    static icu::BreakIterator& rules = Rules(icu::BreakIterator::createLineInstance, icu::Locale("ja@lw=phrase"));
    std::vector<uint32_t> lines = Find(rules, text);
    bool isKorean = std::any_of(text.begin(), text.end(), IsHangul);
    bool isJapanese = std::any_of(text.begin(), text.end(), [](char32_t c) { return IsHiragana(c) || IsKatakana(c); });
    std::erase_if(lines, [&](uint32_t i) {
        return i > 0 && ((isKorean && IsInKoreanWord(text, i)) || (isJapanese && IsInJapaneseWord(text, i)));
    });
    return lines;
}

} // namespace Orvanne
