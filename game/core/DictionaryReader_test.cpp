/*
 * Checks how one parsed document reads through the static getters: a missing key yields the
 * caller's default, null yields zero or none, and a present value is either converted or refused.
 */
#include "game/core/DictionaryReader.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

enum class Spin
{
    Flat,
    Top,
    Back
};

TEST(DictionaryReader, TellsMissingNullAndPresentApart)
{
    Json document =
        Json::Parse(R"({"null":null,"low":2.5,"high":3.5,"text":" 12 ","yes":"TRUE","spin":"Back","odd":7,"list":[]})");
    const JsonDictionary& d = *document.AsDictionary();

    EXPECT_EQ(DictionaryReader::ReadInt(d, "none", 9), 9);
    EXPECT_EQ(DictionaryReader::ReadInt(d, "null", 9), 0);
    // Halves go to the even neighbour: 2.5 becomes 2 here and 3.5 becomes 4 below, so rounding
    // halves up would fail this pair.
    EXPECT_EQ(DictionaryReader::ReadInt(d, "low"), 2);
    EXPECT_EQ(DictionaryReader::ReadInt(d, "high"), 4);
    EXPECT_EQ(DictionaryReader::ReadInt(d, "text"), 12);
    EXPECT_EQ(DictionaryReader::ReadString(d, "low"), "2.5");
    EXPECT_TRUE(DictionaryReader::ReadBool(d, "yes"));

    EXPECT_EQ(DictionaryReader::ReadNullableInt(d, "none", 9), 9);
    EXPECT_EQ(DictionaryReader::ReadNullableInt(d, "null", 9), std::nullopt);
    EXPECT_EQ(DictionaryReader::ReadNullableInt(d, "high", 9), 4);

    EXPECT_EQ(DictionaryReader::ReadEnum<Spin>(d, "spin"), Spin::Back);
    // A number needs no matching enumerator: 7 lies past Back, which is 2, and is still taken. An
    // unknown name throws instead.
    EXPECT_EQ(DictionaryReader::ReadEnum<Spin>(d, "odd"), static_cast<Spin>(7));
    EXPECT_THROW(DictionaryReader::ReadEnum<Spin>(d, "yes"), JsonError);
    EXPECT_THROW(DictionaryReader::ReadInt(d, "list"), JsonError);
    EXPECT_EQ(DictionaryReader::ReadDictionary(d, "list"), nullptr);
    EXPECT_NE(DictionaryReader::ReadList(d, "list"), nullptr);
}

} // namespace
} // namespace Orvanne::Kestrune
