// How the judge decides points by what the ball and the players do, and how a match ends.

#include "game/match/rules/Judge.h"

#include "engine/data/Format.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/CharacterMotionEvents.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/FixedWaitForCameraAnimationsEnd.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/GlobalParametrsModifier.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/MatchLog.h"
#include "game/match/rules/MatchObjectives.h"
#include "game/match/rules/MatchOffers.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/steps/FixedStepRoutinesHandler.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

Ball* Judge::CurrentBall() const
{
    const BallMotion* balls = Grid::BM();
    return balls ? balls->CurrentBall() : nullptr;
}

// Takes the ball out of the serve phase and starts judging the new shot. The referee is told
// before the update is raised, so the update describes the state after this hit.
void Judge::OnHitBall(const HitBallEventArgs& args)
{
    // The point is already decided while the next serve is awaited, so a late hit must not reach
    // the referee or the statistics.
    if (_isServeWaitAfterScore) {
        return;
    }
    _isMatchReadyToPlay = false;
    _isServing = false;
    _referee.OnHit(args.ShotFromSide);
    RaiseUpdate(args.ShotFromSide);

    // Positions are captured at the moment of the hit; a missing player simply leaves its fields
    // at their defaults.
    BallHitStatisticsData hit;
    hit.FrameNumber = IMatchRecorder::Current().CurrentFrameNumber();
    if (const IMatchPlayer* hitter = GetPlayer(args.ShotFromSide)) {
        hit.HittingCharacterPos = hitter->Position();
        hitter->DescribeHit(hit);
    }
    if (const IMatchPlayer* receiver = GetPlayer(Invert(args.ShotFromSide))) {
        hit.ReceivingCharacterPos_RecoveryEnd = receiver->Position();
    }
    _statistics->OnBallHit(args, std::move(hit));
    _transition.EndFade();
}

// Judges a bounce, whether the ball really touched the ground or DetectPreGoal foresees it. The
// position is turned into three facts about the court, the referee decides from them, and
// listeners are told afterwards.
void Judge::OnBallOnGround(Vector3 position, bool isOnGroundCheck)
{
    PlayerCourtSides shotFromSide = LastShotFromSide();
    if (_isServeWaitAfterScore || shotFromSide == PlayerCourtSides::None) {
        return;
    }
    // The ball can forbid scoring, but that applies from the second touch on; a first bounce is
    // still judged.
    if (BallGroundTouchCount() > 0 && Grid::BM() && Grid::BM()->ForbidJudgeAddScore()) {
        Log::Write(LogCategory::Match, "Judge add point aborted");
        return;
    }
    // Where the shot was sent decides, not what rounding makes of it.
    const IMatchPlayer* hitter = GetPlayer(shotFromSide);
    if (const ShotPoint* shot = hitter ? hitter->ExecutedShotPoint() : nullptr) {
        // A bounce within 0.01 of the planned point is moved onto it. Without this, a shot aimed
        // exactly at a line could be called out because of a tiny simulation error.
        if (Distance(shot->ActualPosition, position) <= 0.01f) {
            position = shot->ActualPosition;
        }
    }

    const CourtAreas& court = *CourtAreas::Current();
    Vector3 outOfHalf;
    Vector3 outOfServiceBox;
    Vector3 unused;
    PointReferee::Landing landing;
    landing.IsOnReceiversHalf =
        court.GetAreaByCourtSide(Invert(shotFromSide)).ContainsInAreaBoxWithBallMargin(position, outOfHalf);
    landing.IsOnOwnHalf = court.GetAreaByCourtSide(shotFromSide).ContainsInAreaBoxWithBallMargin(position, unused);
    landing.IsInServiceBox =
        GetTargetShotArea(ServeSide(), true).ContainsInAreaBoxWithBallMargin(position, outOfServiceBox);
    // Read before the referee handles the bounce, since that call may change whether a serve is
    // being judged. A serve is measured against the service box, any other shot against the
    // receiver's half.
    Vector3 outOfTargetArea = _referee.IsServeJudged() ? outOfServiceBox : outOfHalf;

    // May award the point, and through it end the serve or start the match end, before the two
    // events below are raised. That is why shotFromSide was stored at the top.
    Apply(_referee.OnGround(landing, IsMissingShotPoint()));
    BallOnGroundScoreCheck_E.Invoke({position, outOfTargetArea, isOnGroundCheck});
    RaiseUpdate(shotFromSide);
}

