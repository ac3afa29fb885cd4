#pragma once

#include "engine/runtime/Component.h"
#include "game/core/StepOrder.h"
#include "game/match/rules/JudgeEventArgs.h"

#include <memory>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class Area;
class CourtAreas;
class GameplayDifficultyTunningController;
class GlobalParametrsModifier;
class MatchLogicType;
struct DebugRecordingInfo;
struct LineUmpireEventFrame;

/// The referee. It runs a match from the first serve to the result: places the players, judges every contact of the ball,
/// keeps the score and starts the next serve. Everybody else follows its events.
class Judge final : public Component
{
public:
    // A match, in this order.

    static inline StaticEvent<const MatchStartingEventArgs&> MatchStarting;
    static inline StaticEvent<const MatchStartEventArgs&> MatchStarted;
    static inline StaticEvent<const NewServeEventArgs&> NewServeStarted;
    static inline StaticEvent<const GoalEventArgs&> GoalScored;
    static inline StaticEvent<const ServeEndEventData&> ServeEnd_E;
    /// The last point is played; `MatchEnded` follows some seconds later.
    static inline StaticEvent<> MatchEndTransition_e;
    static inline StaticEvent<const MatchEndEventArgs&> MatchEnded;
    /// A lesson goes on as a training match.
    static inline StaticEvent<const MatchStartEventArgs&> MatchRestarted;
    /// A timed race waits for its start.
    static inline StaticEvent<> GorsefallMatchReady;

    // Within a point.

    /// Score, server or the state of the ball have changed.
    static inline StaticEvent<const JudgeUpdateArgs&> JudgeUpdate_E;
    static inline StaticEvent<const BallOnGroundScoreCheckEventArgs&> BallOnGroundScoreCheck_E;
    /// The receiver can't reach the ball any more: the point is decided before the ball is down.
    static inline StaticEvent<const PreGoalEventArgs&> PreGoal_E;

    // Between points.

    static inline StaticEvent<> InterraptTransition_E;
    static inline StaticEvent<> ForceInterraptTransition_E;
    static inline StaticEvent<> ShowWinnerSideMessage_E;
    static inline StaticEvent<> ShowOutOpponentMessage_E;
    static inline StaticEvent<> ScreenBlackedOutEvent;

    // What the match screen offers.

    static inline StaticEvent<bool> ScoreEnabledChanged;
    static inline StaticEvent<bool> AgentModeEnabledChanged;
    static inline StaticEvent<bool> PowerShotAvailabilityChanged;
    static inline StaticEvent<bool> LeaveMatchAvailabilityChanged;

    static inline StaticEvent<const ObjectiveEventArgs&> ObjectiveAdded;
    static inline StaticEvent<const ObjectiveEventArgs&> ObjectiveUpdated;
    static inline StaticEvent<const ObjectiveEventArgs&> ObjectiveCompleted;
    static inline StaticEvent<const ObjectiveEventArgs&> ObjectiveFailed;

    // Passed on between others: whoever knows raises them.

    static inline StaticEvent<> WinCup_E;
    static inline StaticEvent<> WinCupEnd_E;
    static inline StaticEvent<> EndMatchPlayerMovement_E;
    static inline StaticEvent<const UmpireArgs&> LineUmpireNotification;
    static inline StaticEvent<const LineUmpireEventFrame&> LineUmpireStateChangeForRecord;
    static inline StaticEvent<const LineUmpireEventFrame&> LineUmpireRecordNotification;
    static inline StaticEvent<const DebugRecordingInfo&> DebugRecord_E;

    Judge();
    ~Judge() override;

    // The match that is played, or was played last.

    const std::shared_ptr<MatchInfo>& CurrentOrPreviousMatch() const { return _currentOrPreviousMatch; }
    /// `None` when no match runs.
    MatchTypes OngoingMatchType() const { return _matchType; }
    /// Stays after the match until `ForgetLastMatch`.
    MatchTypes CurrentAndLastMatchType() const { return _lastMatchType; }
    Character* BottomPlayer() const { return _bottomPlayer.Get(); }
    Character* TopPlayer() const { return _topPlayer.Get(); }
    Character* GetCharacter(PlayerCourtSides side) const { return IsBottom(side) ? BottomPlayer() : TopPlayer(); }
    const Kestrune::Score& Score() const { return _score; }
    /// None before the first match.
    const std::shared_ptr<MatchStatisticsData>& MatchStatistics() const { return _statistics; }
    const MatchLogicType& MatchLogic() const { return *_matchLogic; }
    PlayerCourtSides ServeSide() const;
    /// The next serve comes from the right of the server.
    bool IsServeFromRight() const;

    // How far it is.

    bool IsMatchPlaying() const { return _isMatchPlaying; }
    /// A timed race is held until its start.
    bool IsMatchReadyToPlay() const { return _isMatchReadyToPlay; }
    /// The point is decided and the next serve has not begun.
    bool IsServeWaitAfterScore() const { return _isServeWaitAfterScore; }
    bool IsMatchEndTransition() const { return _isMatchEndTransition; }
    bool IsMatchFadeTransition() const { return _isMatchFadeTransition; }
    /// The ball in play is a serve that has not come back yet.
    bool IsServing() const { return _isServing; }
    bool IsSecondServeNow() const { return _isSecondServeNow; }
    /// Since the last hit.
    int BallGroundTouchCount() const { return _ballGroundTouchCount; }
    /// None between points.
    PlayerCourtSides LastShotFromSide() const { return _lastShotFromSide; }

private:
    std::shared_ptr<MatchInfo> _currentOrPreviousMatch;
    MatchTypes _matchType = MatchTypes::None;
    MatchTypes _lastMatchType = MatchTypes::None;
    Ref<Character> _bottomPlayer;
    Ref<Character> _topPlayer;
    Kestrune::Score _score;
    std::shared_ptr<MatchStatisticsData> _statistics;
    std::unique_ptr<MatchLogicType> _matchLogic;
    bool _isMatchPlaying = false;
    bool _isMatchReadyToPlay = false;
    bool _isServeWaitAfterScore = false;
    bool _isMatchEndTransition = false;
    bool _isMatchFadeTransition = false;
    bool _isServing = false;
    bool _isSecondServeNow = false;
    int _ballGroundTouchCount = 0;
    PlayerCourtSides _lastShotFromSide = PlayerCourtSides::None;
};

} // namespace Orvanne::Kestrune
