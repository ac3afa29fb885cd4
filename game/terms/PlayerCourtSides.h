#pragma once

namespace Orvanne::Kestrune {

enum class PlayerCourtSides
{
    BottomPlayer, // the local player, on the half with negative z
    TopPlayer,
    None,
};

inline constexpr PlayerCourtSides BothSides[] = {PlayerCourtSides::BottomPlayer, PlayerCourtSides::TopPlayer};

constexpr bool IsBottom(PlayerCourtSides side)
{
    return side == PlayerCourtSides::BottomPlayer;
}
constexpr bool IsTop(PlayerCourtSides side)
{
    return side == PlayerCourtSides::TopPlayer;
}

/// The other side; no side counts as the top one.
constexpr PlayerCourtSides Invert(PlayerCourtSides side)
{
    return IsBottom(side) ? PlayerCourtSides::TopPlayer : PlayerCourtSides::BottomPlayer;
}

} // namespace Orvanne::Kestrune