void Judge::OnBallOutOfGame()
{
    if (!_isServeWaitAfterScore) {
        Apply(_referee.OnOutOfGame(IsMissingShotPoint()));
    }
}

void Judge::OnBallOnNetCollision()
{
    if (!_isServeWaitAfterScore) {
        Apply(_referee.OnNet());
    }
}

// Tells the referee whether the receiver has no way left to reach the ball. In a networked match
// the receiver's own flag answers; otherwise it is derived from the planned shot.
bool Judge::IsMissingShotPoint() const
{
    const Ball* ball = CurrentBall();
    const AdjustmentParametrs* plan = ball ? ball->AdjustmentParameters().get() : nullptr;
    const IMatchPlayer* receiver = GetPlayer(Invert(LastShotFromSide()));
    if (receiver && _currentOrPreviousMatch->IsNetworked) {
        return receiver->HasLetBallPass(); // his own device knows, and tells the other one
    }
    // Without a successful plan nothing can be said about the receiver, and a ball going out or
    // into the net is not his miss, so these cases give false.
    if (!plan || !plan->IsAutoAdjustmentSuccessful() || !receiver || ball->IsBallFlyingOutOrHittingNet()) {
        return false;
    }
    // No next shot, or one whose timing is already too late, both mean the ball is lost to him.
    const ShotPoint* shot = receiver->NextShotPoint();
    return !shot || shot->ShotPointTiming == TimingState::TooLate;
}

// Awards a point early, once the ball has passed a receiver who has given up, instead of waiting
// for it to land. It judges the predicted bounces through the same handlers as real ones.
void Judge::DetectPreGoal()
{
    const Ball* ball = CurrentBall();
    if (!ball || !ball->HitInfo() || _isPreGoalEventSent || _isServeWaitAfterScore) {
        return;
    }
    PlayerCourtSides hitter = ball->HitInfo()->ShotFromCourtSide;
    const IMatchPlayer* receiver = GetPlayer(Invert(hitter));
    if (!receiver) {
        return;
    }
    // The remote player has seen his own ball later: he may still get it.
    float farBehind = receiver->IsRemote() ? 2.0f : 0.5f;
    // The sign makes the distance positive once the ball is past the receiver, whichever end he
    // plays. If bottom hits and the ball is at z 12.6 with the receiver at 12.0, behind is 0.6:
    // enough for a local player at 0.5, not for a remote one at 2.0.
    float behind = (ball->Position().z - receiver->Position().z) * (IsBottom(hitter) ? 1.0f : -1.0f);
    if (behind < farBehind || !receiver->HasGivenUpBall() || ball->IsBallFlyingOutOrHittingNet()) {
        return;
    }
    // Set before judging, so that the handlers and listeners called below cannot bring about a
    // second early decision for this shot.
    _isPreGoalEventSent = true;
    bool isInGameArea = CourtAreas::Current()->IsPositionInGameArea(ball->FistBouncePosition());
    // The first bounce decides for both passes whether the ball is in the game area. The second
    // bounce gives the referee the double bounce that loses a rally. If the first pass scores,
    // _isServeWaitAfterScore is set, and the handlers check it before judging again.
    for (Vector3 bounce : {ball->FistBouncePosition(), ball->SecondBouncePosition()}) {
        if (isInGameArea) {
            OnBallOnGround(bounce, false);
        } else {
            OnBallOutOfGame();
        }
    }
    PreGoal_E.Invoke({hitter});
}

