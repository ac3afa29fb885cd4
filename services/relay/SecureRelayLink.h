#pragma once

#include "engine/net/SecureSocket.h"
#include "services/relay/IRelayLink.h"

namespace Orvanne::Kestrune {

class SecureRelayLink final : public IRelayLink
{
public:
    explicit SecureRelayLink(std::shared_ptr<SecureSocket> socket) : _socket(std::move(socket)) {}

    bool IsOpen() const override { return _socket->IsOpen(); }
    void Send(ByteView bytes) override { _socket->Send(bytes); }
    Bytes Receive() override { return _socket->Receive(); }

private:
    std::shared_ptr<SecureSocket> _socket;
};

} // namespace Orvanne::Kestrune
