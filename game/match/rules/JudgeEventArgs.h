#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Ref.h"
#include "game/match/rules/JudgeFrameFullScore.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/Score.h"
#include "game/match/rules/ServeCharactersState.h"

namespace Orvanne::Kestrune {

class Character;
class LeagueFixtures;
class MatchObjective;
class MatchStatisticsData;
class Record;
struct ServeStatisticsData;

// What the judge's events tell. Records are the listeners' to keep; scores are copies of the moment.

struct MatchStartingEventArgs
{
    std::shared_ptr<MatchInfo> Match;
    Ref<Character> TopCharacter;
    Ref<Character> BottomCharacter;
};

struct MatchStartEventArgs
{
    std::shared_ptr<Kestrune::MatchInfo> MatchInfo;
    Ref<Character> BottomCharacter;
    Ref<Character> TopCharacter;
    Kestrune::Score Score;

    const std::shared_ptr<const CoachInfo>& SelectedCoach() const { return MatchInfo->SelectedCoach; }
    MatchTypes Matchtype() const { return MatchInfo->Type; }
    bool IsReplay() const { return MatchInfo->IsReplay(); }
    int32_t Seed() const { return MatchInfo->RngSeed; }
};

struct MatchEndEventArgs
{
    std::shared_ptr<Kestrune::MatchInfo> MatchInfo;
    std::shared_ptr<MatchStatisticsData> Statistics;
    std::shared_ptr<Record> GameplayRecord;
    PlayerCourtSides WinnerSide = PlayerCourtSides::None;
    /// The points that each side won in the whole match.
    Kestrune::Score Score;
    /// Left, or cut off, before the score decided it.
    bool IsForceStop = false;
    bool IsMatchTimeLimitReached = false;
    bool IsDevCompleted = false;
    Ref<Character> BottomCharacter;
    Ref<Character> TopCharacter;
    /// Empty when the match had nothing worth seeing again.
    std::optional<int32_t> HighlightScore;
    std::shared_ptr<LeagueFixtures> Fixture;

    MatchTypes MatchType() const { return MatchInfo->Type; }
    bool IsReplay() const { return MatchInfo->IsReplay(); }
    const std::shared_ptr<const CoachInfo>& SelectedCoach() const { return MatchInfo->SelectedCoach; }
};

struct NewServeEventArgs
{
    PlayerCourtSides ServeSide = PlayerCourtSides::None;
    Kestrune::Score Score;
    JudgeFrameFullScore BeforeNewServeJudgeState;
    ServeCharactersState BeforeNewServeCharactersState;
    /// Of the point before.
    GoalReasonTypes GoalReason = GoalReasonTypes::None;
    PreServeAnnouncementType PreServeAnnouncement = PreServeAnnouncementType::None;
    Kestrune::LastBallStatusType LastBallStatusType = Kestrune::LastBallStatusType::None;
    /// 0 for the first serve of the match.
    int ServeIndex = 0;
};

struct ServeEndEventData
{
    /// Who served.
    PlayerCourtSides ServeSide = PlayerCourtSides::None;
    /// Who won the point; none after a fault or an interruption.
    PlayerCourtSides GoalSide = PlayerCourtSides::None;
};

struct GoalEventArgs
{
    std::shared_ptr<Kestrune::MatchInfo> MatchInfo;
    /// Who won the point; none after a first fault.
    PlayerCourtSides GoalOfPlayer = PlayerCourtSides::None;
    Kestrune::Score Score;
    GoalReasonTypes GoalReason = GoalReasonTypes::None;
    /// It ends the match.
    bool IsMatchBall = false;
    LastBallStatusType BallStatusType = LastBallStatusType::None;
    /// None for a point that was not played.
    std::shared_ptr<ServeStatisticsData> ServeStatistics;
};

struct PreGoalEventArgs
{
    /// Whose ball can't be reached any more.
    PlayerCourtSides GoalOfPlayer = PlayerCourtSides::None;
};

struct JudgeUpdateArgs
{
    PlayerCourtSides ServeSide = PlayerCourtSides::None;
    int BallGroundTouchCount = 0;
    PlayerCourtSides LastHitSide = PlayerCourtSides::None;
    Kestrune::Score Score;
    bool IsServing = false;
};

struct BallOnGroundScoreCheckEventArgs
{
    Vector3 BouncePosition;
    /// Zero inside.
    Vector3 OutOfTargetareaDistance;
    /// The ball was there; otherwise it is only expected to come down there.
    bool IsOnGroundCheck = false;
};

struct ObjectiveEventArgs
{
    MatchObjective& Objective;
    /// Only its count has changed.
    bool IsValueUpdate = false;
    bool IsObjectiveTryFailed = false;
};

// Numbers are stored in records.
enum class UmpirePositions
{
    none,
    TopLeft,
    TopCenter,
    TopRight,
    DonwLeft,
    DownCenter,
    DownRight,
    TopChair,
    DownChair
};
enum class UmpireLines
{
    none,
    Left,
    Central,
    Right
};

struct UmpireArgs
{
    UmpirePositions UmpirePosition = UmpirePositions::none;
    UmpireLines UmpireLine = UmpireLines::none;
    Vector3 BallGroundTouch;
    Vector3 BallOutCourtArea;
    GoalReasonTypes GoalReasonType = GoalReasonTypes::Common;
};

} // namespace Orvanne::Kestrune
