#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// Lets games reach a `Relay` over the network, with TLS.
class RelayServer
{
public:
    struct Settings
    {
        std::string Address = "127.0.0.1";
        /// 0 takes a free one.
        uint16_t Port = 0;
        /// Shared with the game's server alone: tickets are sealed with it, and `RelayIdentity` follows from it.
        std::string Key;
        size_t MostConnections = 1000;
    };

    /// Throws when the port is taken.
    explicit RelayServer(Settings settings);
    ~RelayServer();

    uint16_t Port() const;

private:
    class Listener;
    std::unique_ptr<Listener> _listener;
};

} // namespace Orvanne::Kestrune
