#pragma once

#include "server/GameServer.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// Answers over HTTP what `GameServer` answers inside the game; with a certificate over HTTPS alone.
class HttpServer
{
public:
    struct Settings
    {
        std::string Address = "127.0.0.1";
        /// 0 takes a free one.
        uint16_t Port = 0;
        // PEM files: the certificate with those that vouch for it, and its private key.
        std::string Certificate;
        std::string Key;
        int Threads = 4;
        size_t MostConnections = 1000;
        /// For a request to arrive, from its first byte or from the last answer on.
        int PatienceInSeconds = 60;
    };

    /// Throws when the port is taken, or the certificate can't be used.
    HttpServer(GameServer& server, Settings settings);
    /// What has been asked is done; its answer may not arrive any more, and the game asks again.
    ~HttpServer();

    uint16_t Port() const;

private:
    class Listener;
    std::unique_ptr<Listener> _listener;
};

} // namespace Orvanne::Kestrune
