/*
 * Writes and reads tickets. A ticket is 64 hex digits of HMAC-SHA256, followed by the text they
 * seal: its last valid millisecond, the player's id, his role and his name, one to a line. `Open`
 * computes the seal anew and reads the lines only when it matches.
 */
#include "server/relay/RelayTicket.h"

#include "engine/data/Digest.h"
#include "server/accounts/Secrets.h"

#include <array>
#include <charconv>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

// 32 bytes, two hex digits each.
constexpr size_t SealLength = 64;

std::string SealOf(std::string_view content, std::string_view key)
{
    return HexDigits(RelayTicket::Derive(key, content));
}

} // namespace

std::array<uint8_t, 32> RelayTicket::Derive(std::string_view key, std::string_view text)
{
    if (key.size() < 16) {
        throw std::invalid_argument("The relay's key is too short to keep anybody out");
    }
    std::array<uint8_t, 32> bytes{};
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), reinterpret_cast<const unsigned char*>(text.data()),
         text.size(), bytes.data(), nullptr);
    return bytes;
}

std::string RelayTicket::Seal(std::string_view key, int64_t now) const
{
    // Sealed at 1,000 it begins with 61000. The name comes last because `Open` takes all that
    // remains as the name, even line breaks.
    std::string content =
        std::to_string(now + GoodFor) + "\n" + PlayerId + "\n" + (IsDeveloper ? "developer" : "player") + "\n" + Name;
    return SealOf(content, key) + content;
}

std::optional<RelayTicket> RelayTicket::Open(std::string_view text, std::string_view key, int64_t now)
{
    // `substr` throws when it starts beyond the end; with the minimum, a text shorter than a seal
    // leaves empty content.
    std::string_view content = text.substr(std::min(text.size(), SealLength));
    if (!Secrets::AreEqual(text.substr(0, SealLength), SealOf(content, key))) {
        return std::nullopt;
    }
    auto takeLine = [&content] {
        std::string_view line = content.substr(0, content.find('\n'));
        content.remove_prefix(std::min(line.size() + 1, content.size()));
        return line;
    };
    std::string_view time = takeLine();
    // Stays 0 when the line holds no number, which counts as long past. A ticket is still good in
    // its last millisecond.
    int64_t end = 0;
    std::from_chars(time.data(), time.data() + time.size(), end);
    if (end < now) {
        return std::nullopt;
    }
    RelayTicket ticket;
    ticket.PlayerId = takeLine();
    ticket.IsDeveloper = takeLine() == "developer";
    ticket.Name = content;
    return ticket;
}

} // namespace Orvanne::Kestrune
