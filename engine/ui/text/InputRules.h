#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace Orvanne {

// The numbers are stored.

/// What a field is for: it decides the other three.
enum class ContentType
{
    Standard = 0,
    Autocorrected,
    IntegerNumber,
    DecimalNumber,
    Alphanumeric,
    Name,
    EmailAddress,
    Password,
    Pin,
    Custom
};

enum class InputType
{
    Standard = 0,
    AutoCorrect,
    /// Nobody can read it over the player's shoulder, or copy it.
    Password
};

enum class CharacterValidation
{
    None = 0,
    Digit,
    Integer,
    Decimal,
    Alphanumeric,
    Name,
    EmailAddress = 7
};

enum class LineType
{
    SingleLine = 0,
    /// Enter ends it.
    MultiLineSubmit,
    /// Enter begins a new line.
    MultiLineNewline
};

/// What becomes of a character that is written into `text` at that place: itself, another one, or 0 when it isn't
/// allowed.
char32_t Validate(CharacterValidation validation, std::u32string_view text, size_t place, char32_t character);

using CharacterRule = std::function<char32_t(std::u32string_view text, size_t place, char32_t character)>;
/// Allows the characters that a regular expression finds something in: "[\\p{L}0-9 ]", "\\w|-". Throws when it is none.
CharacterRule Matching(const std::string& expression);

} // namespace Orvanne
