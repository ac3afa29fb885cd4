#pragma once

#include <filesystem>

namespace Orvanne {

/// Where the program finds what it comes with, and where it may write.
class Folders
{
public:
    /// Authored content: the folder `content` of the checkout, or what the environment's TENNIS_CONTENT names.
    static std::filesystem::path Content();
    /// The player's own data; who writes there makes it. TENNIS_DATA names another one.
    static std::filesystem::path Data();
    /// Tests and tools write elsewhere.
    static void SetData(std::filesystem::path folder);
};

} // namespace Orvanne
