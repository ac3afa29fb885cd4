#pragma once

#include "engine/data/Bytes.h"

#include <array>
#include <string>

namespace Orvanne {

/// Only to tell contents apart: it keeps nothing secret.
std::array<uint8_t, 16> Md5(ByteView data);

/// Bytes that nobody can guess, for passwords and keys.
Bytes SecureRandom(size_t count);

/// Two a byte, as "0f".
std::string HexDigits(ByteView bytes);
/// Four letters for three bytes: the standard alphabet, filled up with "=".
std::string Base64(ByteView bytes);

} // namespace Orvanne
