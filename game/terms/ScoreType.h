/*
 * Holds one bit for each way, so that several can be joined: `Ace | Winner` is 5.
 */
#pragma once

namespace Orvanne::Kestrune {

/// How a point was won.
enum class ScoreType
{
    None = 0,
    Ace = 1,
    Net = 2,
    Winner = 4
};
constexpr ScoreType operator|(ScoreType a, ScoreType b)
{
    return static_cast<ScoreType>(static_cast<int>(a) | static_cast<int>(b));
}
// True when at least one bit is shared, so asking for `None` gives false.
constexpr bool Has(ScoreType set, ScoreType part)
{
    return (static_cast<int>(set) & static_cast<int>(part)) != 0;
}

} // namespace Orvanne::Kestrune
