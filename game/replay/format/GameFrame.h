#pragma once

#include "engine/math/Vector3.h"
#include "game/terms/BoostType.h"
#include "game/terms/MatchTypes.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/terms/PowerShotStates.h"
#include "game/terms/ShotTypes.h"

#include <cstddef>
#include <cstdint>
#include <optional>

namespace Orvanne {
class Json;
}

namespace Orvanne::Kestrune {

// A match at one fixed step: what recordings keep of it, and all that an agent sees before it acts. It answers with a
// `TennisAction`.
//
// How to get the bytes: `RecordBinaryWriter(buffer).Write(frame)`; `RecordBinaryReader(bytes).Read(frame)` is the way
// back. A frame always takes 359 bytes. Nothing lies between fields; numbers have 4 bytes, the lowest first, whole ones
// with a sign (enumerations too), the others as IEEE floats; a bool has one byte, 0 or 1. Positions are x, y, z in
// metres from the centre of the court: x to the right, y up, z from the bottom player, who plays at negative z, to the
// top one.
//
//     frame    0 Score: points of the bottom player, 4 of the top player     8 Time (seconds)
//             12 BottomPlayer (152 bytes)   164 TopPlayer (152)   316 Ball (13)   329 Judge (30)
//
//     player   0 Position   12 Orientation (degrees)   16 Stamina (0 to 1)   20 GameState   24 PowerShotState
//             28 BoostType   32 ActionPoints, one after the other:
//             32 ExecutedActualHitPoint (30)    62 ExecutedPlannedHitPoint (30)    92 NextHitPoint (30)
//            122 ExecutedMovePoint (15)        137 NextMovePoint (15)
//     hit point    0 Positon   12 IsNew (1)   13 IsExist (1)   14 ShotType   18 Power   22 Precision   26 ShotTiming
//     move point   0 Positon   12 IsNew (1)   13 IsExist (1)   14 IsFastMotion (1)
//
//     ball     0 Position   12 IsBallOutOfBounds (1)
//     judge    0 MatchType   4 TieBreakPhase   8 BallGroundTouchCount   12 ServeSide   16 LastHitSide
//             20 IsServing (1)   21 IsSecondServeNow (1)   22 Score: bottom player's points, 26 top player's
//
// The enumerations stand in `game/terms`, with the numbers that are written.

/// Of the current game or tiebreak.
struct PointsFrame
{
    int32_t BottomPlayer = 0;
    int32_t TopPlayer = 0;

    bool operator==(const PointsFrame&) const = default;
    static void Layout(auto& it, auto& bytes) { bytes(it.BottomPlayer, it.TopPlayer); }
};

/// Where a character shall hit or go to.
struct PositionedAction
{
    Vector3 Positon;
    /// It is another one than in the frame before.
    bool IsNew = false;
    bool IsExist = false;

    void SetPosition(std::optional<Vector3> position);
    bool IsRealNew() const { return IsExist && IsNew; }
    void CheckForNew(Vector3 previous) { IsNew = !(Positon == previous); }
};

struct ShotPositionedAction : PositionedAction
{
    ShotTypes ShotType = ShotTypes::None;
    float Power = 0.0f;
    float Precision = 0.0f;
    TimingState ShotTiming = TimingState::None;
    /// Before tiredness and boosts; not stored.
    float OriginalPower = 0.0f;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.Positon, it.IsNew, it.IsExist, it.ShotType, it.Power, it.Precision, it.ShotTiming);
    }
};

struct MovePositionedAction : PositionedAction
{
    /// A sprint.
    bool IsFastMotion = false;

    void CheckForNew(const MovePositionedAction& previous)
    {
        IsNew = !(Positon == previous.Positon) || IsFastMotion != previous.IsFastMotion;
    }
    static void Layout(auto& it, auto& bytes) { bytes(it.Positon, it.IsNew, it.IsExist, it.IsFastMotion); }
};

struct ActionPointsFrame
{
    /// The last shot: where the ball was sent, and where the player had aimed.
    ShotPositionedAction ExecutedActualHitPoint;
    ShotPositionedAction ExecutedPlannedHitPoint;
    ShotPositionedAction NextHitPoint;
    MovePositionedAction ExecutedMovePoint;
    MovePositionedAction NextMovePoint;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ExecutedActualHitPoint, it.ExecutedPlannedHitPoint, it.NextHitPoint, it.ExecutedMovePoint,
              it.NextMovePoint);
    }
};

struct PlayerFrame
{
    Vector3 Position;
    float Orientation = 0.0f;
    /// The share that is left, 0 to 1.
    float Stamina = 0.0f;
    GameStates GameState = GameStates::NotInGame;
    PowerShotStates PowerShotState = PowerShotStates::Recharging;
    /// The card that he carries.
    Kestrune::BoostType BoostType = Kestrune::BoostType::None;
    ActionPointsFrame ActionPoints;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.Position, it.Orientation, it.Stamina, it.GameState, it.PowerShotState, it.BoostType, it.ActionPoints);
    }
};

struct Ballframe
{
    Vector3 Position;
    /// No ball is in play.
    bool IsBallOutOfBounds = false;

    static void Layout(auto& it, auto& bytes) { bytes(it.Position, it.IsBallOutOfBounds); }
};

struct JudgeFrame
{
    MatchTypes MatchType = MatchTypes::League;
    int32_t TieBreakPhase = 0;
    /// Since the last hit.
    int32_t BallGroundTouchCount = 0;
    PlayerCourtSides ServeSide = PlayerCourtSides::BottomPlayer;
    PlayerCourtSides LastHitSide = PlayerCourtSides::BottomPlayer;
    bool IsServing = false;
    bool IsSecondServeNow = false;
    PointsFrame Score;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.MatchType, it.TieBreakPhase, it.BallGroundTouchCount, it.ServeSide, it.LastHitSide, it.IsServing,
              it.IsSecondServeNow, it.Score);
    }
};

struct GameFrame
{
    /// Of every frame.
    static constexpr size_t ByteCount = 359;

    PointsFrame Score;
    /// Seconds since the recording began.
    float Time = 0.0f;
    PlayerFrame BottomPlayer;
    PlayerFrame TopPlayer;
    Ballframe Ball;
    JudgeFrame Judge;

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.Score, it.Time, it.BottomPlayer, it.TopPlayer, it.Ball, it.Judge);
    }

    /// To the millimetre, as recordings keep it: what is finer than that would take a third of their length.
    GameFrame Rounded() const;
    /// For reports of what an agent saw when it failed.
    Json ToJson() const;
};

} // namespace Orvanne::Kestrune
