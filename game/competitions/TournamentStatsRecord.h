#pragma once

#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class PlayerData;

/// How many cups of one kind a player has won.
struct TournamentStatsRecord
{
    /// Key of its name.
    std::string LocKey;
    int GoldCups = 0;
    int SilverCups = 0;
    int BronzeCups = 0;

    bool IsNoCups() const { return GoldCups + SilverCups + BronzeCups == 0; }

    /// Of tournaments and of leagues.
    static std::vector<TournamentStatsRecord> Of(const PlayerData& player);
};

} // namespace Orvanne::Kestrune
