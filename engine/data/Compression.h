#pragma once

#include "engine/data/Bytes.h"

#include <stdexcept>

namespace Orvanne {

struct CompressionError final : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// The gzip format: it is known by its first bytes and notices damage. Safe from any thread.
class Compression
{
public:
    /// `level`: 0 (fast) to 9 (small).
    static Bytes Compress(ByteView data, int level = 9);
    static bool IsCompressed(ByteView data)
    {
        return data.size() > 2 && data[0] == 0x1f && data[1] == 0x8b && data[2] == 8;
    }
    /// Throws `CompressionError` for damaged data, and when a small file would fill the memory.
    static Bytes Decompress(ByteView data, size_t limit = size_t{1} << 28);
};

} // namespace Orvanne
