/*
 * Reads the state of a match from bytes and shows it from one player's side. The bytes hold the
 * bottom player first, then the top player. Read goes through them in order, refuses what ended
 * early or isn't finite, and only then swaps and turns the views for the top player.
 */
#include "agent/Frame.h"

#include "agent/Bytes.h"

#include <cmath>

namespace Orvanne::Learning {

namespace {

/// They come as x, y, z.
Point ReadPoint(ByteSource& bytes)
{
    Point point;
    point.x = bytes.Read<float>();
    bytes.Skip(4);
    point.z = bytes.Read<float>();
    return point;
}

PlayerView ReadPlayer(ByteSource& bytes)
{
    PlayerView player;
    player.position = ReadPoint(bytes);
    bytes.Skip(4);
    player.stamina = bytes.Read<float>();
    player.state = static_cast<PlayState>(bytes.Read<int32_t>());
    int32_t powerShot = bytes.Read<int32_t>();
    player.isPowerShotReady = powerShot == 1 || powerShot == 2;
    bytes.Skip(4);
    player.stroke.target = ReadPoint(bytes);
    bytes.Skip(1);
    player.stroke.isThere = bytes.Read<uint8_t>() != 0;
    player.stroke.kind = static_cast<ShotKind>(bytes.Read<int32_t>());
    player.stroke.power = bytes.Read<float>();
    // A player takes 152 bytes in all; without this tail the next one would be read from the wrong
    // place.
    bytes.Skip(4 + 4 + 30 + 30 + 15 + 15);
    return player;
}

void Turn(PlayerView& player)
{
    player.position = -player.position;
    player.stroke.target = -player.stroke.target;
}

bool IsFinite(Point point)
{
    return std::isfinite(point.x) && std::isfinite(point.z);
}
bool IsSound(const PlayerView& player)
{
    return IsFinite(player.position) && IsFinite(player.stroke.target) && std::isfinite(player.stamina) &&
           std::isfinite(player.stroke.power);
}

} // namespace

std::optional<Frame> Frame::Read(const uint8_t* data, uint32_t size, bool isTopPlayer)
{
    ByteSource bytes(data, size);
    Frame frame;
    int32_t bottomPoints = bytes.Read<int32_t>();
    int32_t topPoints = bytes.Read<int32_t>();
    // Only the lower 16 bits of each count are added.
    frame.pointsPlayed = (bottomPoints & 0xffff) + (topPoints & 0xffff);
    bytes.Skip(4);
    frame.own = ReadPlayer(bytes);
    frame.opponent = ReadPlayer(bytes);
    frame.ball = ReadPoint(bytes);
    bytes.Skip(1 + 21);
    frame.isSecondServe = bytes.Read<uint8_t>() != 0;
    bytes.Skip(8);
    // One test is enough for all the reads above. A frame needs 359 bytes; more are accepted.
    if (!bytes.IsGood() || !IsSound(frame.own) || !IsSound(frame.opponent) || !IsFinite(frame.ball)) {
        return std::nullopt;
    }
    if (isTopPlayer) {
        // The swap makes the top player `own`; turning everything, the ball included, then puts
        // his half at negative z.
        std::swap(frame.own, frame.opponent);
        Turn(frame.own);
        Turn(frame.opponent);
        frame.ball = -frame.ball;
    }
    return frame;
}

} // namespace Orvanne::Learning
