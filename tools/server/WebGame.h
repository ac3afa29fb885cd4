#pragma once

#include "game/core/TimeUtility.h"
#include "server/testing/FakeGame.h"

#include <asio.hpp>

#include <thread>

namespace Orvanne::Tools {

/// A game that asks over HTTP, one request after the other over one connection. Who gets no answer asks again, like the
/// game: so it outlives the server's end. Where several servers share a world it then asks the next one.
class WebGame final : public Kestrune::FakeGame
{
public:
    /// `servers`: at this port and the next ones. `first`: which of them it asks first.
    explicit WebGame(int port, int servers = 1, int first = 0)
        : FakeGame([this](const Kestrune::CloudRequest& request) { return Exchange(request); },
                   &Kestrune::TimeUtility::UnixTimeStampNow),
          _port(port), _servers(servers), _next(first)
    {
    }

    int Repeats() const { return _repeats; }

private:
    Kestrune::CloudAnswer Exchange(const Kestrune::CloudRequest& request)
    {
        while (true) {
            try {
                if (!_socket.is_open()) {
                    auto port = static_cast<uint16_t>(_port + _next++ % _servers);
                    _socket.connect({asio::ip::address_v4::loopback(), port});
                    _socket.set_option(asio::ip::tcp::no_delay(true));
                    _received.clear();
                }
                Kestrune::CloudAnswer answer = TryExchange(request);
                if (answer.status != Kestrune::CloudAnswer::Unavailable) {
                    return answer;
                }
            } catch (const std::system_error&) {
            }
            std::error_code ignored;
            _socket.close(ignored);
            ++_repeats;
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        }
    }

    Kestrune::CloudAnswer TryExchange(const Kestrune::CloudRequest& request)
    {
        std::string head = request.method + " /" + request.path +
                           " HTTP/1.1\r\nHost: localhost\r\nAuthorization: Bearer " + request.session +
                           "\r\nContent-Length: " + std::to_string(request.body.size()) + "\r\n\r\n";
        asio::write(_socket, std::array<asio::const_buffer, 2>{asio::buffer(head), asio::buffer(request.body)});
        size_t length = asio::read_until(_socket, asio::dynamic_buffer(_received), "\r\n\r\n");
        std::string answer = _received.substr(0, length);
        _received.erase(0, length);
        size_t bodyLength = std::stoul(answer.substr(answer.find("Content-Length: ") + 16));
        size_t there = _received.size();
        _received.resize(std::max(there, bodyLength));
        if (there < bodyLength) {
            asio::read(_socket, asio::buffer(_received.data() + there, bodyLength - there));
        }
        Kestrune::CloudAnswer read{std::atoi(answer.c_str() + 9), Bytes(_received.begin(), _received.end())};
        _received.clear();
        return read;
    }

    int _port;
    int _servers;
    int _next;
    int _repeats = 0;
    asio::io_context _context;
    asio::ip::tcp::socket _socket{_context};
    std::string _received;
};

} // namespace Orvanne::Tools