// When a human takes over the bottom player from the AI during bottom's serve, and no shot is
// planned or executed yet, the serve is prepared anew. With a shot already under way it is left
// alone.
void Judge::OnCommanderSet(const CommanderSetEventArgs& args)
{
    IMatchPlayer* player = GetPlayer(PlayerCourtSides::BottomPlayer);
    bool isHumanTakingOver = IsBottom(args.CourtSide) && args.OldCommanderType == CommanderTypes::PluginAI &&
                             args.NewCommanderType == CommanderTypes::Human;
    if (_isServing && IsBottom(ServeSide()) && isHumanTakingOver && player && !player->NextShotPoint() &&
        !player->ExecutedShotPoint()) {
        player->PrepareServeGame();
    }
}

void Judge::OnRecoveryStatus(const RecoveryStatusEventArgs& args)
{
    MatchSideData& side = _statistics->GetStatisticsForSide(args.CharacterSide);
    ++(args.IsMissingRecovery ? side.MissedRecovery : side.SuccessfulRecovery);
}

// A tap for a shot is also counted as a tap: after two of them and three plain taps,
// TapForShotCount is 2 and TapCount is 5.
void Judge::OnCourtInput(CourtTouch touch)
{
    if (!_isMatchPlaying) {
        return;
    }
    switch (touch) {
    case CourtTouch::TapForShot:
        ++_statistics->TapForShotCount;
        [[fallthrough]];
    case CourtTouch::Tap:
        ++_statistics->TapCount;
        break;
    case CourtTouch::Swipe:
        ++_statistics->SwipeCount;
        _statistics->LastSwipeTime = Time::Now();
        break;
    }
}

// A point.

void Judge::Apply(const std::optional<PointReferee::Decision>& decision)
{
    // No decision means that the rally goes on.
    if (decision) {
        AddScore(decision->Winner, decision->Reason);
    }
}

// The difficulty controller hears of the point last, after RemoteAddScoreAck has changed the
// score, informed listeners and chosen how play continues.
void Judge::AddScore(PlayerCourtSides side, GoalReasonTypes reason)
{
    Log::Write(LogCategory::Match, "AddScore: {0} - {1}", side, reason);
    RemoteAddScoreAck(side, reason);
    _difficulty->UpdateMatchScore(side);
}

// Books the outcome of a rally: statistics first, then the score, then the goal event, then the
// next step. A side of None means that nobody won the point, which is how a missed first serve
// arrives here.
void Judge::RemoteAddScoreAck(PlayerCourtSides side, GoalReasonTypes reason)
{
    Ball* ball = CurrentBall();
    const HitInfo* lastShot = ball ? ball->HitInfo().get() : nullptr;
    // The ball may be gone by now, so the last shot can be null. The near-net test is then skipped
    // and the point counts as not scored from there.
    _statistics->AddScore(side, reason, lastShot, lastShot && IsScoreFromNearNetArea(side, lastShot->StartPos));
    _referee.IsSecondServe = side == PlayerCourtSides::None;
    if (ball) {
        ball->SetIsScored(true);
    }
    // Reads the flag set just above. A missed first serve leaves the score alone and just resets
    // the serve; otherwise the match logic adds the point.
    if (IsSecondServeNow()) {
        _matchLogic->MissOnServeReset();
    } else {
        _matchLogic->AddPlayerScore(side, reason, lastShot ? lastShot->ShotTiming : TimingState::None, _score);
    }
    // Raised before listeners run, because the ball handlers use it to ignore whatever the ball
    // still does after the point.
    _isServeWaitAfterScore = true;
    OnGoalScored(side, reason, _statistics->CurrentServeStatistics);
    GoOnAfterGoal(side);
}

// Must be called after the score has changed, as the event carries both the new score and whether
// it ends the match. The debug shortcuts pass a null serve, since no rally was played.
void Judge::OnGoalScored(PlayerCourtSides side, GoalReasonTypes reason, std::shared_ptr<ServeStatisticsData> serve)
{
    GoalEventArgs args{
        _currentOrPreviousMatch, side, _score, reason, CheckScoreForMatchEnd(), _matchLogic->LastBallStatus(),
        std::move(serve)};
    GoalScored.Invoke(args);
    _difficulty->OnGoal(args);
    IMatchRecorder::Current().AnalyzeGoalForMatchReview(args);
}

