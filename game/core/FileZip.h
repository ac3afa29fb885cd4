#pragma once

#include "engine/data/Compression.h"

namespace Orvanne::Kestrune {

/// How uploaded and downloaded files are packed.
class FileZip
{
public:
    static Bytes Compress(ByteView data) { return Compression::Compress(data); }
    /// Files from before they were packed pass through unchanged. Throws `CompressionError` for damaged ones.
    static Bytes Decompress(ByteView data)
    {
        return Compression::IsCompressed(data) ? Compression::Decompress(data) : Bytes(data.begin(), data.end());
    }
};

} // namespace Orvanne::Kestrune
