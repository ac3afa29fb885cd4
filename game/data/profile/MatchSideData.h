#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class RecordBinaryReader;
class RecordBinaryWriter;

/// What one player did in a match.
struct MatchSideData
{
    // Kept with the result.

    int32_t WinnersCount = 0;
    /// Points won from near the net.
    int32_t NetPoints = 0;
    int32_t UnforcedErrors = 0;
    int32_t Points = 0;
    int32_t Aces = 0;
    /// Won in each set; filled when the match has ended.
    std::vector<int32_t> Games;

    // Known while the match is played.

    int32_t ServesCount = 0;
    /// Points lost by a double fault.
    int32_t MissedServeShots = 0;
    int32_t LobShots = 0;
    int32_t MissedRecovery = 0;
    int32_t SuccessfulRecovery = 0;
    /// Points lost because no shot was set.
    int32_t AbsencedShotPoints = 0;

    std::string GetLog() const;

    static void Describe(Fields& fields);
    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);
};

} // namespace Orvanne::Kestrune
