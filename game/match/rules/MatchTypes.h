#pragma once

namespace Orvanne::Kestrune {

// Numbers are stored in records and sent to the server.

enum class MatchTypes
{
    League = 0,
    Training = 1,
    Free = 2,       // free-hits practice
    Server = 3,     // played without a screen for the league
    Replay = 4,
    Friendly = 5,
    Tutorial = 6,
    Developer = 7,
    None = 8,
    Quick = 9,
    Tournament = 10,
    ESports = 11,   // a timed point race
};

enum class TrainingType { None, Basic, Advanced, Mirror, FreeHits };

enum class FriendlyMatchType { None, Facebook, Club, Leaderboard };

enum class TutorialType
{
    Common,
    SwipeSlice,
    Tap,
    SwipeLob,
    SwipeTiming,
    Swipe,
    TargetPractice,
    Customize,
    Skill,
    Basic,
    BoostForehandPower,
    BoostDropShot,
};

/// Why a point ended.
enum class GoalReasonTypes
{
    Common,
    BounceOutOfCourt,
    NetShot,
    SecondBounceOnCourt,
    BounceOutOfServeArea,
    BounceOnOwnCourtSide,
    None,               // a fault without a point
    MissingShootPoint,  // the receiver had set no shot for the ball
    SecondBounceOutOfCourt,
    BallOutOfGameArea,
};

} // namespace Orvanne::Kestrune
