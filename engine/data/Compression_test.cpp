/*
 * Packs contents of several kinds and sizes and expects them back unchanged, then expects
 * `CompressionError` for a limit one byte too small, a missing last byte and a flipped bit.
 */
#include "engine/data/Compression.h"

#include "engine/data/Digest.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

TEST(Compression, GivesBackWhatWentInAndNoticesDamage)
{
    Bytes data(100'000, 7);
    for (size_t i = 0; i < 5'000; ++i) {
        data[i * 3] = static_cast<uint8_t>(i * i >> 3);
    }
    for (const Bytes& content : {data, Bytes(1'000'000, 0), Bytes(), Bytes{1}, SecureRandom(3'000)}) {
        Bytes packed = Compression::Compress(content);
        ASSERT_TRUE(Compression::IsCompressed(packed));
        EXPECT_EQ(Compression::Decompress(packed), content);
    }

    Bytes packed = Compression::Compress(data);
    // The limit is inclusive: 100,000 bytes pass where 100,000 are allowed, and 99,999 throw.
    EXPECT_EQ(Compression::Decompress(packed, data.size()), data);
    EXPECT_THROW(Compression::Decompress(packed, data.size() - 1), CompressionError);
    Bytes cut(packed.begin(), packed.end() - 1);
    EXPECT_THROW(Compression::Decompress(cut), CompressionError);
    packed[packed.size() / 2] ^= 1;
    EXPECT_THROW(Compression::Decompress(packed), CompressionError);
}

} // namespace
} // namespace Orvanne
