#include "game/localization/LocalizationManager.h"

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(LocalizationManager, FindsTextsInAllTablesAndReportsABrokenOne)
{
    TestWorld world;
    std::filesystem::path content = Folders::Data() / "content";
    setenv("TENNIS_CONTENT", content.c_str(), 1);
    Files::WriteText(content / "localization/Main.EN.xml", "<t><s name='ordsfx.nth'>th</s><s name='ordsfx.2nd'>nd</s></t>");
    Files::WriteText(content / "localization/Club.EN.xml", "<t><s name='ordsfx.nth'>later</s><s name='won'>{0} won</s></t>");
    Files::WriteText(content / "localization/Errors.EN.xml", "<t><s name='lost'>");
    EXPECT_EQ(LocalizationManager::Format("won", "Ann"), "Ann won");
    EXPECT_EQ(LocalizationManager::Text("none"), "none null");
    EXPECT_EQ(world.TakeReports().size(), 1u);
    for (int number : {11, 12, 13, 112, 20}) {
        EXPECT_EQ(LocalizationManager::GetOrdinalSuffix(number), "th") << number;
    }
    EXPECT_EQ(LocalizationManager::GetOrdinalSuffix(122), "nd");
    unsetenv("TENNIS_CONTENT");
}

} // namespace
} // namespace Orvanne::Kestrune
