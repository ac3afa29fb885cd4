/*
 * Damages a stored secret or its copy in several ways, and checks that a restarted program still
 * reads the right value.
 */
#include "services/SecretStorage.h"

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// After a restart of the program.
std::optional<std::string> ReadAnew(const std::string& name)
{
    std::filesystem::path data = Folders::Data();
    // Empties what `SecretStorage` remembers, so that `Get` has to go to the disk. The data folder
    // is carried across, or it would look elsewhere.
    ProcessStateBase::ResetAll();
    Folders::SetData(data);
    return SecretStorage::Get(name);
}

TEST(SecretStorage, OutlivesDamageToEitherFile)
{
    TestWorld world;
    std::filesystem::path folder = Folders::Data() / "secrets";
    for (const char* damaged : {"password", "password.copy"}) {
        for (const char* left : {"", "the sec", "something else"}) {
            // An earlier secret comes first, so that a copy left over from it would show up as
            // "the first one".
            SecretStorage::Set("password", "the first one");
            SecretStorage::Set("password", "the secret");
            Files::WriteText(folder / damaged, left);
            EXPECT_EQ(ReadAnew("password"), "the secret") << damaged << ": " << left;
        }
    }
    std::filesystem::remove(folder / "password.copy"); // an older player has none
    EXPECT_EQ(ReadAnew("password"), "the secret");
    // This works only because the read before has made a new copy: the damaged file alone would
    // give "the sec".
    Files::WriteText(folder / "password", "the sec");
    EXPECT_EQ(ReadAnew("password"), "the secret");
    SecretStorage::Remove("password");
    EXPECT_EQ(ReadAnew("password"), std::nullopt);
}

} // namespace
} // namespace Orvanne::Kestrune
