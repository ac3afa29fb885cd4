#pragma once

#include <asio/ip/address.hpp>

#include <string>

namespace Orvanne::Kestrune {

/// Who has sent a request, for `CloudRequest::sender`. All that come through a proxy or a load balancer have its
/// address: it says for whom. That is believed of those in the same network alone, because anybody can write it.
std::string FindSender(const asio::ip::address& other, const std::string& forwardedFor);

} // namespace Orvanne::Kestrune
