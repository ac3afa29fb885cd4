#pragma once

#include "game/match/rules/Score.h"
#include "game/terms/MatchTypes.h"

namespace Orvanne::Kestrune {

/// Where a match stands for the judge: taken before every serve, so that the point can be played again from there.
struct JudgeFrameFullScore
{
    MatchTypes MatchType = MatchTypes::League;
    /// Step of the tiebreak's change of server.
    int32_t TieBreakPhase = 0;
    int32_t BallGroundTouchCount = 0;
    PlayerCourtSides ServeSide = PlayerCourtSides::BottomPlayer;
    PlayerCourtSides LastHitSide = PlayerCourtSides::BottomPlayer;
    bool IsServing = false;
    bool IsSecondServeNow = false;
    ScoreFullSerializable Score;
    /// At the serve before.
    ScoreFullSerializable LastScore;
    LastBallStatusType LastBallStatus = LastBallStatusType::None;
    PlayerCourtSides LastBallPlayer = PlayerCourtSides::BottomPlayer;
    MatchPhaseType MatchPhase = MatchPhaseType::Game;

    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);
};

} // namespace Orvanne::Kestrune
