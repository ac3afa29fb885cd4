/*
 * Runs an agent beside the human player in training and turns its decisions into suggestions.
 * Events of the match decide what it may speak about: misses and lost points switch topics on, new
 * serves choose them afresh. FixedStep feeds the latest recorded frame to the agent, and Suggest
 * filters the answer and announces it. One move and one shot are remembered at a time; as long as
 * one is set, no other of its kind is announced, and each hit and each new serve clears both.
 */
#include "game/ai/AssistantAI.h"

#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneType.h"
#include "game/ai/ACManager.h"
#include "game/core/FileZip.h"
#include "game/core/Grid.h"
#include "game/match/animation/CharacterMotion.h"
#include "game/match/animation/CharacterMotionEvents.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/replay/GameRecorder.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AssistantAI> assistantAIType;

} // namespace

bool& AssistantAI::AlwaysSuggestLob()
{
    static ProcessState<bool> isOn;
    return *isOn;
}

void AssistantAI::Enabled()
{
    Listen(Judge::MatchStarted, &AssistantAI::OnMatchStart);
    // A restart runs through the same code as a start, so it forgets old mistakes and seeds the
    // agent again.
    Listen(Judge::MatchRestarted, &AssistantAI::OnMatchStart);
    Listen(Judge::MatchEnded, &AssistantAI::OnMatchEnd);
    Listen(Judge::NewServeStarted, &AssistantAI::OnNewServe);
    Listen(Judge::GoalScored, &AssistantAI::OnGoal);
    Listen(CharacterGameBehaviour::HitBall_E, &AssistantAI::OnHitBall);
    Listen(CharacterMotion::RecoveryStatus_E, &AssistantAI::OnRecoveryStatus);
}

void AssistantAI::OnMatchStart(const MatchStartEventArgs& args)
{
    // Helps on the bottom side alone, which is why Suggest can use the shot points of the top side
    // without asking.
    _isActive = args.Matchtype() == MatchTypes::Training && IsBottom(CourtSide());
    _isFirstMatch = args.MatchInfo->IsFirstTutorialMatch;
    _hasMissedShot = _hasMissedWayBack = _hasMissedNet = _wasLastMoveBack = _isLosing = false;
    _lostInRow = _wonSince = 0;
    if (!_isActive) {
        return;
    }
    // The agent is built once, in the first match that needs it. Later matches only seed and start
    // it, so the knowledge is not unpacked again.
    if (!_agent.AgentInitialized()) {
        _reductions.emplace(*_character);
        _agent.CreateAgent(true, Grid::ACM().IniFile(), true);
        _agent.Executor().IsDynamicShotActionFallback = true;
        KnowledgeData knowledge;
        knowledge.Primary = FileZip::Decompress(Grid::ACM().AssistantKnowledge().Primary);
        _agent.LoadKnowledge2(knowledge);
    }
    _agent.SetSeed(args.Seed());
    _agent.MatchStart();
    // Has to follow the resets above, since the topics are derived from those flags.
    ChooseTopics();
}

void AssistantAI::OnMatchEnd()
{
    // Ends the agent's match only if one was begun, and only once.
    if (std::exchange(_isActive, false)) {
        _agent.MatchEnd();
    }
    _move.reset();
    _shot.reset();
}

// When it speaks.

bool AssistantAI::IsNeeded() const
{
    // A losing player gets full help only below 10 training matches; the first tutorial match gets
    // it regardless.
    constexpr int experienced = 10;
    return _isFirstMatch ||
           (_isLosing && IMatchSession::Current().PlayerExperience().TrainingMatchesPlayed < experienced);
}

void AssistantAI::ChooseTopics()
{
    // The missed shot is read here and cleared two lines below, so one miss brings shot advice for
    // the next serve only. A missed way back is not cleared and keeps its topic on.
    _isSayingShots = _isSayingLobs = IsNeeded() || _hasMissedShot;
    _isSayingMoves = IsNeeded() || _hasMissedWayBack;
    _hasMissedShot = _wasLastMoveBack = false;
}

