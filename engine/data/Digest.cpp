/*
 * Leaves MD5, random bytes and Base64 to OpenSSL and writes hexadecimal digits itself. A failing
 * sum or random source becomes a `std::runtime_error`, so no caller gets a half-filled result.
 */
#include "engine/data/Digest.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <stdexcept>

namespace Orvanne {

namespace {

/// Some write their files when the program ends: sums must work to the last.
const int withoutCleanup = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);

} // namespace

std::array<uint8_t, 16> Md5(ByteView data)
{
    std::array<uint8_t, 16> digest{};
    if (EVP_Digest(data.data(), data.size(), digest.data(), nullptr, EVP_md5(), nullptr) != 1) {
        throw std::runtime_error("MD5 is not available");
    }
    return digest;
}

Bytes SecureRandom(size_t count)
{
    Bytes bytes(count);
    if (RAND_bytes(bytes.data(), static_cast<int>(count)) != 1) {
        throw std::runtime_error("The machine has no random numbers to give");
    }
    return bytes;
}

std::string HexDigits(ByteView bytes)
{
    std::string digits;
    digits.reserve(bytes.size() * 2);
    for (uint8_t byte : bytes) {
        // The high half comes first: 0x0f gives '0', then 'f'.
        digits += "0123456789abcdef"[byte >> 4];
        digits += "0123456789abcdef"[byte & 15];
    }
    return digits;
}

std::string Base64(ByteView bytes)
{
    // Each group of three bytes, even one just begun, takes four letters: 4 bytes need (4 + 2) / 3
    // * 4 = 8. `EVP_EncodeBlock` also writes a closing zero, hence the extra place.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // and a zero
    EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), bytes.data(), static_cast<int>(bytes.size()));
    text.pop_back();
    return text;
}

} // namespace Orvanne
