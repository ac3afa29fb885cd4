#include "game/core/UserPreferences.h"

#include "engine/runtime/ProcessState.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// Starts the program anew over the same data.
void Restart()
{
    std::filesystem::path folder = Folders::Data();
    ProcessStateBase::ResetAll();
    Folders::SetData(folder);
}

TEST(UserPreferences, SurviveARestartOnceSaved)
{
    TestWorld world;
    UserPreferences::SetBool("bool", true);
    UserPreferences::SetInt("int", INT32_MIN);
    UserPreferences::SetFloat("float", 2.0f);
    UserPreferences::SetString("empty", "");
    UserPreferences::SetString("text", "Ñandú \"1\"");
    UserPreferences::SetLong("smallest", INT64_MIN);
    UserPreferences::SetLong("largest", INT64_MAX);
    UserPreferences::Save();
    UserPreferences::SetInt("late", 1);
    Restart();

    EXPECT_TRUE(UserPreferences::GetBool("bool"));
    EXPECT_EQ(UserPreferences::GetInt("int"), INT32_MIN);
    EXPECT_EQ(UserPreferences::GetFloat("float"), 2.0f);
    EXPECT_EQ(UserPreferences::GetString("empty"), "");
    EXPECT_EQ(UserPreferences::GetString("text"), "Ñandú \"1\"");
    EXPECT_EQ(UserPreferences::GetLong("smallest"), INT64_MIN);
    EXPECT_EQ(UserPreferences::GetLong("largest"), INT64_MAX);
    EXPECT_EQ(UserPreferences::GetString("largest"), "9223372036854775807");
    EXPECT_FALSE(UserPreferences::HasKey("late"));
}

TEST(UserPreferences, GiveTheDefaultForWhatIsMissingOrOfAnotherKind)
{
    TestWorld world;
    EXPECT_EQ(UserPreferences::GetString("none"), std::nullopt);
    UserPreferences::SetInt("number", 2);
    EXPECT_TRUE(UserPreferences::GetBool("number"));
    EXPECT_EQ(UserPreferences::GetFloat("number", 0.5f), 0.5f);
    EXPECT_EQ(UserPreferences::GetLong("number", 7), 7);
    for (const char* text : {"", "x", "12x", " 12"}) {
        UserPreferences::SetString("text", text);
        EXPECT_EQ(UserPreferences::GetLong("text", 7), 7) << text;
    }
}

TEST(UserPreferences, ADamagedFileIsSetAsideAndReported)
{
    TestWorld world;
    Files::WriteText(Folders::Data() / "preferences.json", "{\"a\": 1");
    EXPECT_EQ(UserPreferences::GetInt("a", 5), 5);
    EXPECT_EQ(world.TakeReports().size(), 1u);
    EXPECT_EQ(Files::ReadText(Folders::Data() / "preferences.json.damaged"), "{\"a\": 1");
}

// The game goes on with what the player has set, and stores it as soon as it can.
TEST(UserPreferences, ADiskThatRefusesIsReported)
{
    TestWorld world;
    std::filesystem::path folder = Folders::Data();
    Files::WriteText(folder, "a file where the folder should be");
    UserPreferences::SetInt("a", 5);
    UserPreferences::Save();
    EXPECT_EQ(world.TakeReports().size(), 1u);
    EXPECT_EQ(UserPreferences::GetInt("a"), 5);
    std::filesystem::remove(folder);
    UserPreferences::Save();
    Restart();
    EXPECT_EQ(UserPreferences::GetInt("a"), 5);
}

} // namespace
} // namespace Orvanne::Kestrune