// Chooses between the closing routine and the next serve. The winner of the match is read from the
// score and need not be the side that took this last point.
void Judge::GoOnAfterGoal(PlayerCourtSides side)
{
    if (!_isMatchPlaying) {
        return; // a listener has ended the match
    }
    if (CheckScoreForMatchEnd()) {
        _matchEnd.Start(MatchEndRoutine(_matchLogic->GetLeadingPlayer(_score)));
    } else {
        EndServe(side, false);
    }
}

void Judge::RaiseUpdate(PlayerCourtSides lastHitSide)
{
    JudgeUpdate_E.Invoke({ServeSide(), BallGroundTouchCount(), lastHitSide, _score, _isServing});
}

bool Judge::CanBottomNeverMiss()
{
    // In a lesson a ball goes where it was aimed; only serves may miss.
    return IsLesson(_matchType) ? !_isServing : _difficulty->CanBottomNeverMiss();
}

// Modes without scoring are not ended by points, whatever the score says; the type is tested
// first, so the match logic is not asked for them.
bool Judge::CheckScoreForMatchEnd() const
{
    return IsScored(_matchType) && _matchLogic->CheckScoreForMatchEnd(_score);
}

std::string Judge::GetScoreAsString() const
{
    const MatchInfo& match = *_currentOrPreviousMatch;
    return _matchLogic->GetScoreAsString(match.OpponentName(),
                                         match.PlayerData ? match.PlayerData->Name : std::string());
}

// Where serves and shots go.

bool Judge::IsServeFromRight() const
{
    // The right-side rule overrides the score, and normal play follows the match logic. Under any
    // other rule the serve comes from the left.
    return ServeSideRule == ServeSideRules::RightSide ||
           (ServeSideRule == ServeSideRules::NormalGame && _matchLogic->ShouldServeFromRight());
}

Kestrune::ServePlaces Judge::ServePlaces() const
{
    return {*CourtAreas::Current(), ServeSide(), IsServeFromRight()};
}

bool Judge::IsBallPosInTargetArea(Vector3 target, PlayerCourtSides shotFromSide, bool isServe) const
{
    Vector3 outside;
    return GetTargetShotArea(shotFromSide, isServe).ContainsInAreaBoxWithBallMargin(target, outside);
}

// Keeps players where the rules allow them to stand during a serve. Outside a serve, in free
// practice, or when bottom serves and already has a next shot, the target is returned unchanged.
Vector3 Judge::CorrectMovePointWithServeAreaIfNeeded(Vector3 target, PlayerCourtSides side, bool isNextShotPointExist,
                                                     bool& isMotionAllowed) const
{
    // This early return does not write isMotionAllowed, so the caller has to give it a value
    // beforehand.
    if (!_isServing || IsFreePractice(_matchType) || (isNextShotPointExist && IsBottom(ServeSide()))) {
        return target;
    }
    // No corrected point means that the player may not move at all; the original target is then
    // returned together with isMotionAllowed set to false.
    std::optional<Vector3> corrected = ServePlaces().CorrectMovePoint(target, side, isNextShotPointExist);
    isMotionAllowed = corrected.has_value();
    return corrected.value_or(target);
}

// Looks at the front areas on the scorer's own side, so it holds when the last shot began there.
// Without a court or a scorer the answer is false.
bool Judge::IsScoreFromNearNetArea(PlayerCourtSides side, Vector3 position)
{
    const CourtAreas* court = CourtAreas::Current();
    if (!court || side == PlayerCourtSides::None) {
        return false;
    }
    const Area& left = IsBottom(side) ? court->BottomLeftArea : court->TopLeftArea;
    const Area& right = IsBottom(side) ? court->BottomRightArea : court->TopRightArea;
    return left.Contains(position) || right.Contains(position);
}

// Without a ball the rally is over, unless a player is preparing, hitting or awaiting a serve,
// when the ball is merely not in play yet. A missing player counts as not in the game, so with no
// ball and no players the result is true.
bool Judge::IsBallOutOfBounds() const
{
    if (CurrentBall()) {
        return false;
    }
    for (PlayerCourtSides side : BothSides) {
        const IMatchPlayer* player = GetPlayer(side);
        GameStates state = player ? player->GameState() : GameStates::NotInGame;
        if (state == GameStates::ServePreparation || state == GameStates::Serve ||
            state == GameStates::PrepareReceiveServe) {
            return false;
        }
    }
    return true;
}

