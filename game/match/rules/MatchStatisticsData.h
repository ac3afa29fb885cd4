#pragma once

#include "engine/runtime/Event.h"
#include "game/data/profile/StoredMatchStatistics.h"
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

/// What happened in a match: counts for each player, and every hit of every serve. The counts are stored with the
/// result; the rest is there while the match is played and shown.
class MatchStatisticsData : public StoredMatchStatistics
{
public:
    /// After every point, not after a fault.
    static inline StaticEvent<const MatchStatisticsUpdateEventArgs&> MatchStatisticsUpdate_E;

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

    /// Of this serve or the one before; none when there was none.
    const BallHitStatisticsData* GetLastBallHitStatistics() const;
    bool IsCharacterHavePowerShotsInMatch(PlayerCourtSides side) const;
    std::string GetLog() const;
};

} // namespace Orvanne::Kestrune
