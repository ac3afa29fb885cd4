/*
 * Tests the number range, the timestamp editor, the name validator and the line limit inside
 * loaded scenes. Each test has Load write a small scene file with one component and the fields it
 * needs, then types through the TextInput events as a player would and compares what the fields
 * show afterwards. For the range and the time, editing has to end before a result is read, since
 * they correct their fields only then.
 */
#include "engine/data/DateTime.h"
#include "engine/data/Utf8.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/text/CustomInputField.h"
#include "game/ui/fields/TimestampEditBox.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// A document of its own, and somebody who writes into its fields.
class FieldsTest : public testing::Test
{
protected:
    FieldsTest()
    {
        std::filesystem::create_directories(Folders::Data() / "content");
        std::filesystem::create_directory_symlink(Folders::Content() / "ui", Folders::Data() / "content/ui");
        // The variable belongs to the whole process, which is why the destructor takes it back.
        setenv("TENNIS_CONTENT", (Folders::Data() / "content").c_str(), 1);
    }
    ~FieldsTest() override { unsetenv("TENNIS_CONTENT"); }

    void Load(const std::string& component, std::initializer_list<const char*> fields)
    {
        std::string children;
        for (const char* name : fields) {
            children += (children.empty() ? "" : ", ") + std::string(R"({"name": ")") + name +
                        R"(", "Box": {}, "CustomInputField": {}, "WrittenText": {}})";
        }
        Files::WriteText(Folders::Data() / "content/Fields.json", R"({"objects": [{"name": "Fields", "Box": {}, )" +
                                                                      component + R"(, "children": [)" + children +
                                                                      "]}]}");
        object = &SceneDocument::Create("Fields.json");
    }
    CustomInputField& Field(const char* name) const { return *object->Child(name)->Get<CustomInputField>(); }
    std::string Write(const char* name, const std::string& text) const
    {
        Field(name).ActivateInputField();
        // The old text has to go first: 30 written over 100 is expected to read 30.
        TextInput::Pressed_E.Invoke({TextInput::Key::Back});
        TextInput::Written_E.Invoke(text);
        Field(name).DeactivateInputField();
        return Field(name).Text();
    }

    TestWorld world;
    SceneObject* object = nullptr;
};

TEST_F(FieldsTest, ARangeStaysInOrder)
{
    Load(R"("RangeField": {})", {"Min", "Max"});
    EXPECT_EQ(Write("Max", "150"), "100");
    EXPECT_EQ(Write("Max", "30"), "30");
    // The minus is refused, so 40 is left. That lies above the 30 in Max, which is raised to 40.
    EXPECT_EQ(Write("Min", "-40"), "40") << "only digits";
    EXPECT_EQ(Field("Max").Text(), "40");
    EXPECT_EQ(Write("Max", "5"), "5");
    EXPECT_EQ(Field("Min").Text(), "5");
    // Too large for 32 bits, so it counts as no number and Max is emptied, not clamped to 100.
    EXPECT_EQ(Write("Max", "99999999999"), "");
}

TEST_F(FieldsTest, ATimeStaysOnTheCalendar)
{
    Load(R"("TimestampEditBox": {})", {"Year", "Month", "Day", "Hour", "Minute"});
    auto& box = *object->Get<TimestampEditBox>();
    int changes = 0;
    box.ValueChanged.Add([&](int64_t) { ++changes; }).LetStay();
    box.SetValue(DateTime(2024, 1, 31, 9, 5, 7).Milliseconds());
    EXPECT_EQ(Field("Minute").Text(), "05");
    // January 31 becomes February 29, as 2024 is a leap year; the seconds stay.
    Write("Month", "2");
    EXPECT_EQ(DateTime::FromMilliseconds(box.Value()), DateTime(2024, 2, 29, 9, 5, 7));
    EXPECT_EQ(Write("Minute", "75"), "59");
    EXPECT_EQ(Write("Hour", ""), "09") << "nothing written: the old one comes back";
    EXPECT_EQ(Write("Year", "0"), "2024");
    // Only the month and the minute count: setting the value from code, the empty hour and the
    // year 0 raise nothing.
    EXPECT_EQ(changes, 2);
}

TEST_F(FieldsTest, NamesAreWrittenInTheirOwnScript)
{
    Load(R"("CustomInputField": {}, "WrittenText": {}, "NameValidator": {})", {});
    auto& name = *object->Get<CustomInputField>();
    name.ActivateInputField();
    TextInput::Written_E.Invoke(" Анна🎾 إيما नीना");
    EXPECT_EQ(name.Text(), "Анна إيما नीना");
    TextInput::Written_E.Invoke("1234567890");
    // The 14 characters kept above leave room for six of the ten digits.
    EXPECT_EQ(DecodeUtf8(name.Text()).characters.size(), 20u);
    name.SetText("Bo");
    EXPECT_EQ(name.Text(), "Bo");
}

TEST_F(FieldsTest, WhatDoesntFitIntoItsLinesIsCutWhoeverWritesIt)
{
    Load(R"("Canvas": {}, "CustomInputField": {"lines": "MultiLineNewline", "lineLimit": 2}, "WrittenText": {})", {});
    auto& field = *object->Get<CustomInputField>();
    field.SetText("one\ntwo\nthree");
    EXPECT_EQ(field.Text(), "one\ntwo");
    field.SetText("");
    field.ActivateInputField();
    TextInput::Written_E.Invoke("one\ntwo\nthree");
    EXPECT_EQ(field.Text(), "one\ntwo");
}

} // namespace
} // namespace Orvanne::Kestrune
