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
    rules.setText(icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(characters.data()),
                                                static_cast<int32_t>(characters.size())));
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
    return Find(rules, text);
}

} // namespace Orvanne
