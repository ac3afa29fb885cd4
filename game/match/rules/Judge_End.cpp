// How the judge ends a match, what the match screen offers meanwhile, and what lessons and developers do to a match.

#include "game/match/rules/Judge.h"

#include "engine/data/Format.h"
#include "engine/math/Random.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/core/RandomGenerator.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/rules/FixedWaitForCameraAnimationsEnd.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/MatchLog.h"
#include "game/match/rules/MatchObjective.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/steps/FixedYieldInstruction.h"

#include <algorithm>
#include <stdexcept>

namespace Orvanne::Kestrune {

// Started by GoOnAfterGoal once the score has decided the match. The serve is closed and the
// result saved at once, then two waits leave time for the closing scene: a fixed 6 seconds,
// followed by a wait for camera animations that is given 10 seconds as its limit. EndMatch, which
// tears the match down and raises MatchEnded, runs after both.
Routine Judge::MatchEndRoutine(PlayerCourtSides winner)
{
    constexpr float matchEndDelay = 6.0f;
    constexpr float maxCloseUpTime = 10.0f;
    _isMatchEndTransition = true;
    MatchEndTransition_e.Invoke();
    EndServe(winner, true);
    // Saving before the waits stores the result even if the routine is not resumed. It also fills
    // _matchEndEventArgs, which makes EndMatch skip its own save and ignore the result flags it is
    // given.
    SaveMatchResult(winner, false, false, false);
    co_await FixedWaitForSeconds(matchEndDelay);
    co_await FixedWaitForCameraAnimationsEnd(maxCloseUpTime);
    EndMatch(winner, false, false, false);
}

// Saves nothing itself: the result is written by EndMatch at the end of the chain, with the time
// limit flag set. The serve is closed for None, so no side is credited with the rally that was cut
// short.
Routine Judge::TimeLimitRoutine()
{
    _isMatchEndTransition = true;
    EndServe(PlayerCourtSides::None, true);
    co_await FixedWaitForSeconds(0.2f);
    InterruptAndEndMatch(true, false);
}

// Ends a running match from outside the normal scoring flow and works out who won and whether it
// counts as cancelled. Does nothing but write the log event when no match is being played.
void Judge::InterruptAndEndMatch(bool isTimeLimitInterruption, bool isReplayEndMatchInterruption)
{
    MatchLog::Written_E.Invoke({"init", "InterruptAndEndMatch", {}, 0});
    if (!_isMatchPlaying) {
        return;
    }
    IMatchRecorder::Current().StopRecording();
    IMatchRecorder::Current().StopPlayback();
    // A match counts as decided if the score already ends it, or if time ran out in a mode that
    // has a time limit. With a time limit and bottom leading 3 to 2, bottom wins and the match is
    // not a forced stop.
    bool isDecided = CheckScoreForMatchEnd() || (isTimeLimitInterruption && _matchLogic->HasTimeLimit());
    bool isBottomWinning = isDecided && IsBottom(_matchLogic->GetLeadingPlayer(_score));
    // Undecided matches go to the top player, so leaving early counts as a loss for bottom. They
    // are also marked as a forced stop, unless it is a replay that is being ended.
    EndMatch(isBottomWinning ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer,
             !isDecided && !isReplayEndMatchInterruption, isTimeLimitInterruption, false);
}

void Judge::InterruptAndEndMatchWithScore(int bottomPoints, int topPoints, bool isDevCompleted)
{
    if (!_isMatchPlaying) {
        return;
    }
    // Both copies of the points must change together: the winner is taken from _score, while the
    // score in the end event is read from the statistics.
    _score = {bottomPoints, topPoints};
    _statistics->BottomPlayer.Points = bottomPoints;
    _statistics->TopPlayer.Points = topPoints;
    EndMatch(_score.GetLeadingPlayer(), false, false, isDevCompleted);
}

// The single place where a match stops being played. The order matters: the result is saved while
// match type and subscriptions still exist, then the match is torn down, and listeners hear of it
// last, when the judge is idle again.
void Judge::EndMatch(PlayerCourtSides winner, bool isForceStop, bool isTimeLimitInterruption, bool isDevCompleted)
{
    if (!_isMatchPlaying) {
        Grid::BugReporter().SendAutoReport("Try End Match While Not Playing Match", GetJudgeStateLog());
        return;
    }
    // Already filled when MatchEndRoutine has saved the result. A second save would append the set
    // scores to the statistics again and fail to keep the first winner.
    if (!_matchEndEventArgs) {
        SaveMatchResult(winner, isForceStop, isTimeLimitInterruption, isDevCompleted);
    }
    // Drops an action still waiting to interrupt the transition, so that it cannot run after the
    // match is over.
    if (auto* routines = Grid::FixedStepRoutinesHandler()) {
        routines->InteruptTransitionActionToExecute = nullptr;
    }
    // Cleared before players and listeners are called, so a nested call to EndMatch stops at the
    // check above instead of tearing down twice.
    _isMatchPlaying = false;
    _currentOrPreviousMatch->IsComplete = true;
    _subscriptions.clear();
    _difficulty.Unsubscribe();
    IMatchRecorder& recorder = IMatchRecorder::Current();
    // Needs _matchType, so it has to come before the type is reset to None below.
    _matchEndEventArgs->HighlightScore = recorder.CalculateMatchScore(_matchType, *_statistics);
    recorder.StopRecording();
    _transition.Stop();
    _matchEnd.Stop();

    IMatchPlayer* bottom = GetPlayer(PlayerCourtSides::BottomPlayer);
    IMatchPlayer* top = GetPlayer(PlayerCourtSides::TopPlayer);
    if (bottom && top) {
        bottom->OnMatchEnd();
        top->OnMatchEnd();
        _parametrsModifier.RestoreOriginalCharacterParams(*bottom, *top);
    }
    _isScoreEnabled = true;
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
    // Moving the arguments out leaves the member null, which is what tells the next match that its
    // result has not been saved yet. The local keeps them alive while listeners run.
    auto args = std::move(_matchEndEventArgs);
    MatchEnded.Invoke(*args);
    top = GetPlayer(PlayerCourtSides::TopPlayer);
    // A listener of MatchEnded may have started another match, so the top player is fetched again
    // and the wall is replaced by the ordinary AI only if nothing is being played.
    if (!_isMatchPlaying && top && top->CommanderType() == CommanderTypes::WallAI) {
        top->SetCommander(CommanderTypes::PluginAI, IMatchPlayer::AgentRole::Playing);
    }
}

void Judge::SaveMatchResult(PlayerCourtSides winner, bool isForceStop, bool isTimeLimitInterruption, bool isDevCompleted)
{
    // Ends only because failing an objective reports the Failed state to OnObjectiveUpdated, which
    // removes it from the list. An index or iterator would be invalidated by that removal.
    while (!_activeObjectives.empty()) {
        _activeObjectives.front().Objective->Fail();
    }
    FillStatistics(isForceStop);
    const MatchInfo& match = *_currentOrPreviousMatch;
    // A replay shows the recorded outcome, not the one just computed: score, statistics and winner
    // are all replaced, including what FillStatistics has just written.
    if (auto recorded = match.IsReplay() ? IMatchRecorder::Current().SelectedResult() : std::nullopt) {
        _score = recorded->Score;
        _statistics = recorded->Statistics;
        winner = _score.GetLeadingPlayer();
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

// Appends to the Games lists rather than replacing them, so it must run once per statistics
// object.
void Judge::FillStatistics(bool isForceStop)
{
    const MatchInfo& match = *_currentOrPreviousMatch;
    _statistics->IsCanceled = isForceStop && !match.IsReplay();
    _statistics->FullGame = !match.IsTieBreakOnly;
    if (_statistics->FullGame) {
        _statistics->SetsCount = match.SetsCount.value_or(TotalSets);
        _statistics->GamesCount = match.GamesCount.value_or(GamesInSet);
    }
    const auto& bottom = _score.GameBottomPlayerScoreList;
    const auto& top = _score.GameTopPlayerScoreList;
    // The first set at 0:0 is taken as not played and ends the list. With bottom {6, 3, 0} and top
    // {4, 6, 0} the statistics get 6:4 and 3:6.
    for (size_t set = 0; set < bottom.Size() && (bottom[set] != 0 || top[set] != 0); ++set) {
        _statistics->BottomPlayer.Games.push_back(bottom[set]);
        _statistics->TopPlayer.Games.push_back(top[set]);
    }
}

// Turns the running tutorial match into basic training in place, keeping the same MatchInfo and
// players. The checks come first, so a throw leaves the match untouched.
void Judge::RestartAsBasicTraining()
{
    MatchInfo* match = _currentOrPreviousMatch.get();
    IMatchPlayer* bottom = GetPlayer(PlayerCourtSides::BottomPlayer);
    IMatchPlayer* top = GetPlayer(PlayerCourtSides::TopPlayer);
    if (!match) {
        throw std::logic_error("There is no match to reset");
    }
    if (match->Type != MatchTypes::Tutorial) {
        throw std::logic_error("Only tutorial match can be restarted");
    }
    if (!bottom) {
        throw std::logic_error("BottomPlayer must exist when restart match");
    }
    if (!top) {
        throw std::logic_error("TopPlayer must exist when restart match");
    }
    EndServe(PlayerCourtSides::None, true);
    _transition.Stop();
    if (BallMotion* balls = Grid::BM()) {
        balls->DestroyCurrentBall(true);
    }
    bottom->PlaceAt(BottomSideStartPoint());
    top->PlaceAt(TopSideStartPoint());
    IMatchRecorder& recorder = IMatchRecorder::Current();
    recorder.StopRecording();

    // The type is changed before CreateMatchLogic and the setup of the bottom AI below, since both
    // are given this match and should see training.
    match->Type = MatchTypes::Training;
    match->TrainingType = TrainingType::Basic;
    _matchType = _lastMatchType = MatchTypes::Training;
    ConstantServeCourtSideForTutorialMatch = PlayerCourtSides::None;
    _isMatchPlaying = false;
    _isStartRequested = true;
    _isMatchEndTransition = false;
    _referee = {};
    IsServeMessageEnabled = true;
    _score.Reset();
    _statistics = std::make_shared<MatchStatisticsData>();
    // Both random generators restart from the match seed, and the new recording is given the same
    // seed, so that recorded play can be reproduced.
    UniformRandom::Shared().SetSeed(match->RngSeed);
    Grid::SetGameplayRandomGenerator(RandomGenerator(match->RngSeed));
    _matchLogic = match->CreateMatchLogic();
    SetIsScoreEnabled(true);
    bottom->StartTraining();
    top->StartTraining();
    SetupBottomPlayerAI(*bottom, *match);
    recorder.StartRecording(match->RngSeed);
    _isPowerShotEnabled = IMatchSession::Current().IsPowerShotUnlocked();
    _isLeaveMatchEnabled = true;
    bottom->SetIsAssisted(true);
    top->SetIsAssisted(false);
    _difficulty.SubscribeAndInit(_matchType);
    MatchRestarted.Invoke(StartArgs());
    MatchLog::Written_E.Invoke({"tutorial", "complete", {}, 0});
}

void Judge::ResetMatchModifiers()
{
    for (PlayerCourtSides side : BothSides) {
        if (IMatchPlayer* player = GetPlayer(side)) {
            player->ResetModifiers();
        }
    }
}

// Objectives.

void Judge::AddObjective(std::shared_ptr<MatchObjective> objective)
{
    // The reference is taken first because the pointer is moved into the list on the next line.
    MatchObjective& added = *objective;
    _activeObjectives.push_back({std::move(objective), added.Updated.Add([this](const auto& args) { OnObjectiveUpdated(args); })});
    // Started after it is listed and subscribed, so an update raised during Start is already found
    // by OnObjectiveUpdated.
    added.Start();
    ObjectiveAdded.Invoke({added});
}

// Passes each update on, and on completion or failure also removes the objective. It leaves the
// list before the final event, so listeners that look at the active objectives no longer find it.
void Judge::OnObjectiveUpdated(const ObjectiveEventArgs& args)
{
    ObjectiveUpdated.Invoke(args);
    ObjectiveState state = args.Objective.State();
    if (state != ObjectiveState::Completed && state != ObjectiveState::Failed) {
        return;
    }
    auto found = std::find_if(_activeObjectives.begin(), _activeObjectives.end(),
                              [&](const ActiveObjective& active) { return active.Objective.get() == &args.Objective; });
    if (found == _activeObjectives.end()) {
        return;
    }
    ActiveObjective ended = std::move(*found); // maybe the last to hold it
    _activeObjectives.erase(found);
    (state == ObjectiveState::Completed ? ObjectiveCompleted : ObjectiveFailed).Invoke(args);
}

// What the match screen offers.

namespace {

// Sets the flag before raising the event, so listeners that ask the judge see the new value.
// Setting the same value again raises nothing.
void Change(bool& flag, bool value, const StaticEvent<bool>& changed)
{
    if (flag != value) {
        flag = value;
        changed.Invoke(value);
    }
}

} // namespace

void Judge::SetIsScoreEnabled(bool isEnabled)
{
    Change(_isScoreEnabled, isEnabled, ScoreEnabledChanged);
}

void Judge::SetIsLeaveMatchEnabled(bool isEnabled)
{
    Change(_isLeaveMatchEnabled, isEnabled, LeaveMatchAvailabilityChanged);
}

void Judge::SetIsAgentModeEnabled(bool isEnabled)
{
    // Asking again for a mode that is already on does not throw, even in a replay; the power shot
    // setter below is stricter and throws then too.
    if (isEnabled && !_isAgentModeEnabled && _matchType == MatchTypes::Replay) {
        throw std::logic_error("Agent mode can not be enabled in replay");
    }
    Change(_isAgentModeEnabled, isEnabled, AgentModeEnabledChanged);
}

void Judge::SetIsPowerShotEnabled(bool isEnabled)
{
    if (isEnabled && _matchType == MatchTypes::Replay) {
        throw std::logic_error("Power shot mode can not be enabled in replay");
    }
    Change(_isPowerShotEnabled, isEnabled, PowerShotAvailabilityChanged);
}

bool Judge::IsPauseMatchEnabled() const
{
    const MatchInfo* match = _currentOrPreviousMatch.get();
    return match && match->IsPausable() && !match->IsNetworked;
}

bool Judge::IsAssistantEnabled() const
{
    const MatchInfo* match = _currentOrPreviousMatch.get();
    return match && match->Type == MatchTypes::Training;
}

// Offered outside replays once the tutorial is complete and the player is above level 1. Tutorial
// matches are excluded except for the two lessons that teach boosts.
bool Judge::IsBoostMenuEnabled() const
{
    const MatchInfo* match = _currentOrPreviousMatch.get();
    if (!match || match->IsReplay()) {
        return false;
    }
    bool isBoostLesson =
        match->TutorialType == TutorialType::BoostForehandPower || match->TutorialType == TutorialType::BoostDropShot;
    const IMatchSession& session = IMatchSession::Current();
    return (match->Type != MatchTypes::Tutorial || isBoostLesson) && session.IsTutorialComplete() && session.PlayerLevel() > 1;
}

std::string Judge::LinkToRecording() const
{
    return _currentOrPreviousMatch ? _currentOrPreviousMatch->LinkToRecording : std::string();
}

// Developers.

void Judge::DebugAddPoint(PlayerCourtSides side)
{
    if (_isMatchPlaying) {
        AddScore(side, GoalReasonTypes::BallOutOfGameArea);
        RaiseUpdate(LastShotFromSide());
    }
}

void Judge::DebugEndGameWithScore(int bottomPoints, int topPoints)
{
    // The points serve just to pick the winner, and a tie such as 2:2 goes to top. The set variant
    // below also hands its game counts to the match logic.
    DebugEnd(bottomPoints > topPoints, [&](PlayerCourtSides winner) { _matchLogic->DebugEndGame(_score, winner); });
}

void Judge::DebugEndSetWithScore(int bottomGames, int topGames)
{
    DebugEnd(bottomGames > topGames, [&](PlayerCourtSides) { _matchLogic->DebugEndSet(_score, bottomGames, topGames); });
}

// Lets the callback rewrite the score, then follows the same path as a real point, so listeners
// and the match end check react as usual. Skipped in tie-break matches, which have no games or
// sets to finish.
void Judge::DebugEnd(bool isBottomWinning, const std::function<void(PlayerCourtSides)>& end)
{
    if (!_isMatchPlaying || IsTiebreakOnlyMacth()) {
        return;
    }
    PlayerCourtSides winner = isBottomWinning ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
    end(winner);
    _referee.IsSecondServe = false;
    OnGoalScored(winner, GoalReasonTypes::BallOutOfGameArea, nullptr);
    GoOnAfterGoal(winner);
}

std::string Judge::GetJudgeStateLog() const
{
    std::string log = Format("Is Current Match Exist: {0}", _currentOrPreviousMatch != nullptr);
    if (_currentOrPreviousMatch) {
        log += _currentOrPreviousMatch->GetLog();
    }
    return log + Format("\nIs Match Playing: {0}\nIs Match End Transition: {1}", _isMatchPlaying, _isMatchEndTransition);
}

} // namespace Orvanne::Kestrune
