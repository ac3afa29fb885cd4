/*
 * Collects character ranges and tests membership by trying them in turn; a single symbol is a
 * range of one.
 */
#pragma once

#include <algorithm>
#include <vector>

namespace Orvanne::Kestrune {

/// Ranges of Unicode characters, both ends included.
class CharSet
{
public:
    void AddRange(char32_t first, char32_t last) { _ranges.push_back({first, last}); }
    void AddSymbol(char32_t symbol) { AddRange(symbol, symbol); }

    bool Contains(char32_t symbol) const
    {
        // Ranges may overlap and come in any order. An empty set contains nothing.
        return std::any_of(_ranges.begin(), _ranges.end(),
                           [symbol](CharRange range) { return range.First <= symbol && symbol <= range.Last; });
    }

private:
    struct CharRange
    {
        char32_t First;
        char32_t Last;
    };
    std::vector<CharRange> _ranges;
};

} // namespace Orvanne::Kestrune
