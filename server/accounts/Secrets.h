#pragma once

#include <string>
#include <string_view>

namespace Orvanne::Kestrune::Secrets {

/// 32 random bytes, as digits: for sessions, salts, ids and files.
std::string NewToken();
/// What is kept of a token. Nobody can guess one, so a plain hash is enough.
std::string HashOfToken(std::string_view token);

/// scrypt. `cost`: a power of two; twice as much takes twice the time.
std::string HashOfPassword(std::string_view password, std::string_view salt, int cost);
/// In the same time, whatever differs.
bool AreEqual(std::string_view a, std::string_view b);

} // namespace Orvanne::Kestrune::Secrets
