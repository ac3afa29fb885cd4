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

} // namespace

std::optional<std::string> SecretStorage::Get(const std::string& name)
{
    auto found = Known().find(name);
    if (found == Known().end()) {
        found = Known().emplace(name, std::nullopt).first;
        Guarded("reading a secret", [&] { found->second = Files::ReadText(Folder() / name); });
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
    Files::WriteText(Folder() / name, secret);
    Known()[name] = std::string(secret);
}

void SecretStorage::Remove(const std::string& name)
{
    Known()[name] = std::nullopt;
    Guarded("removing a secret", [&] { std::filesystem::remove(Folder() / name); });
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
