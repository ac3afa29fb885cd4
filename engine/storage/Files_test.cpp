#include "engine/storage/Files.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

TEST(Files, AreReplacedWholeAndReadBack)
{
    std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "Files";
    std::filesystem::path file = folder / "deep" / "a";
    EXPECT_EQ(Files::ReadText(file), std::nullopt);
    for (std::string text : {std::string(100'000, 'x'), std::string("short\0", 6), std::string()}) {
        Files::WriteText(file, text);
        EXPECT_EQ(Files::ReadText(file), text);
    }
    EXPECT_EQ(Files::ReadText(file / "below a file"), std::nullopt);
    EXPECT_THROW(Files::Read(folder), std::system_error);
    EXPECT_THROW(Files::WriteText(file / "below a file", ""), std::system_error);
    std::filesystem::remove_all(folder);
}

} // namespace
} // namespace Orvanne
