/*
 * Moves a position through bytes that belong to someone else. `ReadBytes` and `SetPosition` check
 * before they move, so when they throw, the position is still where it was.
 */
#include "engine/data/ByteReader.h"

#include <string>

namespace Orvanne {

ByteView ByteReader::ReadBytes(size_t count)
{
    // Compared with what remains, because `_position + count` could overflow.
    if (count > Remaining()) {
        throw ByteError("The data ends too early, at byte " + std::to_string(Length()));
    }
    ByteView read = _bytes.subspan(_position, count);
    _position += count;
    return read;
}

size_t ByteReader::ReadCount(size_t bytesEach)
{
    int32_t count = Read<int32_t>();
    // Dividing avoids an overflow of the product; `bytesEach` must not be 0. With 8 bytes left and
    // 4 for each, a count of 2 passes and 3 throws.
    if (count < 0 || static_cast<size_t>(count) > Remaining() / bytesEach) {
        throw ByteError("The data names " + std::to_string(count) + " elements, more than it holds");
    }
    return static_cast<size_t>(count);
}

void ByteReader::SetPosition(size_t position)
{
    if (position > Length()) {
        throw ByteError("The data ends before byte " + std::to_string(position));
    }
    _position = position;
}

} // namespace Orvanne
