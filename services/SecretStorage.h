#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// Passwords and tokens, apart from the settings: a folder that only this user of the machine can open. Each is on the
/// disk when the call returns.
class SecretStorage
{
public:
    static std::optional<std::string> Get(const std::string& name);
    /// A disk that refuses is reported, and the secret then lasts as long as the program.
    static void Set(const std::string& name, std::string_view secret);
    /// Throws then, as `Files` does, and has changed nothing: without this one the player would be lost.
    static void Keep(const std::string& name, std::string_view secret);
    static void Remove(const std::string& name);

    /// A new one of 128 bits that nobody can guess.
    static std::string MakePassword();
};

} // namespace Orvanne::Kestrune