// The end.

Routine Judge::MatchEndRoutine(PlayerCourtSides winner)
{
    // Fixed waits for the closing scene: 6 seconds, then up to 10 more passed as the limit of the
    // camera wait, so about 16 seconds at the longest.
    constexpr float matchEndDelay = 6.0f;
    constexpr float maxCloseUpTime = 10.0f;
    _isMatchEndTransition = true;
    MatchEndTransition_e.Invoke();
    EndServe(winner, true);
    // Done ahead of the waits, so that the outcome is stored early and EndMatch later finds it
    // ready.
    SaveMatchResult(winner, false, false, false);
    co_await FixedWaitForSeconds(matchEndDelay);
    co_await FixedWaitForCameraAnimationsEnd(maxCloseUpTime);
    EndMatch(winner, false, false, false);
}

// The short wait separates closing the serve from ending the match. As nothing is saved here,
// EndMatch does it with the time limit flag.
Routine Judge::TimeLimitRoutine()
{
    _isMatchEndTransition = true;
    EndServe(PlayerCourtSides::None, true);
    co_await FixedWaitForSeconds(0.2f);
    InterruptAndEndMatch(true, false);
}

void Judge::InterruptAndEndMatch(bool isTimeLimitInterruption, bool isReplayEndMatchInterruption)
{
    MatchLog::Written_E.Invoke({"init", "InterruptAndEndMatch", {}, 0});
    if (!_isMatchPlaying) {
        return;
    }
    IMatchRecorder::Current().StopRecording();
    IMatchRecorder::Current().StopPlayback();
    // The leader is asked for only when the match is decided, by score or by a time limit the mode
    // really has. A player who quits at 3:2 in his favour therefore still loses.
    bool isDecided = CheckScoreForMatchEnd() || (isTimeLimitInterruption && _matchLogic->HasTimeLimit());
    bool isBottomWinning = isDecided && IsBottom(_matchLogic->GetLeadingPlayer(_score));
    // The second argument marks a cancelled match: true for an undecided one, false when a replay
    // is being ended.
    EndMatch(isBottomWinning ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer,
             !isDecided && !isReplayEndMatchInterruption, isTimeLimitInterruption, false);
}

// Lets play continue live from a point in a replay. The three copies of the match type change
// together, so that checks made on the judge and on the match agree, and the limits the judge sets
// for replays no longer apply.
void Judge::PlayOnAfterReplay()
{
    _currentOrPreviousMatch->Type = _matchType = _lastMatchType = MatchTypes::Developer;
    _offers->OnMatchStart();
    if (IsServing() || IsServeWaitAfterScore()) {
        InterruptTransition(0.0f); // nobody has told them to serve
    }
}

void Judge::InterruptAndEndMatchWithScore(int bottomPoints, int topPoints, bool isDevCompleted)
{
    if (!_isMatchPlaying) {
        return;
    }
    // The statistics are updated as well, because SaveMatchResult takes the reported score from
    // them and not from _score.
    _score = {bottomPoints, topPoints};
    _statistics->BottomPlayer.Points = bottomPoints;
    _statistics->TopPlayer.Points = topPoints;
    EndMatch(_score.GetLeadingPlayer(), false, false, isDevCompleted);
}

