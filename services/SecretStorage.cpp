#include "services/SecretStorage.h"

#include "engine/data/Digest.h"
#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

#include <map>

namespace Orvanne::Kestrune {

namespace {

std::map<std::string, std::optional<std::string>>& Known()
{
    static ProcessState<std::map<std::string, std::optional<std::string>>> known;
    return *known;
}

std::filesystem::path Folder()
{
    return Folders::Data() / "secrets";
}

// A player whose disk has damaged one is a stranger to his own account. So each has a copy that can tell whether it is
// whole. It is there only while it says the same: when a secret changes, it goes first and comes last.

std::filesystem::path CopyOf(const std::string& name)
{
    return Folder() / (name + ".copy");
}

std::string Checksum(std::string_view secret)
{
    return HexDigits(Md5(BytesOf(secret)));
}

void KeepCopy(const std::string& name, std::string_view secret)
{
    try {
        Files::WriteText(CopyOf(name), std::string(secret) + "\n" + Checksum(secret));
    } catch (const std::system_error&) {
        // It is kept, only not twice.
    }
}

std::optional<std::string> Read(const std::string& name)
{
    std::optional<std::string> copy = Files::ReadText(CopyOf(name));
    size_t end = copy ? copy->rfind('\n') : std::string::npos;
    if (end != std::string::npos) {
        std::string secret = copy->substr(0, end);
        if (copy->substr(end + 1) == Checksum(secret)) {
            return secret;
        }
    }
    std::optional<std::string> secret = Files::ReadText(Folder() / name);
    if (secret && !copy) {
        KeepCopy(name, *secret); // of a player from before there were copies
    }
    return secret;
}

} // namespace

std::optional<std::string> SecretStorage::Get(const std::string& name)
{
    auto found = Known().find(name);
    if (found == Known().end()) {
        found = Known().emplace(name, std::nullopt).first;
        Guarded("reading a secret", [&] { found->second = Read(name); });
    }
    return found->second;
}

void SecretStorage::Set(const std::string& name, std::string_view secret)
{
    Guarded("storing a secret", [&] { Keep(name, secret); });
    Known()[name] = std::string(secret);
}

void SecretStorage::Keep(const std::string& name, std::string_view secret)
{
    std::filesystem::create_directories(Folder());
    std::filesystem::permissions(Folder(), std::filesystem::perms::owner_all);
    std::filesystem::remove(CopyOf(name));
    Files::WriteText(Folder() / name, secret);
    Known()[name] = std::string(secret);
    KeepCopy(name, secret);
}

void SecretStorage::Remove(const std::string& name)
{
    Known()[name] = std::nullopt;
    Guarded("removing a secret", [&] {
        std::filesystem::remove(CopyOf(name));
        std::filesystem::remove(Folder() / name);
    });
}

std::string SecretStorage::MakePassword()
{
    std::string password;
    for (uint8_t byte : SecureRandom(16)) {
        password += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
    }
    return password;
}

} // namespace Orvanne::Kestrune