void AssistantAI::OnNewServe()
{
    _move.reset();
    _shot.reset();
    ChooseTopics();
}

void AssistantAI::OnGoal(const GoalEventArgs& args)
{
    constexpr int tooMany = 3;
    constexpr int enough = 2;
    if (args.GoalOfPlayer == CourtSide()) {
        _lostInRow = 0;
        // The two points need not follow each other: a loss in between does not reset the count,
        // so win, loss, win ends the losing phase.
        if (_isLosing && ++_wonSince >= enough) {
            _isLosing = false;
            _wonSince = 0;
        }
        return;
    }
    if (args.GoalReason == GoalReasonTypes::MissingShootPoint) {
        _hasMissedShot = _isSayingShots = true;
    }
    // The count has to exceed 3, so the fourth point lost in a row starts the losing phase. Points
    // that go to nobody do not count.
    if (args.GoalOfPlayer != PlayerCourtSides::None && ++_lostInRow > tooMany) {
        _isLosing = true;
    }
}

void AssistantAI::OnHitBall(HitBallEventArgs& args)
{
    _move.reset();
    _shot.reset();
    if (args.ShotFromSide == CourtSide() && !args.IsServeHit) {
        // The player has managed a stroke, so advice earned by a miss stops. The lob topic is left
        // alone and lasts until the next serve.
        _isSayingShots = IsNeeded();
        _hasMissedShot = false;
    }
}

void AssistantAI::OnRecoveryStatus(const RecoveryStatusEventArgs& args)
{
    if (args.CharacterSide != CourtSide()) {
        return;
    }
    // The pending suggestion tells which run is judged, so this relies on it not having been
    // cleared. With none pending, the run counts as one back.
    bool isToNet = _move && _move->IsMoveToNetSuggestion;
    bool& hasMissed = isToNet ? _hasMissedNet : _hasMissedWayBack;
    hasMissed = isToNet ? !args.IsRecoveryPointSet : args.IsMissingRecovery;
    // Can only switch the topic on; ChooseTopics is where it goes off again.
    _isSayingMoves |= hasMissed;
}

// What it says.

void AssistantAI::FixedStep()
{
    const GameRecorder* recorder = Grid::GMR();
    if (!_isActive || !recorder || !recorder->IsRecording() || recorder->CurrentFrameNumber() < 2 ||
        _character->CommanderType() != CommanderTypes::Human) {
        return;
    }
    const GameFrame& frame = recorder->GetLastRecordedFrame();
    // The agent sees the frame for learning before it is asked to act on the same one.
    _agent.OnNextFrame_Learning(frame, recorder->CurrentFrameNumber(), false);
    if (auto action = _agent.OnNextFrame_Acting(frame, recorder->CurrentFrameNumber(), *_reductions)) {
        // The agent's positions are relative to the centre of the court, while the checks and the
        // display work in world coordinates.
        action->Position += CourtAreas::Current()->CourtCenterPoint.Position();
        Suggest(*action);
    }
}

