#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace Orvanne {

/// Which way the characters of a paragraph run: Arabic and Hebrew to the left, their numbers and other scripts to the
/// right.
class ReadingOrder
{
public:
    explicit ReadingOrder(std::u32string_view paragraph);

    /// The paragraph as a whole: as most of its letters. A name at its beginning doesn't turn a sentence around.
    bool IsRightToLeft() const { return _isRightToLeft; }
    /// How deep a character is nested; odd ones run to the left.
    uint8_t Level(size_t character) const { return _levels.empty() ? 0 : _levels[character]; }

    /// Pieces of a line with these levels, from left to right as they are seen.
    static std::vector<size_t> Arrange(std::span<const uint8_t> levels);

private:
    /// Empty when all run to the right.
    std::vector<uint8_t> _levels;
    bool _isRightToLeft = false;
};

} // namespace Orvanne
