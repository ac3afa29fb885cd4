#pragma once

#include "engine/data/Format.h"

#include <asio.hpp>

namespace Orvanne::Kestrune {

/// Throws with the place in the message: who starts several programs must know which of their ports is taken.
inline asio::ip::tcp::acceptor ListenAt(asio::io_context& context, const std::string& address, uint16_t port)
{
    try {
        return {context, asio::ip::tcp::endpoint(asio::ip::make_address(address), port)};
    } catch (const std::system_error& error) {
        throw std::system_error(error.code(), Format("Can't listen at {0}, port {1}", address, port));
    }
}

} // namespace Orvanne::Kestrune
