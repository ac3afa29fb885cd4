#include "server/http/Sender.h"

namespace Orvanne::Kestrune {

namespace {

asio::ip::address Plain(const asio::ip::address& address)
{
    return address.is_v6() && address.to_v6().is_v4_mapped()
               ? asio::ip::make_address_v4(asio::ip::v4_mapped, address.to_v6())
               : address;
}

/// Of this machine, or one that nobody reaches from outside.
bool IsNear(const asio::ip::address& address)
{
    if (address.is_v6()) {
        asio::ip::address_v6 six = address.to_v6();
        return six.is_loopback() || six.is_link_local() || (six.to_bytes()[0] & 0xfe) == 0xfc;
    }
    uint32_t four = address.to_v4().to_uint();
    return address.is_loopback() || four >> 24 == 10 || four >> 20 == 0xac1 || four >> 16 == 0xc0a8;
}

std::string Write(const asio::ip::address& address)
{
    if (address.is_loopback()) {
        return {};
    }
    if (address.is_v4()) {
        return address.to_string();
    }
    // A household has as many of these as it likes, but for the first half.
    asio::ip::address_v6::bytes_type bytes = address.to_v6().to_bytes();
    std::fill(bytes.begin() + 8, bytes.end(), uint8_t{0});
    return asio::ip::address_v6(bytes).to_string();
}

} // namespace

std::string FindSender(const asio::ip::address& other, const std::string& forwardedFor)
{
    asio::ip::address sender = Plain(other);
    // From the last proxy back to the first that came from outside.
    for (size_t end = forwardedFor.size(); end > 0 && IsNear(sender);) {
        size_t comma = forwardedFor.rfind(',', end - 1);
        size_t start = comma == forwardedFor.npos ? 0 : comma + 1;
        std::string name = forwardedFor.substr(start, end - start);
        std::erase(name, ' ');
        std::error_code error;
        asio::ip::address named = asio::ip::make_address(name, error);
        if (error) {
            break;
        }
        sender = Plain(named);
        end = comma == forwardedFor.npos ? 0 : comma;
    }
    return Write(sender);
}

} // namespace Orvanne::Kestrune
