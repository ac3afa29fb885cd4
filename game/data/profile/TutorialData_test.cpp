/*
 * Runs the move from device to profile on three stored records and checks the hints, the settings,
 * the dirty mark and the number of reports.
 */
#include "game/data/profile/TutorialData.h"

#include "engine/testing/TestWorld.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(TutorialData, MovesFromTheDeviceIntoTheProfileOnce)
{
    struct Case
    {
        const char* stored;
        int previousVersion;
        bool isMoved;
        // Where the record isn't moved this is 0, as the new profile has it, and not the 20 with
        // which TutorialData starts.
        int matchesToRate;
        bool isReported;
    };
    // The last version that moves, the first that doesn't, and a broken record, which still brings
    // the settings over and marks the hints dirty.
    for (const Case& test : {Case{R"({"DisabledSteps": [12, 250], "MatchesCountToRate": 31})", 45, true, 31, false},
                             {R"({"MatchesCountToRate": 31})", 46, false, 0, false},
                             {"{", 45, true, 0, true}}) {
        SCOPED_TRACE(test.stored);
        TestWorld world;
        UserPreferences::SetString("tutorial.p1", test.stored);
        UserPreferences::SetInt("settings.assistantactive", 0);
        PlayerData player;
        player.ID = "p1";
        player.Hints.DisabledSteps = {5};
        TutorialData::SyncWithUserPreferences(test.previousVersion, player);
        EXPECT_EQ(player.Hints.IsDirty, test.isMoved);
        EXPECT_EQ(player.Hints.Settings.IsAssistantEnabled, !test.isMoved);
        EXPECT_EQ(player.Hints.MatchesCountToRate, test.matchesToRate);
        // Of the three records only the first expects 31, and only that one names step 250.
        EXPECT_EQ(player.Hints.DisabledSteps.contains(250), test.matchesToRate == 31);
        EXPECT_TRUE(player.Hints.DisabledSteps.contains(5));
        EXPECT_EQ(world.TakeReports().size(), test.isReported ? 1u : 0u);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
