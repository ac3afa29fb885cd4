/*
 * Stores a match's standing in a binary record and restores it; no names or counts go in between
 * the fields, so both methods must keep the same fields in the same order.
 */
#include "game/match/rules/JudgeFrameFullScore.h"

#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

namespace Orvanne::Kestrune {

void JudgeFrameFullScore::Serialize(RecordBinaryWriter& writer) const
{
    writer.Write(MatchType);
    writer.Write(TieBreakPhase);
    writer.Write(BallGroundTouchCount);
    writer.Write(ServeSide);
    writer.Write(LastHitSide);
    writer.Write(IsServing);
    writer.Write(IsSecondServeNow);
    Score.Serialize(writer);
    LastScore.Serialize(writer);
    writer.Write(LastBallStatus);
    writer.Write(LastBallPlayer);
    writer.Write(MatchPhase);
}

void JudgeFrameFullScore::Deserialize(RecordBinaryReader& reader)
{
    // Write takes its type from the member, but here it is spelled out: change both together.
    MatchType = reader.Read<MatchTypes>();
    TieBreakPhase = reader.Read<int32_t>();
    BallGroundTouchCount = reader.Read<int32_t>();
    ServeSide = reader.Read<PlayerCourtSides>();
    LastHitSide = reader.Read<PlayerCourtSides>();
    IsServing = reader.Read<bool>();
    IsSecondServeNow = reader.Read<bool>();
    // Both scores have the same type, so swapping them on one side only would compile and exchange
    // them.
    Score.Deserialize(reader);
    LastScore.Deserialize(reader);
    LastBallStatus = reader.Read<LastBallStatusType>();
    LastBallPlayer = reader.Read<PlayerCourtSides>();
    MatchPhase = reader.Read<MatchPhaseType>();
}

} // namespace Orvanne::Kestrune
