#pragma once

#include "game/data/profile/MatchSideData.h"
#include "game/data/tables/RewardData.h"
#include "game/terms/PlayerCourtSides.h"

#include <optional>

namespace Orvanne::Kestrune {

/// How a match came out, as it is kept with its result.
class StoredMatchStatistics
{
public:
    /// Of a full match; empty when one tiebreak decided it.
    std::optional<int32_t> SetsCount;
    std::optional<int32_t> GamesCount;
    bool IsCanceled = false;
    /// Of a race, which is not decided by points won; empty otherwise.
    std::optional<PlayerCourtSides> RaceWinner;
    MatchSideData TopPlayer;
    MatchSideData BottomPlayer;
    RewardData Reward;
    /// Seconds with a ball in play.
    float Duration = 0.0f;
    bool FullGame = false;
    /// The location.
    int32_t ClubType = 0;

    MatchSideData& GetStatisticsForSide(PlayerCourtSides side) { return IsBottom(side) ? BottomPlayer : TopPlayer; }
    const MatchSideData& GetStatisticsForSide(PlayerCourtSides side) const
    {
        return IsBottom(side) ? BottomPlayer : TopPlayer;
    }
    int SetBottomPlayerScore() const;
    int SetTopPlayerScore() const;
    PlayerCourtSides WinSide() const;

    /// The form in which the server keeps it.
    static void Describe(Fields& fields);
    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);
};

} // namespace Orvanne::Kestrune
