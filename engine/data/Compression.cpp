/*
 * Packs and unpacks whole blocks of memory as gzip, through zlib. Packing takes a single call into
 * a buffer of sufficient size; unpacking can't know the size beforehand and grows its result up to
 * the caller's limit.
 */
#include "engine/data/Compression.h"

#include <zlib.h>

#include <algorithm>

namespace Orvanne {

namespace {

// The largest window, and 16 more to ask zlib for a gzip header and checksum.
constexpr int GzipWindow = 15 + 16;

z_stream StreamOver(ByteView data)
{
    z_stream stream{};
    stream.next_in = const_cast<Bytef*>(data.data());
    stream.avail_in = static_cast<uInt>(data.size());
    return stream;
}

} // namespace

Bytes Compression::Compress(ByteView data, int level)
{
    z_stream stream = StreamOver(data);
    if (deflateInit2(&stream, std::clamp(level, 0, 9), Z_DEFLATED, GzipWindow, 9, Z_DEFAULT_STRATEGY) != Z_OK) {
        throw CompressionError("Cannot compress");
    }
    Bytes result(deflateBound(&stream, stream.avail_in));
    stream.next_out = result.data();
    stream.avail_out = static_cast<uInt>(result.size());
    deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    deflateEnd(&stream);
    return result;
}

Bytes Compression::Decompress(ByteView data, size_t limit)
{
    z_stream stream = StreamOver(data);
    if (inflateInit2(&stream, GzipWindow) != Z_OK) {
        throw CompressionError("Cannot decompress");
    }
    Bytes result;
    int status = Z_OK;
    while (status == Z_OK) {
        // 100 bytes with a limit of 1000 get room for 400, then 800, then 1000. When that is full
        // too, `inflate` can't go on and its status ends the loop.
        result.resize(std::min(std::max(result.size() * 2, data.size() * 4), limit));
        // Growing may have moved the memory, so the pointer is set anew each time.
        stream.next_out = result.data() + stream.total_out;
        stream.avail_out = static_cast<uInt>(result.size() - stream.total_out);
        status = inflate(&stream, Z_NO_FLUSH);
    }
    result.resize(stream.total_out);
    inflateEnd(&stream);
    // Data that was cut off, is damaged or exceeds the limit never reaches the stream's end.
    if (status != Z_STREAM_END) {
        throw CompressionError("The compressed data is damaged or too large");
    }
    return result;
}

} // namespace Orvanne
