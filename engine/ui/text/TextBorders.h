#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace Orvanne {

/// Where parts of a text begin, in characters, by the rules of its languages.
class TextBorders
{
public:
    /// What counts as one letter for who reads: accents and joined consonants belong together.
    static std::vector<uint32_t> Letters(std::u32string_view text);
    /// A line may begin here.
    static std::vector<uint32_t> Lines(std::u32string_view text);
};

} // namespace Orvanne
