#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne {

/// Text as single characters.
struct Characters
{
    std::u32string characters;
    /// The byte at which each of them begins, and the end of the text.
    std::vector<uint32_t> starts;
};

/// A broken sequence reads as one replacement character for each of its bytes.
Characters DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view characters);

} // namespace Orvanne