void AssistantAI::Suggest(TennisAction action)
{
    constexpr float awayFromNet = 7.0f;
    constexpr float atNet = 6.0f;
    constexpr float netPlayer = 4.0f; // from his baseline: a lob would be too short
    constexpr float halfLength = 11.89f;
    constexpr float serviceLine = 6.4f;
    const CourtAreas& court = *CourtAreas::Current();
    Vector3 position = _character->RootTransform().Position();
    SuggestedTennisAction suggestion;
    bool isMove = action.ActionType == ActionsType::SetMovePoint;
    if (isMove) {
        if (_move || !_isSayingMoves) {
            return;
        }
        // From z -12 to -4 is a move to the net. From -6.5 to -4 is not, since it starts within 7,
        // and it is treated as a move back.
        suggestion.IsMoveToNetSuggestion = std::fabs(position.z) > awayFromNet && std::fabs(action.Position.z) < atNet;
        // Must be set before WeighMove, which uses it to judge this very suggestion.
        _wasLastMoveBack = !suggestion.IsMoveToNetSuggestion;
        suggestion.SuggestionType = WeighMove(position, action.Position);
    } else {
        bool isLob = action.ShotType == ShotTypes::Lob;
        bool isServe = action.IsServeHitPoint();
        bool isPreparing = _character->GameBehaviour().GameState() == GameStates::ServePreparation;
        // Lobs pass on a topic of their own, even when other shots are silent. While the player
        // prepares to serve, nothing but the serve is suggested.
        if (action.ActionType != ActionsType::SetHitPoint || _shot || !(_isSayingShots || (isLob && _isSayingLobs)) ||
            (isPreparing && !isServe)) {
            return;
        }
        Vector3 opponent = Grid::JDG()->GetPlayer(Invert(CourtSide()))->Position();
        // With the opponent at a depth of 10 only 1.89 is left to his baseline, so the lob is
        // dropped; at 5 there is 6.89 and it stays. The target is kept.
        if (isLob && halfLength - std::fabs(opponent.z) < netPlayer) {
            action.ShotType = ShotTypes::None;
        }
        bool isGood = Grid::JDG()->GetTargetShotArea(CourtSide(), isServe).IsContainsInAreaBox(action.Position, 0.0f);
        if (isServe && !isGood) {
            return; // its teacher missed too
        }
        if (!isServe &&
            (!isGood || std::fabs(action.Position.x) < 1.0f || std::fabs(action.Position.z) < serviceLine)) {
            // Short balls down the middle are no advice either.
            action.Position = (opponent.x > 0.0f ? court.TopLeftShotPoint : court.TopRightShotPoint).Position();
        }
        if (AlwaysSuggestLob() && !isServe) {
            action.ShotType = ShotTypes::Lob;
        }
        suggestion.SuggestionType = SuggestionDisplayType::Blocker;
    }
    suggestion.Action = action;
    auto& place = isMove ? _move : _shot;
    // Stored even if its display type is None, so a tiny move also uses up the place until the
    // next hit or serve.
    place = suggestion;
    AssistantSuggection_E.Invoke({*place, CourtSide()});
}

SuggestionDisplayType AssistantAI::WeighMove(Vector3 position, Vector3 target) const
{
    constexpr float noMove = 1.5f;
    constexpr float middle = 2.0f;
    Vector3 way = position - target;
    if (way.Length() < noMove) {
        return SuggestionDisplayType::None;
    }
    bool isInMiddle = std::fabs(position.x) < middle && std::fabs(target.x) < middle;
    // Near the middle line the limits apply per axis. A run of 1.5 sideways and 2 forward is not
    // long there, but further out its length of 2.5 makes it long.
    bool isLong = isInMiddle ? std::fabs(way.z) >= 3.0f || std::fabs(way.x) >= 2.0f : way.Length() >= 2.0f;
    return isLong && IsMissedRunUrgent() ? SuggestionDisplayType::Blocker : SuggestionDisplayType::Hint;
}

bool AssistantAI::IsMissedRunUrgent() const
{
    // The last move is the one being weighed now, so an earlier miss matters only if this run goes
    // the same way.
    if (_hasMissedWayBack && _wasLastMoveBack) {
        return true;
    }
    if (!_hasMissedNet || _wasLastMoveBack) {
        return false;
    }
    const Judge& judge = *Grid::JDG();
    const auto& serve = judge.MatchStatistics()->CurrentServeStatistics;
    // A missed run to the net becomes urgent when the opponent leads or the rally is long: from
    // the fourth hit in the first tutorial match, from the sixth otherwise. Without statistics for
    // the serve only the score decides.
    return judge.Score().GetLeadingPlayer() == Invert(CourtSide()) ||
           (serve && serve->ServeBallHitCount > (_isFirstMatch ? 3 : 5));
}

} // namespace Orvanne::Kestrune
