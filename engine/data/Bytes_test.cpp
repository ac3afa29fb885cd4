/*
 * Checks writer and reader against each other and against exact bytes, and that both refuse to go
 * beyond their bounds.
 */
#include "engine/data/ByteReader.h"
#include "engine/data/ByteWriter.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

TEST(Bytes, AreReadBackAsTheyWereWritten)
{
    ByteWriter writer;
    writer.Write(int32_t{0}); // the length, known later
    writer.Write(true);
    writer.Write(uint16_t{0x1234});
    writer.Write(-2.5f);
    // Going back changes the position but not the length, which stays 4 + 1 + 2 + 4 = 11.
    writer.SetPosition(0);
    writer.Write(static_cast<int32_t>(writer.Length()));
    Bytes bytes = writer.Take();
    // Spelled out, so that a mistake made alike in writer and reader would still show. The lowest
    // byte comes first: 0x1234 stands as 0x34, 0x12.
    EXPECT_EQ(bytes, (Bytes{11, 0, 0, 0, 1, 0x34, 0x12, 0, 0, 0x20, 0xc0}));

    ByteReader reader(bytes);
    EXPECT_EQ(reader.Read<int32_t>(), 11);
    EXPECT_TRUE(reader.Read<bool>());
    EXPECT_EQ(reader.Read<uint16_t>(), 0x1234);
    EXPECT_EQ(reader.Read<float>(), -2.5f);
    EXPECT_THROW(reader.Read<uint8_t>(), ByteError);
}

TEST(Bytes, AFixedBufferNeitherGrowsNorOverflows)
{
    uint8_t buffer[6] = {};
    ByteWriter writer{std::span<uint8_t>(buffer)};
    writer.Write(int32_t{1});
    // Only two bytes are left. The failed write must not move the position, or the next one would
    // not land at byte 4.
    EXPECT_THROW(writer.Write(int32_t{2}), std::length_error);
    writer.Write(int16_t{3});
    EXPECT_EQ(writer.Written().size(), 6u);
    EXPECT_EQ(buffer[4], 3);
}

TEST(Bytes, ACountThatPromisesTooMuchIsRefused)
{
    // The 8 bytes that follow hold two elements of 4, so 3 is the first count too many; the others
    // try the sign and the largest number.
    for (int32_t count : {-1, 3, INT32_MAX}) {
        ByteWriter writer;
        writer.Write(count);
        writer.Write(int64_t{0});
        EXPECT_THROW(ByteReader(writer.Written()).ReadCount(4), ByteError) << count;
    }
}

} // namespace
} // namespace Orvanne
