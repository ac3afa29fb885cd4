#pragma once

#include "engine/data/Bytes.h"

#include <bit>
#include <type_traits>

namespace Orvanne {

static_assert(std::endian::native == std::endian::little, "Numbers are copied as they stand in memory");

/// Writes numbers with their lowest byte first: into memory that grows, or into a buffer that keeps its size.
class ByteWriter
{
public:
    ByteWriter() = default;
    explicit ByteWriter(size_t capacity) { _own.reserve(capacity); }
    /// Writing past the buffer's end throws `std::length_error`.
    explicit ByteWriter(std::span<uint8_t> buffer) : _buffer(buffer), _isFixed(true) {}

    /// A bool takes one byte.
    template <class T>
    requires std::is_arithmetic_v<T> || std::is_enum_v<T>
    void Write(T value) { WriteBytes({reinterpret_cast<const uint8_t*>(&value), sizeof value}); }
    void WriteBytes(ByteView bytes);

    /// Where the next write goes. May be set back, to fill in what was not known before.
    size_t Position() const { return _position; }
    void SetPosition(size_t position);
    size_t Length() const { return _length; }

    /// Everything that was written.
    ByteView Written() const { return {_isFixed ? _buffer.data() : _own.data(), _length}; }
    /// Hands the grown memory over and starts anew.
    Bytes Take();

private:
    Bytes _own;
    std::span<uint8_t> _buffer;
    size_t _position = 0;
    size_t _length = 0;
    bool _isFixed = false;
};

} // namespace Orvanne
