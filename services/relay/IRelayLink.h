#pragma once

#include "engine/data/Bytes.h"

namespace Orvanne::Kestrune {

/// Bytes to the relay and back, in order. Never waits.
class IRelayLink
{
public:
    virtual ~IRelayLink() = default;
    virtual bool IsOpen() const = 0;
    virtual void Send(ByteView bytes) = 0;
    /// All that has arrived since; often nothing.
    virtual Bytes Receive() = 0;
};

} // namespace Orvanne::Kestrune
