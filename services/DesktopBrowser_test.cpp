/*
 * Puts a list with one handler into the test's data folder and points `XDG_DATA_HOME` there, so
 * that lookups find it.
 */
#include "services/DesktopBrowser.h"

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(DesktopBrowser, KnowsWhatOtherProgramsOpen)
{
    TestWorld world;
    setenv("XDG_DATA_HOME", Folders::Data().c_str(), 1);
    Files::WriteText(Folders::Data() / "applications" / "mimeinfo.cache",
                     "[MIME Cache]\nx-scheme-handler/music=player.desktop;\n");
    DesktopBrowser browser;
    EXPECT_TRUE(browser.IsAppInstalled("music:artist:7"));
    // A mere beginning of the scheme, no colon, nothing at all, and an empty scheme.
    for (const char* other : {"mus:artist:7", "music", "", ":"}) {
        EXPECT_FALSE(browser.IsAppInstalled(other)) << other;
    }
    unsetenv("XDG_DATA_HOME");
}

} // namespace
} // namespace Orvanne::Kestrune
