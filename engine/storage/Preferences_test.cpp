#include "engine/storage/Preferences.h"

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

struct PreferencesTest : testing::Test
{
    TestWorld world;
    std::filesystem::path file = Folders::Data() / "preferences.json"; // goes with the world
};

TEST_F(PreferencesTest, TwoProgramsKeepEachOthersChanges)
{
    Preferences first(file);
    first.Set("old", 1);
    first.Set("gone", 1);
    first.Save();
    Preferences second(file);
    first.Set("sound", 0.5f);
    first.Remove("gone");
    second.Set("language", std::string("ES"));
    second.Set("old", 2);
    first.Save();
    second.Save();
    Preferences after(file);
    EXPECT_EQ(*after.Find<float>("sound"), 0.5f);
    EXPECT_EQ(*after.Find<std::string>("language"), "ES");
    EXPECT_EQ(*after.Find<int32_t>("old"), 2);
    EXPECT_FALSE(after.Contains("gone"));
    EXPECT_TRUE(second.Contains("sound"));
}

TEST_F(PreferencesTest, TheFirstDamagedFileIsKept)
{
    for (const char* text : {"{\"wins\": 12", "{"}) {
        Files::WriteText(file, text);
        Preferences damaged(file);
        damaged.Set("a", 1);
        damaged.Save();
        EXPECT_EQ(world.TakeReports().size(), 1u);
        EXPECT_TRUE(Preferences(file).Contains("a"));
    }
    EXPECT_EQ(Files::ReadText(file.string() + ".damaged"), "{\"wins\": 12");
}

TEST_F(PreferencesTest, WhatCannotBeReadIsNotReplaced)
{
    std::filesystem::create_directories(file / "something");
    Preferences unread(file);
    EXPECT_EQ(world.TakeReports().size(), 1u);
    unread.Set("a", 1);
    EXPECT_THROW(unread.Save(), std::system_error);
    EXPECT_TRUE(std::filesystem::exists(file / "something"));
    std::filesystem::remove_all(file);
    unread.Save();
    EXPECT_TRUE(Preferences(file).Contains("a"));
}

} // namespace
} // namespace Orvanne
