/*
 * Finds the direction of a paragraph and the nesting level of its characters with FriBidi, and
 * puts pieces of a line into the order in which they are seen. The constructor fills the levels
 * that Level() returns; Arrange() needs no object and works on whatever levels it is given.
 */
#include "engine/graphics/ReadingOrder.h"

#include <fribidi.h>

#include <algorithm>
#include <new>
#include <numeric>

namespace Orvanne {

ReadingOrder::ReadingOrder(std::u32string_view paragraph)
{
    // Nothing below Hebrew runs to the left.
    if (std::none_of(paragraph.begin(), paragraph.end(), [](char32_t character) { return character >= 0x0590; })) {
        // Leaves the levels empty, which Level() answers with 0. An empty paragraph ends here too.
        return;
    }
    auto count = static_cast<FriBidiStrIndex>(paragraph.size());
    auto characters = reinterpret_cast<const FriBidiChar*>(paragraph.data());
    std::vector<FriBidiCharType> types(paragraph.size());
    std::vector<FriBidiBracketType> brackets(paragraph.size());
    std::vector<FriBidiLevel> levels(paragraph.size());
    fribidi_get_bidi_types(characters, count, types.data());
    fribidi_get_bracket_types(characters, count, types.data(), brackets.data());
    auto toTheLeft = std::count_if(types.begin(), types.end(), [](FriBidiCharType type) {
        return type == FRIBIDI_TYPE_RTL || type == FRIBIDI_TYPE_AL;
    });
    auto toTheRight = std::count(types.begin(), types.end(), FriBidiCharType(FRIBIDI_TYPE_LTR));
    // A tie runs to the right. Digits and signs count for neither side.
    FriBidiParType direction = toTheLeft > toTheRight ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR;
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data())) {
        throw std::bad_alloc(); // the only way it fails
    }
    _isRightToLeft = FRIBIDI_IS_RTL(direction);
    _levels.assign(levels.begin(), levels.end());
}

// For levels 1, 2, 2, 1 the middle pair is turned first, giving 0, 2, 1, 3, then the whole, giving
// 3, 1, 2, 0.
std::vector<size_t> ReadingOrder::Arrange(std::span<const uint8_t> levels)
{
    std::vector<size_t> order(levels.size());
    std::iota(order.begin(), order.end(), size_t{0});
    // From the highest level down, everything at or above it is turned around.
    uint8_t highest = levels.empty() ? uint8_t{0} : *std::max_element(levels.begin(), levels.end());
    for (uint8_t level = highest; level > 0; --level) {
        for (size_t i = 0; i < order.size();) {
            size_t end = i;
            while (end < order.size() && levels[order[end]] >= level) {
                ++end;
            }
            std::reverse(order.begin() + static_cast<ptrdiff_t>(i), order.begin() + static_cast<ptrdiff_t>(end));
            // The piece at `end` is below this level, so it can be skipped.
            i = end + 1;
        }
    }
    return order;
}

} // namespace Orvanne
