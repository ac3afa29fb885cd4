#pragma once

#include "engine/data/Bytes.h"
#include "engine/storage/KeptFile.h"

#include <map>

namespace Orvanne {

/// The letters of a font as distances to their edges. To find one takes a millisecond, and a club shows a hundred: what
/// one run has drawn, the next ones read from a file.
class KeptLetters
{
public:
    struct Letter
    {
        /// Of the picture, from the place where the letter stands, in its pixels.
        int32_t left = 0;
        int32_t top = 0;
        int32_t width = 0;
        int32_t height = 0;
        /// A byte for each pixel, the highest row first.
        Bytes distances;
    };

    /// `measures`: all that letters depend on.
    KeptLetters(const std::string& name, std::string_view measures);
    /// Writes them down when there are new ones, and somebody has seen them.
    ~KeptLetters();

    /// None when it has to be drawn.
    const Letter* Find(uint32_t glyph) const;
    const Letter& Add(uint32_t glyph, Letter letter);

private:
    KeptFile _file;
    std::map<uint32_t, Letter> _letters;
    bool _hasNew = false;
};

} // namespace Orvanne
