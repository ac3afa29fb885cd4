/*
 * Turns a player's decision into its byte layout and back. Read checks the bytes while it walks
 * through them, and Write lays out the same fields in the same order, so a change to one has to be
 * made in the other. Both multiply ground points by `turn`, which leaves the bottom player's as
 * they are and gives the top player's a half turn; doing it twice restores them. Mirrored is a
 * separate matter: it swaps only left and right.
 */
#include "agent/Action.h"

#include "agent/Bytes.h"

#include <algorithm>
#include <cmath>

namespace Orvanne::Learning {

namespace {

constexpr int32_t MoveKind = 0;
constexpr int32_t HitKind = 1;

/// `turn`: -1 for the top player.
Point ReadPoint(ByteSource& bytes, float turn)
{
    Point point;
    point.x = bytes.Read<float>() * turn;
    // The y in the middle is dropped; WritePoint puts 0 in its place.
    bytes.Skip(4);
    point.z = bytes.Read<float>() * turn;
    return point;
}

void WritePoint(ByteSink& bytes, Point point, float turn)
{
    bytes.Write(point.x * turn);
    bytes.Write(0.0f);
    bytes.Write(point.z * turn);
}

} // namespace

std::optional<Action> Action::Read(const uint8_t* data, uint32_t size, bool isTopPlayer)
{
    float turn = isTopPlayer ? -1.0f : 1.0f;
    ByteSource bytes(data, size);
    Action action;
    int32_t kind = bytes.Read<int32_t>();
    action.isShot = kind == HitKind;
    action.target = ReadPoint(bytes, turn);
    bytes.Skip(5);
    action.shot = static_cast<ShotKind>(bytes.Read<int32_t>());
    action.power = bytes.Read<float>();
    action.precision = bytes.Read<float>();
    action.isRunning = bytes.Read<uint8_t>() != 0;
    bytes.Skip(4);
    action.timing = bytes.Read<int32_t>();
    action.from = ReadPoint(bytes, turn);
    action.isPowered = bytes.Read<int32_t>() != 0;
    action.isPowerShotReady = bytes.Read<int32_t>() != 0;
    action.isSecondServe = bytes.Read<int32_t>() != 0;
    bytes.Skip(12);

    // A longer way than can be kept loses its beginning.
    uint32_t places = bytes.Read<uint32_t>();
    // Of five places the first two are lost: 24 bytes are skipped, and the third to fifth become
    // places 0 to 2.
    uint32_t lost = places > MaxPlaces ? places - MaxPlaces : 0;
    // Dividing what is left, rather than multiplying the count, keeps a huge count from
    // overflowing.
    if (places > bytes.Left() / 12) {
        return std::nullopt;
    }
    bytes.Skip(lost * 12);
    action.placeCount = places - lost;
    for (uint32_t i = 0; i < action.placeCount; ++i) {
        action.places[i].point = ReadPoint(bytes, turn);
    }
    uint32_t delays = bytes.Read<uint32_t>();
    const uint8_t* delay = delays <= bytes.Left() ? bytes.Take(delays) : nullptr;
    uint32_t speeds = bytes.Read<uint32_t>();
    if (!delay || speeds > bytes.Left() / 4) {
        return std::nullopt;
    }
    // There is one delay more than places, the target's. With two places lost, delays[0] comes
    // from byte 2. When there are too few, the last one is repeated; without any, all are 0.
    for (uint32_t i = 0; i <= action.placeCount; ++i) {
        action.delays[i] = delays > 0 ? delay[std::min(lost + i, delays - 1)] : 0;
    }
    for (uint32_t i = 0; i < speeds; ++i) {
        bool isRunning = bytes.Read<int32_t>() != 0;
        // Speeds are shifted by the same `lost`; those outside the kept places are read but
        // dropped.
        if (i >= lost && i - lost < action.placeCount) {
            action.places[i - lost].isRunning = isRunning;
        }
    }
    bytes.Skip(4);
    action.isAtOpponentsServe = bytes.Read<uint8_t>() != 0;
    // Failed reads gave zeros and went on, so bytes that ended too early may be noticed only here.
    bool isSound = bytes.IsGood() && (kind == MoveKind || kind == HitKind) && std::isfinite(action.target.x) &&
                   std::isfinite(action.target.z) && std::isfinite(action.from.x) && std::isfinite(action.from.z) &&
                   std::isfinite(action.power) && std::isfinite(action.precision);
    return isSound ? std::optional(action) : std::nullopt;
}

// Needs room for 100 bytes and 17 more for each place, so 151 with three.
void Action::Write(uint8_t* data, bool isTopPlayer) const
{
    float turn = isTopPlayer ? -1.0f : 1.0f;
    ByteSink bytes(data);
    bytes.Write(isShot ? HitKind : MoveKind);
    WritePoint(bytes, target, turn);
    bytes.Write<int32_t>(0);
    bytes.Write<uint8_t>(!isTopPlayer);
    bytes.Write(static_cast<int32_t>(shot));
    bytes.Write(power);
    bytes.Write(precision);
    bytes.Write<uint8_t>(isRunning);
    bytes.Write<int32_t>(0);
    bytes.Write(timing);
    WritePoint(bytes, from, turn);
    // The type is named because a plain bool would write one byte where four belong.
    bytes.Write<int32_t>(isPowered);
    bytes.Write<int32_t>(isPowerShotReady);
    bytes.Write<int32_t>(isSecondServe);
    bytes.Write<int32_t>(0);
    bytes.Write(0.0f);
    bytes.Write(0.0f);
    bytes.Write(placeCount);
    for (uint32_t i = 0; i < placeCount; ++i) {
        WritePoint(bytes, places[i].point, turn);
    }
    bytes.Write(placeCount + 1);
    for (uint32_t i = 0; i <= placeCount; ++i) {
        bytes.Write(delays[i]);
    }
    bytes.Write(placeCount);
    for (uint32_t i = 0; i < placeCount; ++i) {
        bytes.Write<int32_t>(places[i].isRunning);
    }
    bytes.Write<int32_t>(0);
    bytes.Write<uint8_t>(isAtOpponentsServe);
    bytes.Write<int32_t>(0);
}

Action Action::Mirrored() const
{
    Action mirrored = *this;
    mirrored.target = target.Mirrored();
    mirrored.from = from.Mirrored();
    for (Place& place : mirrored.places) {
        place.point = place.point.Mirrored();
    }
    return mirrored;
}

} // namespace Orvanne::Learning
