#pragma once

namespace Orvanne::Kestrune {

/// The kinds of camera sequences. Numbers are stored in records, and replays find a sequence by its kind.
enum class CameraAnimationType
{
    None,
    BallBounce,
    FaceFollowBottomCharacter,
    FollowTopCharacter,
    FollowTopCharacterBottomCharacter,
    Congratulation,
    CloseBallMiss,
    BallBounceClose,
    AftermatchZoomOut,
    InstantReplay,
    InstantReplayLeft,
    InstantReplayRight,
    TopDown,
    WinMatchBottomCharacter,
    AceBallBounce,
    Crowd,
    TargetPositionClose,
};

constexpr bool IsInstantReplay(CameraAnimationType type)
{
    return type >= CameraAnimationType::InstantReplay && type <= CameraAnimationType::InstantReplayRight;
}

/// What lets a sequence begin.
enum class CameraTriggerType
{
    None,
    Goal,              // the local player has won a point
    BallHitBeforeGoal, // the opponent can't reach a ball that comes down near a line
    BeforeBallHit,     // the local player is about to hit a perfect stroke
    WinMatchEnd,
    AfterGoalMotion, // the local player goes to his place for the next point
    OpponentShotAnimationStart,
    CloseBallMiss, // a ball of the opponent will miss by a hair
    LoseOrNeutralMatchEnd,
    BallHitBeforeAce,
    InstantReplay,
    LobLoose, // the local player was lobbed at the net
};

} // namespace Orvanne::Kestrune