// Ends the match once: a call while none is played just sends a report. Saving, teardown and the
// final event follow in that order, so that listeners find a judge ready to start again.
void Judge::EndMatch(PlayerCourtSides winner, bool isForceStop, bool isTimeLimitInterruption, bool isDevCompleted)
{
    if (!_isMatchPlaying) {
        Grid::BugReporter().SendAutoReport("Try End Match While Not Playing Match", GetJudgeStateLog());
        return;
    }
    // When the result was saved earlier by MatchEndRoutine, that one stands and the arguments of
    // this call have no effect on it.
    if (!_matchEndEventArgs) {
        SaveMatchResult(winner, isForceStop, isTimeLimitInterruption, isDevCompleted);
    }
    if (auto routines = Grid::FixedStepRoutinesHandler()) {
        routines->InteruptTransitionActionToExecute = nullptr;
    }
    // From here on, nested calls from players or listeners are turned away by the check at the
    // top.
    _isMatchPlaying = false;
    _currentOrPreviousMatch->IsComplete = true;
    _subscriptions.clear();
    _difficulty->Unsubscribe();
    IMatchRecorder& recorder = IMatchRecorder::Current();
    // Uses the match type and the finished statistics, so it sits between the save and the reset
    // to None.
    _matchEndEventArgs->HighlightScore = recorder.CalculateMatchScore(_matchType, *_statistics);
    recorder.StopRecording();
    _transition.Stop();
    _matchEnd.Stop();

    IMatchPlayer* bottom = GetPlayer(PlayerCourtSides::BottomPlayer);
    IMatchPlayer* top = GetPlayer(PlayerCourtSides::TopPlayer);
    if (bottom && top) {
        bottom->OnMatchEnd();
        top->OnMatchEnd();
        // The original parameters are restored after both players have handled the end, and just
        // when both exist, since the call needs the two of them.
        _parametrsModifier->RestoreOriginalCharacterParams(*bottom, *top);
    }
    _offers->OnMatchEnd();
    if (_currentOrPreviousMatch->IsReplay()) {
        recorder.StopPlayback();
        recorder.ReleaseSelectedRecord();
    }
    Log::Write(LogCategory::Match,
               "\nTotalServeCount: {0}\nPlayerServeCount: {1}\nBallHitCount: {2}\nTapCount: {3}\nMatchDuration: {4:F0}"
               "\nFullMatchDuration: {5:F0}",
               _statistics->TotalServeCount, _statistics->BottomPlayer.ServesCount, _statistics->TotalBallHitsCount,
               _statistics->TapCount, _statistics->Duration, _statistics->FullMatchDuration);
    IMatchSession::Current().FinishTutorial();
    _matchType = MatchTypes::None;
    // Emptying the member lets the next match save its own result; its null state is what EndMatch
    // tests.
    auto args = std::move(_matchEndEventArgs);
    MatchEnded.Invoke(*args);
    top = GetPlayer(PlayerCourtSides::TopPlayer);
    // Checked again because a listener may have begun a new match, whose wall opponent must stay.
    if (!_isMatchPlaying && top && top->CommanderType() == CommanderTypes::WallAI) {
        top->SetCommander(CommanderTypes::PluginAI, IMatchPlayer::AgentRole::Playing);
    }
}

// Builds the end event and hands it to the session. Open objectives fail first, and the statistics
// are completed before the event points to them.
void Judge::SaveMatchResult(PlayerCourtSides winner, bool isForceStop, bool isTimeLimitInterruption,
                            bool isDevCompleted)
{
    _objectives->FailAll();
    FillStatistics(isForceStop);
    const MatchInfo& match = *_currentOrPreviousMatch;
    // In a replay the recorded score and stored statistics win over what was computed, and the
    // winner passed in is dropped. The statistics are copied into the existing object, so others
    // who share it see the recorded values.
    if (auto recorded = match.IsReplay() ? IMatchRecorder::Current().SelectedResult() : std::nullopt) {
        _score = recorded->Score;
        // What isn't stored the players still go by.
        static_cast<StoredMatchStatistics&>(*_statistics) = *recorded->Statistics;
        winner = _score.GetLeadingPlayer();
    }
    // Placed after the replay block so that a replayed race names the recorded winner.
    if (IsRace(match.Type)) {
        _statistics->RaceWinner = winner;
    }
    _statistics->ClubType = IMatchSession::Current().ClubType();

    _matchEndEventArgs = std::make_unique<MatchEndEventArgs>();
    MatchEndEventArgs& args = *_matchEndEventArgs;
    args.MatchInfo = _currentOrPreviousMatch;
    args.Statistics = _statistics;
    args.GameplayRecord = IMatchRecorder::Current().GameplayRecord(match.IsReplay());
    args.WinnerSide = winner;
    args.Score = {_statistics->BottomPlayer.Points, _statistics->TopPlayer.Points};
    args.IsForceStop = isForceStop;
    args.IsMatchTimeLimitReached = isTimeLimitInterruption;
    args.IsDevCompleted = isDevCompleted;
    args.BottomCharacter = _bottomPlayer;
    args.TopCharacter = _topPlayer;
    args.Fixture = IMatchSession::Current().CurrentFixture();
    IMatchSession::Current().SaveMatchResult(args);
}

