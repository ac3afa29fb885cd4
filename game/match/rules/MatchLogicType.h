#pragma once

#include "game/match/rules/Score.h"
#include "game/terms/MatchTypes.h"
#include "game/terms/ShotTypes.h"

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

class MatchStatisticsData;
struct JudgeFrameFullScore;

/// How much it takes to win.
struct MatchFormat
{
    int TotalSets = 3;
    int GamesInSet = 6;
    int GamePoints = 4;
    int TieBreakPoints = 7;
};

/// The laws of tennis: what a point decides, who serves next and from where, and when the match is over. It keeps no
/// score; the judge hands in his.
class MatchLogicType
{
public:
    virtual ~MatchLogicType() = default;

    /// The judge calls it once per point. `shotTiming`: how well the last shot was timed.
    virtual void AddPlayerScore(PlayerCourtSides player, GoalReasonTypes reason, TimingState shotTiming, Score& score);
    virtual bool CheckScoreForMatchEnd(const Score& score) const;
    /// Who wins if the match ends now; none when nobody leads.
    virtual PlayerCourtSides GetLeadingPlayer(const Score& score) const { return score.GetLeadingPlayer(); }

    /// Before each serve but a second one.
    void AdvanceToNextServe(const Score& score);
    PlayerCourtSides ServeSide() const { return _serveSide; }
    bool ShouldServeFromRight() const { return _shouldServeFromRight; }
    virtual PreServeAnnouncementType GetServeAnnouncement() const;

    virtual bool HasTimeLimit() const { return false; }
    /// Seconds; -1 without a limit.
    virtual float GetRemainingTime(const MatchStatisticsData& statistics) const { return -1.0f; }

    /// One tiebreak decides the match.
    bool TiebreakOnly() const { return _tiebreakOnly; }
    MatchPhaseType MatchPhase() const { return _matchPhase; }
    /// Step of the change of server within a tiebreak: 0 before its first point, then 1 and 2 in turn.
    int TiebreakPhase() const { return _tiebreakPhase; }
    /// The score at the last change of serve.
    const Score& LastScore() const { return _lastScore; }
    LastBallStatusType LastBallStatus() const { return _lastBallStatus; }
    PlayerCourtSides LastBallPlayer() const { return _lastBallPlayer; }
    /// A fault has decided nothing.
    void MissOnServeReset() { _lastBallStatus = LastBallStatusType::None; }

    /// Goes on from a stored state.
    void SetMatchLogisState(const JudgeFrameFullScore& frame);

    /// Empty when there is nothing to announce.
    static std::string GetAnnouncementAsString(PreServeAnnouncementType announcement);
    /// Who won the last game, set or match; empty when the point decided none.
    std::string GetScoreAsString(std::string_view topPlayerName, std::string_view bottomPlayerName) const;

    // Developers end the current game or set.

    void DebugEndSet(Score& score, int bottomGames, int topGames);
    void DebugEndGame(Score& score, PlayerCourtSides winner);

protected:
    MatchLogicType(bool tiebreakOnly, PlayerCourtSides serveSide, const MatchFormat& format,
                   bool shouldServeFromRight = true);

    void SetLastBall(LastBallStatusType status, PlayerCourtSides player);

private:
    bool IsPointsLeadEnough(const Score& score, int target) const;
    bool IsGameEnd(const Score& score) const;
    bool IsSetEnd(const Score& score) const;
    void EndGame(PlayerCourtSides winner, Score& score);
    void EndSet(Score& score);

    bool _tiebreakOnly;
    MatchFormat _format;
    MatchPhaseType _matchPhase;
    int _tiebreakPhase = 1;
    PlayerCourtSides _serveSide;
    bool _shouldServeFromRight;
    Score _lastScore;
    LastBallStatusType _lastBallStatus = LastBallStatusType::None;
    PlayerCourtSides _lastBallPlayer = PlayerCourtSides::None;
};

/// The whole match is one tiebreak.
class TiebreakMatchLogic final : public MatchLogicType
{
public:
    explicit TiebreakMatchLogic(PlayerCourtSides serveSide, int tieBreakPoints = 7, bool shouldServeFromRight = true)
        : MatchLogicType(true, serveSide, {.TieBreakPoints = tieBreakPoints}, shouldServeFromRight)
    {
    }
};

/// Sets, games and points.
class FullMatchLogic final : public MatchLogicType
{
public:
    FullMatchLogic(PlayerCourtSides serveSide, const MatchFormat& format) : MatchLogicType(false, serveSide, format) {}
};

} // namespace Orvanne::Kestrune
