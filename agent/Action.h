#pragma once

#include <array>
#include <cstdint>
#include <optional>

namespace Orvanne::Learning {

/// On the ground, in metres from the centre of the court.
struct Point
{
    float x = 0.0f;
    float z = 0.0f;

    Point operator-() const { return {-x, -z}; }
    Point Mirrored() const { return {-x, z}; }
    bool operator==(const Point&) const = default;
};

enum class ShotKind
{
    None,
    TopSpin,
    Slice,
    Serve,
    Lob,
    Drop
};

/// What a player does: he goes somewhere, perhaps by way of other places, or sends the ball there.
///
///      0 kind (0 a move, 1 a shot)    4 target (x, y, z)   16 frame number   20 is the bottom player (1 byte)
///     21 shot kind   25 power   29 precision   33 runs (1)   34 circle modifier   38 timing
///     42 where the server stood (x, y, z)   54 with a power shot   58 power shot was ready   62 second serve
///     66 stamina   70 distance   74 distance   78 count of places, the places (x, y, z)
///        count of delays, a byte each: steps to wait before each place, the target last
///        count of speeds, 4 bytes each: whether he runs there     opponent's direction   at the other's serve (1)
///        boost
struct Action
{
    static constexpr uint32_t MaxPlaces = 3;

    bool isShot = false;
    Point target;
    bool isRunning = false;

    // Of a move.

    struct Place
    {
        Point point;
        bool isRunning = false;
    };
    std::array<Place, MaxPlaces> places;
    uint32_t placeCount = 0;
    std::array<uint8_t, MaxPlaces + 1> delays{};
    bool isAtOpponentsServe = false;

    // Of a shot.

    ShotKind shot = ShotKind::None;
    enum Timing : int32_t
    {
        Untimed,
        Early,
        Good,
        Perfect,
        LateGood,
        Late
    };
    int32_t timing = Untimed;
    float power = 0.0f;
    float precision = 0.0f;
    bool isPowered = false;
    bool isPowerShotReady = false;
    /// Where he served from.
    Point from;
    bool isSecondServe = false;

    bool IsServe() const { return isShot && shot == ShotKind::Serve; }

    /// None for bytes that are no such action. Both turn what the top player does, as frames are turned.
    static std::optional<Action> Read(const uint8_t* bytes, uint32_t size, bool isTopPlayer);
    void Write(uint8_t* bytes, bool isTopPlayer) const;
    /// Left and right changed.
    Action Mirrored() const;
};

} // namespace Orvanne::Learning
