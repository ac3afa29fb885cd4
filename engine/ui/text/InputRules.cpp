/*
 * Decides character by character what may be written into a field. Validate applies one of the
 * fixed rules, which look at the text around the place; Matching makes a rule from an ICU regular
 * expression, which sees the new character alone. Both answer with a character to write, or 0 to
 * refuse it.
 */
#include "engine/ui/text/InputRules.h"

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <unicode/regex.h>
#include <unicode/uchar.h>

namespace Orvanne {

namespace {

bool IsDigit(char32_t c)
{
    return c >= U'0' && c <= U'9';
}
bool IsLatin(char32_t c)
{
    // Setting bit 32 makes 'A' (65) into 'a' (97), so one comparison covers both cases. Accented
    // letters don't count.
    return (c | 32) >= U'a' && (c | 32) <= U'z';
}
bool IsGap(char32_t c)
{
    return c == U' ' || c == U'\'';
}
bool Has(std::u32string_view text, char32_t c)
{
    return text.find(c) != text.npos;
}

/// Capital letters begin the words, one blank or apostrophe stands between them.
char32_t NameLetter(std::u32string_view text, char32_t here, char32_t next, char32_t c)
{
    auto letter = static_cast<UChar32>(c);
    if (u_isalpha(letter) || u_charType(letter) == U_NON_SPACING_MARK ||
        u_charType(letter) == U_COMBINING_SPACING_MARK) {
        bool beginsWord = here == U' ';
        // Written at the end, "Ann " and 'l' give 'L', "Ann" and 'B' give 'b'. After an apostrophe
        // the letter stays as typed, so both "O'N" and "d'a" are possible.
        return beginsWord                           ? static_cast<char32_t>(u_toupper(letter))
               : here != U'\'' && u_isupper(letter) ? static_cast<char32_t>(u_tolower(letter))
                                                    : c;
    }
    bool isBlank = c == U' ' && !IsGap(here) && !IsGap(next);
    bool isApostrophe = c == U'\'' && !IsGap(here) && next != U'\'' && !Has(text, U'\'');
    return isBlank || isApostrophe ? c : 0;
}

} // namespace

char32_t Validate(CharacterValidation validation, std::u32string_view text, size_t place, char32_t c)
{
    // Around the place; an empty text begins like a word.
    char32_t here = text.empty() ? U' ' : text[std::min(place, text.size() - 1)];
    // At the end of the text both are its last character. The line break for an empty text matches
    // none of the characters that the rules compare with.
    char32_t next = text.empty() ? U'\n' : text[std::min(place + 1, text.size() - 1)];
    bool isAllowed = false;
    switch (validation) {
    case CharacterValidation::None:
        return c;
    case CharacterValidation::Digit:
        isAllowed = IsDigit(c);
        break;
    case CharacterValidation::Integer:
    case CharacterValidation::Decimal: {
        // Nothing goes before a minus: at place 0 of "-5" a digit and a second minus are both
        // refused.
        bool isBeforeMinus = place == 0 && text.starts_with(U'-');
        bool isPoint = validation == CharacterValidation::Decimal && c == U'.' && !Has(text, U'.');
        isAllowed = !isBeforeMinus && (IsDigit(c) || isPoint || (c == U'-' && place == 0));
        break;
    }
    case CharacterValidation::Alphanumeric:
        isAllowed = IsDigit(c) || IsLatin(c);
        break;
    case CharacterValidation::Name:
        return NameLetter(text, here, next, c);
    case CharacterValidation::EmailAddress:
        isAllowed = IsDigit(c) || IsLatin(c) || (c == U'@' && !Has(text, U'@')) || Has(U"!#$%&'*+-/=?^_`{|}~", c) ||
                    (c == U'.' && (text.empty() || (here != U'.' && next != U'.')));
        break;
    }
    return isAllowed ? c : 0;
}

CharacterRule Matching(const std::string& expression)
{
    UErrorCode error = U_ZERO_ERROR;
    auto matcher = std::make_shared<icu::RegexMatcher>(icu::UnicodeString::fromUTF8(expression), 0, error);
    if (U_FAILURE(error)) {
        throw std::invalid_argument("'" + expression + "' is no regular expression");
    }
    // Copies of the rule share this one matcher, and each call changes it, so they must not run on
    // two threads at once.
    return [matcher](std::u32string_view, size_t, char32_t character) {
        icu::UnicodeString letter(static_cast<UChar32>(character));
        // Finding is enough, so an expression that also matches nothing, such as "\\d*", allows
        // every character.
        return matcher->reset(letter).find() ? character : 0;
    };
}

} // namespace Orvanne
