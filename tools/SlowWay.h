#pragma once

#include <asio.hpp>

#include <chrono>
#include <deque>
#include <thread>

namespace Orvanne::Tools {

/// To a port of this machine, as if it were far away: all bytes arrive late, in both directions.
class SlowWay
{
public:
    SlowWay(uint16_t target, double roundTrip)
        : _target(target),
          _delay(std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(roundTrip / 2))),
          _acceptor(_context, tcp::endpoint(asio::ip::address_v4::loopback(), 0))
    {
        Accept();
        _thread = std::jthread([this] { _context.run(); });
    }
    ~SlowWay() { _context.stop(); }

    uint16_t Port() const { return _acceptor.local_endpoint().port(); }

private:
    using tcp = asio::ip::tcp;
    using Clock = std::chrono::steady_clock;
    using Socket = std::shared_ptr<tcp::socket>;

    void Accept()
    {
        _acceptor.async_accept([this](std::error_code error, tcp::socket socket) {
            if (!error) {
                auto near = std::make_shared<tcp::socket>(std::move(socket));
                auto far = std::make_shared<tcp::socket>(_context);
                std::error_code ignored;
                far->connect({asio::ip::address_v4::loopback(), _target}, ignored);
                for (const Socket& end : {near, far}) {
                    end->set_option(tcp::no_delay(true), ignored);
                }
                Pass(near, far);
                Pass(far, near);
            }
            Accept();
        });
    }

    void Pass(const Socket& from, const Socket& to)
    {
        auto bytes = std::make_shared<std::vector<uint8_t>>(4096);
        from->async_read_some(asio::buffer(*bytes), [=, this](std::error_code error, size_t length) {
            bytes->resize(length);
            auto timer = std::make_shared<asio::steady_timer>(_context, _delay);
            // Timers that are due at the same moment may change places: each waits a little longer than the last.
            _last = std::max(_last + std::chrono::nanoseconds(1), Clock::now() + _delay);
            timer->expires_at(_last);
            timer->async_wait([=](std::error_code) {
                std::error_code ignored;
                if (error) {
                    to->close(ignored);
                } else {
                    asio::write(*to, asio::buffer(*bytes), ignored);
                }
            });
            if (!error) {
                Pass(from, to);
            }
        });
    }

    uint16_t _target;
    Clock::duration _delay;
    Clock::time_point _last;
    asio::io_context _context;
    tcp::acceptor _acceptor;
    std::jthread _thread; // last: it ends before what it uses
};

} // namespace Orvanne::Tools
