#pragma once

#include "engine/data/Bytes.h"

#include <cstring>
#include <stdexcept>
#include <type_traits>

namespace Orvanne {

/// The bytes end before what should be there, or say that more follows than there is.
struct ByteError final : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// Reads what a `ByteWriter` wrote. Bytes come from files and from the network: every read is checked.
class ByteReader
{
public:
    /// The bytes must outlive the reader.
    explicit ByteReader(ByteView bytes) : _bytes(bytes) {}

    template <class T>
    requires std::is_arithmetic_v<T> || std::is_enum_v<T> T Read()
    {
        ByteView bytes = ReadBytes(sizeof(T));
        if constexpr (std::is_same_v<T, bool>) {
            return bytes[0] != 0;
        } else {
            T value;
            std::memcpy(&value, bytes.data(), sizeof value);
            return value;
        }
    }
    /// Points into the bytes that are read.
    ByteView ReadBytes(size_t count);
    /// The 32-bit number of elements that follow, each at least `bytesEach` long.
    size_t ReadCount(size_t bytesEach = 1);

    size_t Position() const { return _position; }
    void SetPosition(size_t position);
    size_t Length() const { return _bytes.size(); }
    size_t Remaining() const { return _bytes.size() - _position; }

private:
    ByteView _bytes;
    size_t _position = 0;
};

} // namespace Orvanne
