#pragma once

#include "engine/runtime/Event.h"
#include "game/data/tables/RewardData.h"
#include "game/match/rules/MatchSideData.h"
#include "game/match/rules/ServeStatisticsData.h"

#include <memory>

namespace Orvanne::Kestrune {

struct HitBallEventArgs;
struct HitInfo;
class MatchStatisticsData;

struct MatchStatisticsUpdateEventArgs
{
    const MatchStatisticsData& MatchStatistics;
    const ServeStatisticsData& ServeStatistics;
    /// None when the ball was not hit.
    const BallHitStatisticsData* LastBallHitStatistics = nullptr;
};

/// What happened in a match: counts for each player, and every hit of every serve. The counts are stored with the result;
/// the rest is there while the match is played and shown.
class MatchStatisticsData
{
public:
    /// After every point, not after a fault.
    static inline StaticEvent<const MatchStatisticsUpdateEventArgs&> MatchStatisticsUpdate_E;

    // Kept with the result.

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

    // Known while the match is played.

    /// Seconds.
    float FullMatchDuration = 0.0f;
    GoalReasonTypes LastGoalReason = GoalReasonTypes::Common;
    PlayerCourtSides LastGoalSide = PlayerCourtSides::BottomPlayer;
    int32_t TotalServeCount = 0;
    int32_t TotalBallHitsCount = 0;
    int32_t TapCount = 0;
    int32_t SwipeCount = 0;
    int32_t TapForShotCount = 0;
    float LastSwipeTime = 0.0f;
    /// The player had hidden help.
    bool MatchReducedDifficulty = false;
    std::vector<std::shared_ptr<ServeStatisticsData>> ServesStatistics;
    /// None before the first serve.
    std::shared_ptr<ServeStatisticsData> CurrentServeStatistics;

    // The judge tells what happens. Frames are those of the recording.

    /// A serve that another device starts at frame 0 is not counted.
    void OnNewServe(PlayerCourtSides serveSide, int32_t frame, bool isNetworked);
    /// `hit`: what the players know of it.
    void OnBallHit(const HitBallEventArgs& args, BallHitStatisticsData hit);
    void OnShotAnimationStart(int32_t frame, Vector3 characterPos);
    void OnShotAnimationEnd(int32_t frame);
    /// Once per point or fault; `scoreOfSide` is none for a fault that gives no point. `lastShot`: none without a ball.
    void AddScore(PlayerCourtSides scoreOfSide, GoalReasonTypes reason, const HitInfo* lastShot, bool isFromNearNet);

    // Reading.

    MatchSideData& GetStatisticsForSide(PlayerCourtSides side) { return IsBottom(side) ? BottomPlayer : TopPlayer; }
    const MatchSideData& GetStatisticsForSide(PlayerCourtSides side) const { return IsBottom(side) ? BottomPlayer : TopPlayer; }
    int SetBottomPlayerScore() const;
    int SetTopPlayerScore() const;
    /// Who won, by what is stored.
    PlayerCourtSides WinSide() const;
    /// Of this serve or the one before; none when there was none.
    const BallHitStatisticsData* GetLastBallHitStatistics() const;
    bool IsCharacterHavePowerShotsInMatch(PlayerCourtSides side) const;
    std::string GetLog() const;

    /// The form in which the server keeps it.
    static void Describe(Fields& fields);
    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);
};

} // namespace Orvanne::Kestrune
