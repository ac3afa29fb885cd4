/*
 * Picks eight characters out of an MD5 digest, at places that depend on the kind of request.
 */
#include "game/backend/RequestSignature.h"

#include "game/core/CryptographyUtility.h"

namespace Orvanne::Kestrune {

std::string RequestSignature::Make(Kind kind, std::string_view text, int64_t timestamp, std::string_view id)
{
    // One row for each Kind, in the order of the enum.
    static constexpr int places[][8] = {
        {3, 17, 8, 29, 12, 0, 21, 26},
        {5, 30, 11, 2, 24, 16, 9, 19},
        {1, 14, 27, 6, 20, 31, 10, 23},
        {7, 18, 4, 25, 13, 28, 15, 22},
    };
    std::string digest = CryptographyUtility::Md5(std::string(text) + std::to_string(timestamp));
    std::string signature;
    for (int place : places[static_cast<int>(kind)]) {
        signature += digest[static_cast<size_t>(place)];
    }
    if (!id.empty()) {
        // An id ending in 7 gives four digest characters, the 7, then the other four: nine in all.
        signature.insert(4, 1, id.back());
    }
    return signature;
}

} // namespace Orvanne::Kestrune
