/*
 * Writes at a position that may lie before the end of what was written, so position and length are
 * kept apart: going back overwrites, and the length shrinks only in `Take`.
 */
#include "engine/data/ByteWriter.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace Orvanne {

void ByteWriter::WriteBytes(ByteView bytes)
{
    size_t end = _position + bytes.size();
    if (_isFixed) {
        // Checked before anything is copied, so a write that doesn't fit leaves no part of itself
        // behind.
        if (bytes.size() > _buffer.size() - _position) {
            throw std::length_error("The buffer is full");
        }
        std::copy(bytes.begin(), bytes.end(), _buffer.begin() + _position);
    } else if (_position == _own.size()) {
        _own.insert(_own.end(), bytes.begin(), bytes.end());
    } else {
        // With 10 bytes written and the position at 8, 4 more overwrite two and grow the memory to
        // 12.
        _own.resize(std::max(end, _own.size()));
        std::copy(bytes.begin(), bytes.end(), _own.begin() + _position);
    }
    _position = end;
    _length = std::max(_length, end);
}

void ByteWriter::SetPosition(size_t position)
{
    if (position > _length) {
        throw std::out_of_range("Nothing was written there yet");
    }
    _position = position;
}

Bytes ByteWriter::Take()
{
    // With the old position kept, the next write would leave a gap of zeros before it.
    _position = _length = 0;
    return std::exchange(_own, {});
}

} // namespace Orvanne
