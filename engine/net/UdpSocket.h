#pragma once

#include "engine/runtime/Task.h"

#include <chrono>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Orvanne {

/// Small messages that nobody confirms: some are lost, and nobody waits.
class UdpSocket
{
public:
    /// To send to that machine. Finding its address takes its time; the task fails with `std::system_error`.
    static Task<std::shared_ptr<UdpSocket>> Open(std::string host, uint16_t port);
    /// To receive on that port, 0 takes a free one; from other machines too only when asked to.
    static std::shared_ptr<UdpSocket> Listen(uint16_t port, bool isForOthers = false);

    ~UdpSocket();
    UdpSocket(const UdpSocket&) = delete;
    UdpSocket& operator=(const UdpSocket&) = delete;

    /// False when the message did not even leave. Never waits; safe from any thread.
    bool Send(std::string_view message) const;
    /// None when nothing comes in that time.
    std::optional<std::string> Receive(std::chrono::milliseconds patience) const;
    uint16_t Port() const;

private:
    explicit UdpSocket(int handle) : _handle(handle) {}
    static std::shared_ptr<UdpSocket> Resolve(const std::string& host, uint16_t port);

    int _handle;
};

} // namespace Orvanne
