/*
 * Checks the XML form of records against an exact text, reads it back, and makes sure that
 * unusable input ends in a JsonError. The two records nest, so that lists, optional records and
 * defaults are covered together.
 */
#include "engine/data/Xml.h"

#include "engine/data/Fields.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

struct Side
{
    bool IsHuman = true;
    // A default that is not empty shows the difference between a missing element, which keeps it,
    // and an empty one, which replaces it.
    std::string Status = "NOT Loaded";
    std::vector<float> Speeds;
    static void Describe(Fields& fields)
    {
        fields("IsHuman", &Side::IsHuman)("Status", &Side::Status)("Speeds", &Side::Speeds);
    }
};

struct Settings
{
    Side Top;
    std::optional<Side> Bottom;
    static void Describe(Fields& fields) { fields("Top", &Settings::Top)("Bottom", &Settings::Bottom); }
};

TEST(Xml, RecordsAreWrittenAndReadBack)
{
    Settings settings;
    settings.Top = {false, "a < b & \"é\"", {1.5f}};
    // The empty text and the empty list must come back empty, although both elements read as null
    // values.
    settings.Bottom = Side{true, "", {}};
    std::string text = ToXml("Settings", settings);
    EXPECT_EQ(text, R"(<?xml version="1.0" encoding="utf-16"?>
<Settings xmlns:xsi="http://www.w3.org/2001/XMLSchema-instance" xmlns:xsd="http://www.w3.org/2001/XMLSchema">
  <Top>
    <IsHuman>false</IsHuman>
    <Status>a &lt; b &amp; "é"</Status>
    <Speeds>
      <Item>1.5</Item>
    </Speeds>
  </Top>
  <Bottom>
    <IsHuman>true</IsHuman>
    <Status />
    <Speeds />
  </Bottom>
</Settings>
)");
    Settings read = FromXml<Settings>(text);
    EXPECT_EQ(ToJson(read), ToJson(settings));
    EXPECT_EQ(FromXml<Settings>("<Settings><Top><IsHuman>true</IsHuman></Top></Settings>").Top.Status, "NOT Loaded");
}

TEST(Xml, RefusesWhatItCannotRead)
{
    std::string deep;
    for (int i = 0; i < 100'000; ++i) {
        deep += "<a>";
    }
    // Tags that don't match, no text at all, elements that are never closed, and well-formed XML
    // with a plain text where the record `Top` belongs: the last one passes the parser and has to
    // fail in the conversion.
    for (const std::string& text :
         {std::string("<a><b></a>"), std::string(), deep, std::string("<Settings><Top>1</Top></Settings>")}) {
        EXPECT_THROW(FromXml<Settings>(text), JsonError);
    }
}

} // namespace
} // namespace Orvanne
