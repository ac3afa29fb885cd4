/*
 * Checks the conversions at their rounding and size limits, and that log texts reach telemetry in
 * escaped form.
 */
#include "game/core/ConvertUtility.h"

#include "engine/testing/TestWorld.h"
#include "game/core/Log.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(ConvertUtility, PacksColours)
{
    int32_t packed = ConvertUtility::Color2Int({1.0f, 0.5f, 0.0f, 1.0f});
    // From the top byte down: alpha ff, blue 00, green 7f, red ff. Half green is truncated, so it
    // comes back as 127/255.
    EXPECT_EQ(static_cast<uint32_t>(packed), 0xff007fffu);
    EXPECT_EQ(ConvertUtility::int2Color(packed), (Color{1.0f, 127 / 255.0f, 0.0f, 1.0f}));
}

TEST(ConvertUtility, WritesSizesAndRomanNumbers)
{
    EXPECT_EQ(ConvertUtility::BytesToString(1024), "1024B");
    EXPECT_EQ(ConvertUtility::BytesToString(1048576), "1024.0KB");
    EXPECT_EQ(ConvertUtility::BytesToString(1048577), "1.0MB");
    EXPECT_EQ(ConvertUtility::ToRomanNumber(1994), "MCMXCIV");
    EXPECT_EQ(ConvertUtility::ToRomanNumber(0), "");
}

TEST(Log, WritesTheTextPlainAndTellsTelemetryTheEscapedOne)
{
    TestWorld world;
    std::string telemetry;
    Subscription heard = Log::Sent_E.Add([&](LogEvent type, const std::string& code, const std::string& value) {
        telemetry += EnumName(type) + "|" + code + "|" + value + "\n";
    });
    // Escaping covers the inserted values too, as "<skin>" shows. Both brackets become blanks,
    // hence the two before the 2 and one after it.
    Log::WriteWarning(LogCategory::Shop, "{0} & [{1}]", "<skin>", 2);
    Log::WriteAndSend(LogEvent::clan, "Join", "a & b");
    // Only the warning is reported; WriteAndSend reaches telemetry alone.
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"Shop: <skin> & [2]"});
    EXPECT_EQ(telemetry, "logging|Shop|&lt;skin&gt; &amp;  2 \nclan|Join|a & b\n");
}

} // namespace
} // namespace Orvanne::Kestrune
