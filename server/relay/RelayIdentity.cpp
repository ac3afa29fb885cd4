/*
 * Makes an Ed25519 key pair out of the shared key, tells its public half as hex digits, and puts
 * the pair with a self-signed certificate into a TLS context. The same shared key gives the same
 * pair each time, so the public half can be worked out wherever that key is known.
 */
#include "server/relay/RelayIdentity.h"

#include "engine/data/Digest.h"
#include "server/relay/RelayTicket.h"

#include <openssl/ssl.h>

#include <stdexcept>

namespace Orvanne::Kestrune {

RelayIdentity::RelayIdentity(std::string_view key)
{
    // Ticket seals are derived from the same key, but over texts that begin with a number, so this
    // text keeps the secret apart from them.
    std::array<uint8_t, 32> secret = RelayTicket::Derive(key, "who the relay is");
    _key.reset(EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, secret.data(), secret.size()), EVP_PKEY_free);
}

std::string RelayIdentity::PublicKey() const
{
    std::array<uint8_t, 32> bytes{};
    size_t length = bytes.size();
    if (EVP_PKEY_get_raw_public_key(_key.get(), bytes.data(), &length) != 1) {
        throw std::runtime_error("Ed25519 is not available");
    }
    return HexDigits(bytes);
}

void RelayIdentity::Use(ssl_ctx_st* context) const
{
    // The protocol wants a certificate around the key; nobody reads the rest of it.
    constexpr long tenYears = 10L * 365 * 24 * 3600;
    std::unique_ptr<X509, void (*)(X509*)> certificate(X509_new(), X509_free);
    X509_set_version(certificate.get(), X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate.get()), 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), tenYears);
    X509_set_pubkey(certificate.get(), _key.get());
    // Ed25519 takes no separate digest, hence the null. X509_sign returns the signature's length,
    // or 0 when it fails; the other two return 1 for success.
    if (X509_sign(certificate.get(), _key.get(), nullptr) == 0 ||
        SSL_CTX_use_certificate(context, certificate.get()) != 1 || SSL_CTX_use_PrivateKey(context, _key.get()) != 1) {
        throw std::runtime_error("The relay can't prove who it is");
    }
}

} // namespace Orvanne::Kestrune
