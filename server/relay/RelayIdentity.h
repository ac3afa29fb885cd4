#pragma once

#include <memory>
#include <string>
#include <string_view>

struct evp_pkey_st;
struct ssl_ctx_st;

namespace Orvanne::Kestrune {

/// By what games recognise the relay. It follows from the key that only the relay and the game's server know: so the
/// server can tell games, with their tickets, whom to believe, and nobody has to care for certificates.
class RelayIdentity
{
public:
    /// Throws when the key is too short to keep anybody out.
    explicit RelayIdentity(std::string_view key);

    /// For `SecureSocket`.
    std::string PublicKey() const;
    /// Connections made with it prove it.
    void Use(ssl_ctx_st* context) const;

private:
    std::shared_ptr<evp_pkey_st> _key;
};

} // namespace Orvanne::Kestrune
