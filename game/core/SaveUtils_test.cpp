/*
 * Writes, reads and lists files in a temporary data folder that is removed at the end, since the
 * test begins by expecting no files there.
 */
#include "game/core/SaveUtils.h"

#include "engine/storage/Folders.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(SaveUtils, ReplacesFilesWholeAndListsThemByTheirEnd)
{
    std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "SaveUtils";
    Folders::SetData(folder);
    EXPECT_TRUE(SaveUtils::GetBytes("/Records/a.rec").empty());
    EXPECT_TRUE(SaveUtils::GetFileNames("/Records/", "rec").empty());
    // The second write must replace the first; 0 and 255 show that bytes pass unchanged.
    for (uint8_t value : {1, 2}) {
        SaveUtils::SaveBytes("/Records/a.rec", std::vector<uint8_t>{value, 0, 255});
    }
    // Ends otherwise, so the listing must leave it out.
    SaveUtils::SaveBytes("/Records/b.txt", {});
    EXPECT_EQ(SaveUtils::GetBytes("/Records/a.rec"), (std::vector<uint8_t>{2, 0, 255}));
    EXPECT_EQ(SaveUtils::GetFileNames("/Records/", "rec"),
              std::vector<std::string>{(folder / "Records" / "a.rec").string()});
    std::filesystem::remove_all(folder);
    Folders::SetData({});
}

} // namespace
} // namespace Orvanne::Kestrune
