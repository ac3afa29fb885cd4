/*
 * Names the phases of play and the properties of a shot. Members count up from 0 without explicit
 * numbers, so one put in the middle would change the meaning of stored records.
 */
#pragma once

namespace Orvanne::Kestrune {

// Numbers are stored in records and sent to the opponent's device.

enum class GameStates
{
    NotInGame,
    ServePreparation,
    Serve,
    RecoveryMovement,
    PrepareReturnShot,
    Shot,
    PrepareReceiveServe,
    PrepareReturnServe,
};

enum class ShotTypes
{
    None,
    TopSpin,
    Slice,
    Serve,
    Lob,
    Drop,
    Smash,
    Volley,
    Difficult,
    Undefined,
    QuickVolley,
    DifficultStretchVolley,
};

// Not ordered by time throughout: `PerfectServe` stands between `Late` and `TooLate`.
enum class TimingState
{
    None,
    Early,
    Good,
    Perfect,
    LateGood,
    Late,
    PerfectServe,
    TooLate
};

enum class ShotInputType
{
    Auto,
    Tap,
    Swipe,
    Controller,
    ControllerSwipe
};

enum class ShotHandTypes
{
    None,
    Forehand,
    Backhand
};

enum class ShotCircleModifierType
{
    None,
    UsePreviousShotCircle
};

} // namespace Orvanne::Kestrune