// Adds set scores to the existing lists, so calling it twice for one match would list them twice.
// A tie-break match gets no set or game counts.
void Judge::FillStatistics(bool isForceStop)
{
    const MatchInfo& match = *_currentOrPreviousMatch;
    _statistics->IsCanceled = isForceStop && !match.IsReplay();
    _statistics->FullGame = !match.IsTieBreakOnly;
    if (_statistics->FullGame) {
        _statistics->SetsCount = match.Format().TotalSets;
        _statistics->GamesCount = match.Format().GamesInSet;
    }
    const auto& bottom = _score.GameBottomPlayerScoreList;
    const auto& top = _score.GameTopPlayerScoreList;
    // Stops at the first set where neither side has a game: 6:4, 3:6, 0:0 stores two sets.
    for (size_t set = 0; set < bottom.Size() && (bottom[set] != 0 || top[set] != 0); ++set) {
        _statistics->BottomPlayer.Games.push_back(bottom[set]);
        _statistics->TopPlayer.Games.push_back(top[set]);
    }
}

// Developers.

void Judge::DebugAddPoint(PlayerCourtSides side)
{
    if (_isMatchPlaying) {
        AddScore(side, GoalReasonTypes::BallOutOfGameArea);
        RaiseUpdate(LastShotFromSide());
    }
}

void Judge::DeveloperUpdateOpponentParams(const PlayerSkills& skills, Vector3 position, PlayerCourtSides side)
{
    // The side names the player whose opponent is changed: with BottomPlayer the top character
    // gets the skills and position. Nothing happens if that character does not exist.
    if (Character* opponent = GetCharacter(Invert(side))) {
        opponent->Skills() = skills;
        opponent->RootTransform().SetPosition(position);
    }
}

void Judge::DebugEndGameWithScore(int bottomPoints, int topPoints)
{
    // Only the comparison matters here: 40:15 and 1:0 both end the game for bottom, while equal
    // points end it for top.
    DebugEnd(bottomPoints > topPoints, [&](PlayerCourtSides winner) { _matchLogic->DebugEndGame(_score, winner); });
}

void Judge::DebugEndSetWithScore(int bottomGames, int topGames)
{
    DebugEnd(bottomGames > topGames,
             [&](PlayerCourtSides) { _matchLogic->DebugEndSet(_score, bottomGames, topGames); });
}

// Forces a score and then takes the path of an ordinary point, which can end the match. It
// bypasses AddScore, so neither the point statistics nor the ball are touched.
void Judge::DebugEnd(bool isBottomWinning, const std::function<void(PlayerCourtSides)>& end)
{
    if (!_isMatchPlaying || IsTiebreakOnlyMacth()) {
        return;
    }
    PlayerCourtSides winner = isBottomWinning ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
    end(winner);
    // A pending second serve belongs to the game or set that was just cut off and must not carry
    // over.
    _referee.IsSecondServe = false;
    OnGoalScored(winner, GoalReasonTypes::BallOutOfGameArea, nullptr);
    GoOnAfterGoal(winner);
}

std::string Judge::GetJudgeStateLog() const
{
    // Usable in any state, as EndMatch calls it to report an end without a running match; details
    // of the match are added when there is one.
    std::string log = Format("Is Current Match Exist: {0}", _currentOrPreviousMatch != nullptr);
    if (_currentOrPreviousMatch) {
        log += _currentOrPreviousMatch->GetLog();
    }
    return log +
           Format("\nIs Match Playing: {0}\nIs Match End Transition: {1}", _isMatchPlaying, _isMatchEndTransition);
}

} // namespace Orvanne::Kestrune
