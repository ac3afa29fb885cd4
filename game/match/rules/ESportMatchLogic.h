#pragma once

#include "game/match/rules/MatchLogicType.h"

namespace Orvanne::Kestrune {

/// A race against the clock: well-timed winners bring most, and lost points cost some. Who has more when time is up
/// wins.
class ESportMatchLogic final : public MatchLogicType
{
public:
    explicit ESportMatchLogic(float timeLimit)
        : MatchLogicType(true, PlayerCourtSides::BottomPlayer, {}), _timeLimit(timeLimit)
    {
    }

    int BottomPlayerScore() const { return _bottomPlayerScore; }
    int TopPlayerScore() const { return _topPlayerScore; }

    void AddPlayerScore(PlayerCourtSides player, GoalReasonTypes reason, TimingState shotTiming, Score& score) override;
    bool CheckScoreForMatchEnd(const Score&) const override { return false; }
    /// By race points, then by points won; level to the end, who scored last.
    PlayerCourtSides GetLeadingPlayer(const Score& score) const override;
    PreServeAnnouncementType GetServeAnnouncement() const override { return PreServeAnnouncementType::None; }
    bool HasTimeLimit() const override { return true; }
    float GetRemainingTime(const MatchStatisticsData& statistics) const override;

private:
    float _timeLimit;
    int _bottomPlayerScore = 0;
    int _topPlayerScore = 0;
};

} // namespace Orvanne::Kestrune
