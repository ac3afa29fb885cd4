/*
 * Checks the record format from both ends: the exact bytes that the writer produces, and what the
 * reader makes of them.
 */
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <gtest/gtest.h>

#include <limits>

namespace Orvanne::Kestrune {
namespace {

TEST(RecordBinary, WritesTheBytesOfTheRecordFormat)
{
    RecordBinaryWriter writer;
    writer.Write("abc");
    writer.WriteNullable(std::nullopt);
    writer.WriteNullable(5);
    writer.Write(Color{1.0f, 0.0f, 0.5f, 1.0f});
    writer.Write(std::vector<int32_t>{7});
    Bytes bytes = writer.Take();
    // In turn: the length 3 with its low byte first, then the text; 0 for no value; 1 and a
    // four-byte 5; four channels, with 0.5 cut to 127; a count of 1 and a four-byte 7.
    EXPECT_EQ(bytes, (Bytes{3, 0, 'a', 'b', 'c', 0, 1, 5, 0, 0, 0, 255, 0, 127, 255, 1, 0, 0, 0, 7, 0, 0, 0}));

    RecordBinaryReader reader(bytes);
    EXPECT_EQ(reader.ReadString(), "abc");
    EXPECT_EQ(reader.ReadNullableInt32(), std::nullopt);
    EXPECT_EQ(reader.ReadNullableInt32(), 5);
    EXPECT_EQ(reader.ReadColor(), (Color{1.0f, 0.0f, 127 / 255.0f, 1.0f}));
    EXPECT_EQ(reader.ReadList<int32_t>(), std::vector<int32_t>{7});
    // All bytes are used up, so the length itself can't be read.
    EXPECT_THROW(reader.ReadString(), ByteError);
}

TEST(RecordBinary, KeepsAFloatInTwoBytes)
{
    constexpr float infinity = std::numeric_limits<float>::infinity();
    // -0.001 is -1.024 steps of 1/1024 and is cut towards zero to -1; 40 wraps around by 64.
    constexpr float cases[][2] = {{1.5f, 1.5f},      {-0.001f, -1 / 1024.0f},
                                  {40.0f, -24.0f},   {infinity, 0.0f},
                                  {-infinity, 0.0f}, {std::numeric_limits<float>::quiet_NaN(), 0.0f}};
    for (auto [written, read] : cases) {
        RecordBinaryWriter writer;
        writer.WriteAsTwoBytes(written);
        EXPECT_EQ(RecordBinaryReader(writer.Written()).ReadTwoBytesFloat(), read) << written;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
