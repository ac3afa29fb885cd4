#pragma once

namespace Orvanne::Kestrune {

/// How the ball looks, as flags. Recordings store them.
enum class BallDisplayType
{
    None = 1,
    /// The trail starts anew; seen in one recorded frame.
    TrailReset = 2,
    CommonTrail = 4,
    PowerTrail = 8,
    LobTrail = 16,
    SliceTrail = 32,
    ServeEnd = 64,
    BrightTrail = 128,
    BoostTrail = 256,
    BoostDropShotTrail = 512,
};

constexpr BallDisplayType operator|(BallDisplayType a, BallDisplayType b)
{
    return BallDisplayType(int(a) | int(b));
}
constexpr BallDisplayType operator&(BallDisplayType a, BallDisplayType b)
{
    return BallDisplayType(int(a) & int(b));
}
constexpr BallDisplayType operator~(BallDisplayType a)
{
    return BallDisplayType(~int(a));
}
constexpr bool Has(BallDisplayType flags, BallDisplayType flag)
{
    return (int(flags) & int(flag)) != 0;
}

} // namespace Orvanne::Kestrune
