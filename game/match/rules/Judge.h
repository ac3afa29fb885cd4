#pragma once

#include "engine/runtime/Component.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/match/rules/MatchLogicType.h"
#include "game/match/rules/MatchTransition.h"
#include "game/match/rules/PointReferee.h"
#include "game/match/rules/ServePlaces.h"
#include "game/steps/StepOrder.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class Ball;
class GameplayDifficultyTunningController;
class GlobalParametrsModifier;
class IMatchPlayer;
class MatchObjectives;
class MatchOffers;
class PlayerSkills;
struct CommanderSetEventArgs;
struct DebugRecordingInfo;
struct HitBallEventArgs;
struct HitInfo;
struct LineUmpireEventFrame;
struct RecoveryStatusEventArgs;

/// The referee. It runs a match from the first serve to the result: places the players, judges every contact of the
/// ball, keeps the score and starts the next serve. Everybody else follows its events.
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

    // Running a match.

    /// Chooses who drives the local player. Throws without a match.
    void InitializeMatch(std::shared_ptr<MatchInfo> match);
    /// Everything random in the match follows from the seed in `match`.
    void StartMatch(std::shared_ptr<MatchInfo> match, Character* bottomPlayer, Character* topPlayer);
    /// Starts the first serve of a match that has been started, or restarted.
    void PlayIfRequested();
    /// Lets a timed race begin. Its first hit does too.
    void PlayGorsefall() { _isMatchReadyToPlay = false; }
    void NewServeMatch();
    /// Plays a serve again from where it stood.
    void NewServeMatch(const JudgeFrameFullScore& judgeState, const ServeCharactersState& charactersState);
    /// Ends the serve without a point. `delay`: until the next one of a lesson.
    void InterruptServe(float delay);

    // Between points.

    /// Cuts the pause short: the next serve comes at once for 0, else under a short fade.
    void InterruptTransition(float delay) { _transition.Interrupt(delay); }
    /// The player wants to go on.
    void InterruptNewServeTransition();
    void ActivateMatchFadeTransition(const MatchTransition::FadeTimes& times = {}) { _transition.StartFade(times); }
    void StartAfterServeCharacterMotion(bool isMatchEnd);
    /// He stands at his place again. When the other one does too, the next serve needn't wait for the rest of the
    /// pause.
    void OnTransitionToServePointMotionEnd(PlayerCourtSides side);

    // Ending a match.

    /// Now. Unless the score or the time has decided it, the opponent wins.
    void InterruptAndEndMatch(bool isTimeLimitInterruption, bool isReplayEndMatchInterruption);
    /// The recording goes no further, but the players do: from here on it is a developer's match.
    void PlayOnAfterReplay();
    void InterruptAndEndMatchWithScore(int bottomPoints, int topPoints, bool isDevCompleted);
    void EndMatch(PlayerCourtSides winner, bool isForceStop, bool isTimeLimitInterruption, bool isDevCompleted);
    void CompleteTutorialMatch() { EndMatch(PlayerCourtSides::BottomPlayer, false, false, false); }
    /// A lesson goes on as a training match; `PlayIfRequested` starts it. Throws when no lesson is played.
    void RestartAsBasicTraining();

    // The match that is played, or was played last.

    const std::shared_ptr<MatchInfo>& CurrentOrPreviousMatch() const { return _currentOrPreviousMatch; }
    /// `None` when no match runs. From its first serve on a replay has the type of the match that it shows.
    MatchTypes OngoingMatchType() const { return _matchType; }
    bool IsReplaying() const { return _matchType != MatchTypes::None && Kestrune::IsReplay(_lastMatchType); }
    /// Stays after the match until it is forgotten.
    MatchTypes CurrentAndLastMatchType() const { return _lastMatchType; }
    /// Whose ways of moving hold: a replay has those of the match that it shows.
    MatchTypes ShownMatchType() const;
    void ForgetLastMatch() { _lastMatchType = MatchTypes::None; }
    std::string LinkToRecording() const;
    Character* BottomPlayer() const { return _bottomPlayer.Get(); }
    Character* TopPlayer() const { return _topPlayer.Get(); }
    Character* GetCharacter(PlayerCourtSides side) const { return IsBottom(side) ? BottomPlayer() : TopPlayer(); }
    /// The same as the rules see him; none without a match.
    IMatchPlayer* GetPlayer(PlayerCourtSides side) const;
    const Kestrune::Score& Score() const { return _score; }
    /// "Game: Ann", after the point that decided it.
    std::string GetScoreAsString() const;
    /// None before the first match.
    const std::shared_ptr<MatchStatisticsData>& MatchStatistics() const { return _statistics; }
    const MatchLogicType& MatchLogic() const { return *_matchLogic; }
    bool IsTiebreakOnlyMacth() const { return _matchLogic->TiebreakOnly(); }
    MatchPhaseType MatchPhase() const { return _matchLogic->MatchPhase(); }
    /// False in lessons and practice, whatever the score.
    bool CheckScoreForMatchEnd() const;

    // How far it is.

    bool IsMatchPlaying() const { return _isMatchPlaying; }
    /// A timed race is held until its start.
    bool IsMatchReadyToPlay() const { return _isMatchReadyToPlay; }
    /// The point is decided and the next serve has not begun.
    bool IsServeWaitAfterScore() const { return _isServeWaitAfterScore; }
    bool IsMatchEndTransition() const { return _isMatchEndTransition; }
    bool IsMatchFadeTransition() const { return _transition.IsFading(); }
    /// From the start of a serve until the ball is struck.
    bool IsServing() const { return _isServing; }
    bool IsSecondServeNow() const { return _referee.IsSecondServe; }
    /// Since the last hit.
    int BallGroundTouchCount() const { return _referee.GroundTouchCount(); }
    /// None between points.
    PlayerCourtSides LastShotFromSide() const { return _referee.LastShotFromSide(); }
    /// No ball is in play, and nobody is about to serve.
    bool IsBallOutOfBounds() const;

    // The next serve.

    PlayerCourtSides ServeSide() const { return _matchLogic->ServeSide(); }
    /// Seen from the server.
    bool IsServeFromRight() const;
    Kestrune::ServeSideRules ServeSideRule = Kestrune::ServeSideRules::NormalGame;
    /// Who serves in lessons; none for the opponent.
    PlayerCourtSides ConstantServeCourtSideForTutorialMatch = PlayerCourtSides::None;
    /// Needs a court, like all that follow.
    Kestrune::ServePlaces ServePlaces() const;
    Vector3 BottomSideStartPoint() const { return ServePlaces().GetStartPoint(PlayerCourtSides::BottomPlayer); }
    Vector3 TopSideStartPoint() const { return ServePlaces().GetStartPoint(PlayerCourtSides::TopPlayer); }
    const Area& TopServeTargetArea() const { return ServePlaces().TopServeTargetArea(); }
    const Area& BottomServeTargetArea() const { return ServePlaces().BottomServeTargetArea(); }
    const Area& GetTargetShotArea(PlayerCourtSides side, bool isServe) const
    {
        return ServePlaces().GetTargetShotArea(side, isServe);
    }
    Vector3 GetServeShotPosition(PlayerCourtSides side) const { return ServePlaces().GetServeShotPosition(side); }
    bool IsBallPosInTargetArea(Vector3 target, PlayerCourtSides shotFromSide, bool isServe) const;
    /// Holds a move within what the rules allow during a serve. `isMotionAllowed` becomes false when it must not start.
    Vector3 CorrectMovePointWithServeAreaIfNeeded(Vector3 target, PlayerCourtSides side, bool isNextShotPointExist,
                                                  bool& isMotionAllowed) const;
    static bool IsScoreFromNearNetArea(PlayerCourtSides side, Vector3 position);

    // What surrounds the play.

    MatchOffers& Offers() const { return *_offers; }
    MatchObjectives& Objectives() const { return *_objectives; }
    /// Puts back what lessons have changed.
    void ResetMatchModifiers();

    /// The next shot of the local player is made easy for him. Draws a random number.
    bool CanBottomNeverMiss();
    GameplayDifficultyTunningController& GameplayDifficultytunningController() const { return *_difficulty; }
    GlobalParametrsModifier& ParametrsModifier() const { return *_parametrsModifier; }

    // The player's touches, for the statistics.

    enum class CourtTouch
    {
        Tap,
        Swipe,
        TapForShot
    };
    void OnCourtInput(CourtTouch touch);

    /// Another referee has decided the point: it counts here too.
    void RemoteAddScoreAck(PlayerCourtSides side, GoalReasonTypes reason);

    // Developers.

    /// None for a fault.
    void DebugAddPoint(PlayerCourtSides side);
    /// That player's opponent plays with these skills from now on, and from there.
    void DeveloperUpdateOpponentParams(const PlayerSkills& skills, Vector3 position, PlayerCourtSides side);
    void DebugEndGameWithScore(int bottomPoints, int topPoints);
    void DebugEndSetWithScore(int bottomGames, int topGames);
    std::string GetJudgeStateLog() const;
    /// Fixed steps are as long as time goes fast: slow motion has as many in a second.
    void TurnTimeScaleFixedDeltaTimeMultiplyer(bool state) { _timeScaleFixedDeltaTimeMultiplyer = state; }
    bool IsTimeScaleFixedDeltaTimeMultiplyer() const { return _timeScaleFixedDeltaTimeMultiplyer; }

    /// Forgets the match; the settings too.
    void ResetState();
    void Reset();

    void Enabled() override;
    void Started() override;
    void FixedStep() override;
    void Frame() override;
    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::Judge)}; }

