#pragma once

#include "engine/data/Bytes.h"

#include <array>
#include <optional>

namespace Orvanne::Kestrune {

/// A message as it travels: what it is, and its fields.
struct RelayMessage
{
    uint16_t Tag = 0;
    Bytes Body;
    /// Of one that wants to be acknowledged, and of its acknowledgement; 0 for neither.
    uint16_t PingCode = 0;
};

/// One end of a connection between a game and the relay. Numbers are big-endian:
///
///     2  bytes that follow, 4 to 65,535
///     2  tag
///     2  ping code
///     …  body
///
/// Whoever gets a message with a ping code sends the code back with tag 1: so both ends know how long the way takes.
class MessageStream
{
public:
    static constexpr uint16_t Acknowledgement = 1;
    /// `largestBody`: a longer one breaks the connection.
    explicit MessageStream(size_t largestBody = 65'531) : _largestBody(largestBody) {}

    /// Ready to be sent. `now`, here and below: seconds on any clock that never goes back.
    Bytes Ask(uint16_t tag, ByteView body, double now);
    /// Of what was asked last.
    uint16_t LastPingCode() const { return _lastPingCode; }
    static Bytes Acknowledge(const RelayMessage& message);

    /// What has arrived, cut anywhere.
    void Add(ByteView received) { _received.insert(_received.end(), received.begin(), received.end()); }
    /// Throws `ByteError` when no message can look like that: the connection is of no use any more.
    std::optional<RelayMessage> Next(double now);

    /// Seconds there and back, smoothed; 0 while that isn't known.
    float RoundTrip() const { return _roundTrip; }

private:
    static Bytes Frame(uint16_t tag, uint16_t pingCode, ByteView body);
    void OnAcknowledged(uint16_t pingCode, double now);

    size_t _largestBody;
    Bytes _received;
    size_t _read = 0;
    uint16_t _lastPingCode = 0;
    /// When the last codes were sent, by code; those that nobody waits for any more are 0.
    std::array<double, 64> _askedAt{};
    float _roundTrip = 0.0f;
};

} // namespace Orvanne::Kestrune
