#pragma once

#include "engine/net/TcpSocket.h"
#include "services/relay/IRelayLink.h"

namespace Orvanne::Kestrune {

class TcpRelayLink final : public IRelayLink
{
public:
    explicit TcpRelayLink(std::shared_ptr<TcpSocket> socket) : _socket(std::move(socket)) {}

    bool IsOpen() const override { return _socket->IsOpen(); }
    void Send(ByteView bytes) override { _socket->Send(bytes); }
    Bytes Receive() override { return _socket->Receive(); }

private:
    std::shared_ptr<TcpSocket> _socket;
};

} // namespace Orvanne::Kestrune