private:
    void SetupBottomPlayerAI(IMatchPlayer& player, const MatchInfo& match);
    void CreateMatchLogic();
    MatchStartEventArgs StartArgs() const;
    void Follow();

    // The ball.
    Ball* CurrentBall() const;
    void OnHitBall(const HitBallEventArgs& args);
    void OnBallOnGround(Vector3 position, bool isOnGroundCheck);
    void OnBallOutOfGame();
    void OnBallOnNetCollision();
    void OnCommanderSet(const CommanderSetEventArgs& args);
    void OnRecoveryStatus(const RecoveryStatusEventArgs& args);
    bool IsMissingShotPoint() const;
    void DetectPreGoal();

    // A point.
    void Apply(const std::optional<PointReferee::Decision>& decision);
    void AddScore(PlayerCourtSides side, GoalReasonTypes reason);
    void OnGoalScored(PlayerCourtSides side, GoalReasonTypes reason, std::shared_ptr<ServeStatisticsData> serve);
    void GoOnAfterGoal(PlayerCourtSides side);
    void EndServe(PlayerCourtSides goalSide, bool isMatchEnd, float tutorialDelay = 1.0f);
    void AdvanceToNextServe();
    void ForgetPause();
    void RaiseUpdate(PlayerCourtSides lastHitSide);
    JudgeFrameFullScore GetJudgeFrameFullScore() const;
    void ApplyJudgeFrameFullScore(const JudgeFrameFullScore& frame);

    // The end.
    Routine MatchEndRoutine(PlayerCourtSides winner);
    Routine TimeLimitRoutine();
    void SaveMatchResult(PlayerCourtSides winner, bool isForceStop, bool isTimeLimitInterruption, bool isDevCompleted);
    void FillStatistics(bool isForceStop);

    void DebugEnd(bool isBottomWinning, const std::function<void(PlayerCourtSides)>& end);

    std::shared_ptr<MatchInfo> _currentOrPreviousMatch;
    /// The bottom player's first, as the last point has left them.
    std::optional<std::array<float, 2>> _staminaAfterPoint;
    MatchTypes _matchType = MatchTypes::None;
    MatchTypes _lastMatchType = MatchTypes::None;
    Ref<Character> _bottomPlayer;
    Ref<Character> _topPlayer;
    /// Beside them, bottom and top: each step asks for them.
    std::array<IMatchPlayer*, 2> _players{};
    Kestrune::Score _score;
    std::shared_ptr<MatchStatisticsData> _statistics;
    std::unique_ptr<MatchLogicType> _matchLogic;
    PointReferee _referee;

    bool _isStartRequested = false;
    bool _isMatchPlaying = false;
    bool _isMatchReadyToPlay = false;
    bool _isServeWaitAfterScore = false;
    bool _isMatchEndTransition = false;
    bool _isServing = false;
    bool _isPreGoalEventSent = false;
    float _afterScoreServeWaitTimer = 0.0f;
    float _fixedDeltaTime = 0.0f;
    bool _timeScaleFixedDeltaTimeMultiplyer = false;
    std::vector<Subscription> _subscriptions;

    MatchTransition _transition{*this};
    OwnedFixedRoutine _matchEnd;
    /// The result has been handed over.
    std::unique_ptr<MatchEndEventArgs> _matchEndEventArgs;

    std::unique_ptr<MatchOffers> _offers;
    std::unique_ptr<MatchObjectives> _objectives;
    std::unique_ptr<GameplayDifficultyTunningController> _difficulty;
    std::unique_ptr<GlobalParametrsModifier> _parametrsModifier;
};

} // namespace Orvanne::Kestrune
