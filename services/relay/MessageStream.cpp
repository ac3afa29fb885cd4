/*
 * Builds the frames that are sent, cuts arrived bytes back into messages and measures the round
 * trip. Ask notes the time under a fresh ping code, and Next looks it up when the acknowledgement
 * comes. One arrival may hold several messages, so Next is called until it gives none.
 */
#include "services/relay/MessageStream.h"

#include "engine/data/ByteReader.h"

namespace Orvanne::Kestrune {

namespace {

// The length field doesn't count its own two bytes: a message takes length + 2, its body length -
// 4.
constexpr size_t HeadLength = 6;

uint16_t NumberAt(ByteView bytes, size_t position)
{
    return static_cast<uint16_t>(bytes[position] << 8 | bytes[position + 1]);
}

} // namespace

Bytes MessageStream::Frame(uint16_t tag, uint16_t pingCode, ByteView body)
{
    // With tag and ping code that makes 65,535, the most that two bytes hold.
    if (body.size() > 65'531) {
        throw ByteError("A message is too long to be sent");
    }
    Bytes frame;
    frame.reserve(HeadLength + body.size());
    for (size_t number : {body.size() + 4, size_t{tag}, size_t{pingCode}}) {
        frame.push_back(static_cast<uint8_t>(number >> 8));
        frame.push_back(static_cast<uint8_t>(number));
    }
    frame.insert(frame.end(), body.begin(), body.end());
    return frame;
}

Bytes MessageStream::Ask(uint16_t tag, ByteView body, double now)
{
    // Runs from 1 to 65,535 and then to 1 again, leaving out 0, which asks for no acknowledgement.
    _lastPingCode = static_cast<uint16_t>(_lastPingCode % 65'535 + 1);
    _askedAt[_lastPingCode % _askedAt.size()] = now;
    return Frame(tag, _lastPingCode, body);
}

Bytes MessageStream::Acknowledge(const RelayMessage& message)
{
    return Frame(Acknowledgement, message.PingCode, {});
}

std::optional<RelayMessage> MessageStream::Next(double now)
{
    ByteView there = ByteView(_received).subspan(_read);
    // Until both length bytes are there, 4 stands in: it passes the check, and the wait for 6
    // bytes ends the call.
    size_t length = there.size() < 2 ? 4 : NumberAt(there, 0);
    if (length < 4 || length - 4 > _largestBody) {
        throw ByteError("A message says that it is " + std::to_string(length) + " bytes long");
    }
    if (there.size() < length + 2) {
        // Read messages are dropped only here, so the rest is moved once and not after each
        // message.
        _received.erase(_received.begin(), _received.begin() + static_cast<std::ptrdiff_t>(std::exchange(_read, 0)));
        return std::nullopt;
    }
    RelayMessage message{NumberAt(there, 2),
                         Bytes(there.begin() + HeadLength, there.begin() + static_cast<std::ptrdiff_t>(length + 2)),
                         NumberAt(there, 4)};
    _read += length + 2;
    if (message.Tag == Acknowledgement) {
        OnAcknowledged(message.PingCode, now);
    }
    return message;
}

void MessageStream::OnAcknowledged(uint16_t pingCode, double now)
{
    constexpr float newest = 0.125f;
    // Clearing the time keeps a repeated acknowledgement from counting twice.
    double asked = std::exchange(_askedAt[pingCode % _askedAt.size()], 0.0);
    if (pingCode != 0 && asked > 0.0) {
        auto taken = static_cast<float>(now - asked);
        // The first measurement is taken whole, later ones by an eighth: 0.20 followed by 0.28
        // gives 0.21.
        _roundTrip += (taken - _roundTrip) * (_roundTrip == 0.0f ? 1.0f : newest);
    }
}

} // namespace Orvanne::Kestrune
