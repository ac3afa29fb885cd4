#pragma once

namespace Orvanne::Kestrune {

class PlayerData;

/// The board beside the club's court: what the player plays next.
class LeagueBoard
{
public:
    /// Nothing in a place without a board.
    static void Write(const PlayerData& player);
};

} // namespace Orvanne::Kestrune
