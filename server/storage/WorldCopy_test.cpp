/*
 * Checks when a world file gives way to its copy and when it stays. Each test gets a folder with a
 * real database of one player, whose Coins tell the states of the world apart. The tests change
 * file or copy directly on the disk, call Restore, and then look at its report and at what the
 * file holds.
 */
#include "server/storage/WorldCopy.h"

#include "engine/storage/Files.h"
#include "server/accounts/Secrets.h"
#include "server/storage/Tables.h"

#include <future>
#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

class WorldCopyTest : public testing::Test
{
protected:
    WorldCopyTest()
    {
        std::filesystem::create_directories(_folder);
        Database world(File.string());
        PrepareTables(world);
        world.Run("INSERT INTO players (id, version, name, rating, level, league, flag, win_rate, document, notes) "
                  "VALUES ('lena', 1, '', 0, 0, 0, '', 0, '{\"Coins\":1}', '{}')");
    }
    ~WorldCopyTest() override { std::filesystem::remove_all(_folder); }

    // Opens the database for this one statement, so that no connection is left when a test
    // overwrites or restores the file. There is one player, hence no WHERE.
    void Win(const std::string& document) { Database(File.string()).Run("UPDATE players SET document = ?", document); }
    std::string Document() { return *Database(File.string()).Find<std::string>("SELECT document FROM players"); }

private:
    // Must stay above File, Copy and World: members are initialised in the order of their
    // declaration, and those are made from it.
    const std::filesystem::path _folder =
        std::filesystem::temp_directory_path() / ("tennis-copy-" + Secrets::NewToken().substr(0, 12));

protected:
    const std::filesystem::path File = _folder / "world.db";
    const std::filesystem::path Copy = _folder / "world.db.copy";
    WorldCopy World{File};
};

/// What was written last lies in a log beside the file. Without that the file is whole, and older.
TEST_F(WorldCopyTest, BringsBackWhatACrashHasTaken)
{
    World.Make();
    std::string old = *Files::ReadText(File);
    Win(R"({"Coins":2})");
    World.Make();
    Files::WriteText(File, old);
    // WriteText has just made the file the later one, so the copy's time has to be moved past it.
    std::filesystem::last_write_time(Copy, std::chrono::file_clock::now()); // a crash leaves the file untouched
    EXPECT_NE(World.Restore(), "");
    EXPECT_EQ(Document(), R"({"Coins":2})");

    Win(R"({"Coins":3})");
    EXPECT_EQ(World.Restore(), "");
    EXPECT_EQ(Document(), R"({"Coins":3})") << "the copy is older";

    // Now the file is the later one but lacks a table, so the copy with 2 coins wins although it
    // is older.
    Database(File.string()).RunScript("DROP TABLE chores"); // it is back at the midst of its first start
    EXPECT_NE(World.Restore(), "");
    EXPECT_EQ(Document(), R"({"Coins":2})");
}

TEST_F(WorldCopyTest, AnOlderFileThatSomebodyPutsBackIsPlayedOn)
{
    World.Make();
    std::string old = *Files::ReadText(File);
    Win(R"({"Coins":2})");
    World.Make();
    std::this_thread::sleep_for(std::chrono::milliseconds(20)); // the disk's clock is no finer
    Files::WriteText(File, old);
    std::filesystem::last_write_time(File, std::chrono::file_clock::now() - std::chrono::hours(24)); // as `cp -a` does
    EXPECT_EQ(World.Restore(), "");
    EXPECT_EQ(Document(), R"({"Coins":1})");
}

TEST_F(WorldCopyTest, WhatTheDiskCantReadStaysForAnotherDay)
{
    // The second round shows that a new loss gets a number of its own and leaves "….lost1" as it
    // was.
    for (const char* round : {"1", "2"}) {
        for (const auto& file : {File, Copy}) {
            Files::WriteText(file, file.string() + round);
        }
        EXPECT_NE(World.Restore(), "");
        EXPECT_FALSE(std::filesystem::exists(File));
    }
    for (const char* round : {"1", "2"}) {
        for (const auto& file : {File, Copy}) {
            EXPECT_EQ(Files::ReadText(file.string() + ".lost" + round), file.string() + round);
        }
    }
}

TEST_F(WorldCopyTest, ADamagedFileNeverTakesTheOthersPlace)
{
    World.Make();
    // The database itself can be read here; it is the player's document that is no JSON.
    Win(R"({"Coins":#)");
    EXPECT_THROW(World.Make(), DamagedDatabase);
    EXPECT_NE(World.Restore(), "");
    EXPECT_EQ(Document(), R"({"Coins":1})");

    // The copy is later, and damaged.
    std::string old = *Files::ReadText(File);
    World.Make();
    Files::WriteText(File, old);
    // This write makes the copy the later one, so its time alone would speak for it.
    Database(Copy.string()).Run("UPDATE players SET notes = '{'");
    EXPECT_EQ(World.Restore(), "");
    EXPECT_EQ(Document(), R"({"Coins":1})");

    // Nobody knows its tables any more.
    Database(Copy.string()).RunScript("ALTER TABLE players RENAME notes TO nodes");
    EXPECT_EQ(World.Restore(), "");
    EXPECT_EQ(Document(), R"({"Coins":1})");
}

TEST_F(WorldCopyTest, ComesBackOnceForTwoGamesThatBeginTogether)
{
    World.Make();
    for (int round = 0; round < 10; ++round) {
        std::filesystem::resize_file(File, std::filesystem::file_size(File) / 2);
        // Has a WorldCopy of its own, as a second program would.
        auto begin = [&] { return !WorldCopy(File).Restore().empty(); };
        auto other = std::async(std::launch::async, begin);
        // Exactly one of the two may report: two reports would mean that it came back twice, none
        // that nobody did it.
        EXPECT_NE(begin(), other.get());
        EXPECT_EQ(Document(), R"({"Coins":1})");
    }
}

} // namespace
} // namespace Orvanne::Kestrune
