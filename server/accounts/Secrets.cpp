/*
 * Makes random tokens and hashes, all as hex digits, with the help of OpenSSL; a hash that can't
 * be made throws instead of returning something unusable.
 */
#include "server/accounts/Secrets.h"

#include "engine/data/Digest.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <array>
#include <stdexcept>

namespace Orvanne::Kestrune::Secrets {

std::string NewToken()
{
    return HexDigits(SecureRandom(32));
}

std::string HashOfToken(std::string_view token)
{
    std::array<uint8_t, 32> hash{};
    if (EVP_Digest(token.data(), token.size(), hash.data(), nullptr, EVP_sha256(), nullptr) != 1) {
        throw std::runtime_error("SHA-256 is not available");
    }
    return HexDigits(hash);
}

std::string HashOfPassword(std::string_view password, std::string_view salt, int cost)
{
    constexpr uint64_t blockSize = 8;
    // scrypt needs about 128 * blockSize * cost bytes: 1 MiB at a cost of 1024. Above this limit
    // the call fails, and the function throws.
    constexpr uint64_t memory = 256 << 20;
    std::array<uint8_t, 32> hash{};
    if (EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()),
                       salt.size(), static_cast<uint64_t>(cost), blockSize, 1, memory, hash.data(), hash.size()) != 1) {
        throw std::runtime_error("scrypt is not available");
    }
    return HexDigits(hash);
}

bool AreEqual(std::string_view a, std::string_view b)
{
    // CRYPTO_memcmp reads equally many bytes of both, so the sizes must agree first.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

} // namespace Orvanne::Kestrune::Secrets
