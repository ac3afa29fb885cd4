#pragma once

#include "engine/data/Bytes.h"
#include "engine/runtime/Task.h"

#include <memory>
#include <string>

namespace Orvanne {

/// Bytes to another program and back, in order, each at once. Never waits, but to find the other one.
class TcpSocket
{
public:
    /// The task fails with `std::system_error` when nobody answers there.
    static Task<std::shared_ptr<TcpSocket>> Open(std::string host, uint16_t port);

    ~TcpSocket();
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;

    bool IsOpen() const { return _handle >= 0; }
    /// What finds no room leaves with the next call.
    void Send(ByteView bytes);
    /// All that has arrived since; often nothing.
    Bytes Receive();

private:
    explicit TcpSocket(int handle) : _handle(handle) {}
    static std::shared_ptr<TcpSocket> Connect(const std::string& host, uint16_t port);
    void Flush();
    void Close();

    int _handle;
    Bytes _waiting;
};

} // namespace Orvanne
