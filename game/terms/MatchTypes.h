#pragma once

namespace Orvanne::Kestrune {

// Numbers are stored in records and sent to the server.

enum class MatchTypes
{
    League = 0,
    Training = 1,
    Free = 2,   // free-hits practice
    Server = 3, // played without a screen for the league
    Replay = 4,
    Friendly = 5,
    Tutorial = 6,
    Developer = 7,
    None = 8,
    Quick = 9,
    Tournament = 10,
    ESports = 11, // a timed point race
};

// What a match type means for the match: ask these rather than for the type.

/// Its result counts for the player's rating.
constexpr bool IsRatedMatchType(MatchTypes type)
{
    return type == MatchTypes::League || type == MatchTypes::Quick || type == MatchTypes::Tournament;
}
/// The characters do again what was recorded.
constexpr bool IsReplay(MatchTypes type)
{
    return type == MatchTypes::Replay;
}
/// The tutorial leads it.
constexpr bool IsLesson(MatchTypes type)
{
    return type == MatchTypes::Tutorial;
}
/// The player hits as he likes: a serve is no duty, and a ball that ends is no point.
constexpr bool IsFreePractice(MatchTypes type)
{
    return type == MatchTypes::Free;
}
/// A race for points against the clock.
constexpr bool IsRace(MatchTypes type)
{
    return type == MatchTypes::ESports;
}
/// The score ends it. Lessons and practice go on until they are left.
constexpr bool IsScored(MatchTypes type)
{
    return !IsLesson(type) && !IsFreePractice(type);
}

enum class TrainingType
{
    None,
    Basic,
    Advanced,
    Mirror,
    FreeHits
};

enum class FriendlyMatchType
{
    None,
    Facebook,
    Club,
    Leaderboard
};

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
    None,              // a fault without a point
    MissingShootPoint, // the receiver had set no shot for the ball
    SecondBounceOutOfCourt,
    BallOutOfGameArea,
};

/// The loser gave the point away.
constexpr bool IsUnforcedError(GoalReasonTypes reason)
{
    return reason == GoalReasonTypes::BounceOutOfCourt || reason == GoalReasonTypes::NetShot ||
           reason == GoalReasonTypes::BounceOutOfServeArea || reason == GoalReasonTypes::BounceOnOwnCourtSide ||
           reason == GoalReasonTypes::MissingShootPoint;
}

/// The last shot won the point.
constexpr bool IsWinner(GoalReasonTypes reason)
{
    return reason == GoalReasonTypes::Common || reason == GoalReasonTypes::SecondBounceOnCourt ||
           reason == GoalReasonTypes::SecondBounceOutOfCourt || reason == GoalReasonTypes::BallOutOfGameArea;
}

/// Of the current set.
enum class MatchPhaseType
{
    Game,
    Tiebreak
};

/// What the last point decided.
enum class LastBallStatusType
{
    None,
    GameWon,
    SetWon,
    MatchWon
};

/// Called out before a serve.
enum class PreServeAnnouncementType
{
    None,
    GamePoint,
    SetPoint,
    MatchPoint,
    Tiebreak
};

/// Which side of the court serves come from: lessons keep to one.
enum class ServeSideRules
{
    NormalGame,
    RightSide,
    LeftSide
};

} // namespace Orvanne::Kestrune
