/*
 * Joins a learning agent to the character it belongs to. In each fixed step of a recorded match
 * the agent sees the last recorded frame, first to learn from it and then, when it is in command,
 * to choose an action. The choice waits in _actionToExecute until the middle of the step, where it
 * is fitted to the court and carried out. Init has to come first, since both halves use the
 * reductions made there. The start and end of a match open and close the agent's session and count
 * what it knows.
 */
#include "game/ai/PluginAI.h"

#include "engine/data/Format.h"
#include "engine/runtime/SceneType.h"
#include "game/ai/ACManager.h"
#include "game/ai/AgentCrashDiagnostics.h"
#include "game/ai/AgentLogs.h"
#include "game/ai/MatchAgents.h"
#include "game/analytics/BackendLog.h"
#include "game/core/FileZip.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/GameData.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"
#include "game/replay/GameRecorder.h"
#include "game/steps/ActionReplayExecutionController.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PluginAI> pluginAIType;

} // namespace

void PluginAI::Init(Character& character)
{
    CharacterCommander::Init(character);
    _reductions.emplace(character);
    _agent.CreateAgent(IsBottom(CourtSide()), Grid::ACM().IniFile(), false);
    // A failure is reported and nothing more: Init still returns normally, and the match goes on.
    if (!_agent.AgentInitialized()) {
        std::string problem = PluginAgentBase::LastError();
        BackendLog::Send(LogEvent::AIProfile, "ERROR", problem);
        Grid::BugReporter().SendAutoReport("Agent initialization failed", problem);
    }
}

void PluginAI::Enabled()
{
    Listen(Judge::MatchStarted, &PluginAI::OnMatchStart);
    Listen(Judge::MatchEnded, &PluginAI::OnMatchEnd);
    Listen(ActionReplayExecutionController::MiddleFixedUpdate, &PluginAI::ActionExecution);
}

void PluginAI::SetInCommand(bool isInCommand)
{
    _isInCommand = isInCommand;
    // What agents and the wall do in a person's place is nothing that he does.
    CommanderTypes type = _character->CommanderType();
    // This can clear the flag but not set it. When a person takes over again, learning stays off
    // until SetAgentRole asks for it.
    _isLearning &= type != CommanderTypes::PluginAI && type != CommanderTypes::WallAI;
}

std::optional<CharacterCommander::AgentState> PluginAI::DescribeAgent() const
{
    AgentState state{IsActing(), IsLearning(), _agent.HasHabit(AIFlags::GraphAge), _agent.HasHabit(AIFlags::RL)};
    // Sizes equal to a default KnowledgeSize mean that it knows nothing, and then the text stays
    // empty.
    if (_agent.GetKnowledgeActionsCount2() != KnowledgeSize()) {
        KnowledgeSize size = _agent.GetKnowledgeSize2();
        state.Knowledge = Format("({0};{1})", size.Primary, size.Secondary);
    }
    state.FileName = FileName;
    state.FileParent = FileParent;
    return state;
}

bool PluginAI::LoadKnowledge(const KnowledgeData& knowledge)
{
    // Set before unpacking, so after a refusal they name the file that was refused.
    FileName = knowledge.FileName;
    FileParent = _character->PlayerData().ID;
    try {
        // Both parts are unpacked before the agent is called. If either throws, the agent hasn't
        // been touched and keeps what it knew.
        return _agent.LoadKnowledge2({FileZip::Decompress(knowledge.Primary), FileZip::Decompress(knowledge.Secondary),
                                      knowledge.PrimaryCrc, knowledge.SecondaryCrc});
    } catch (const std::exception& error) {
        Log::Write(LogCategory::ACManager, "Knowledge can't be unpacked: {0}", error.what());
        return false;
    }
}

void PluginAI::OnMatchStart(const MatchStartEventArgs& args)
{
    // A choice left over from the match before must not be carried out in this one.
    _actionToExecute.reset();
    AgentCrashDiagnostics::OnMatchStarted(args.MatchInfo);
    _agent.SetHabits(Habits);
    _agent.SetLoggingState(AgentLogs::AreWanted());
    _agent.MatchStart();
    _watched.clear();
    _countAtStart = _agent.GetKnowledgeActionsCount2();
}

void PluginAI::OnMatchEnd(const MatchEndEventArgs& args)
{
    TellWatching(false);
    _agent.MatchEnd();
    // Counted after the agent's session has ended and before Save gets this object, so the numbers
    // are those of the finished match.
    _countAtEnd = _agent.GetKnowledgeActionsCount2();
    AgentCrashDiagnostics::OnMatchEnded();
    MatchAgents::Save(*this, args);
}

/// To whoever improves agents.
void PluginAI::TellWatching(bool isWatching)
{
    // The exchange stores the new state and compares it with the old, so calling this in each step
    // sends one message per change. The state is kept even when nobody is to be told.
    if (std::exchange(_isWatching, isWatching) != isWatching && Grid::ACLS().IsInUse()) {
        BackendLog::Send(LogEvent::ACLS, isWatching ? "Start" : "End",
                         std::to_string(Grid::GMR()->CurrentFrameNumber()));
    }
}

void PluginAI::FixedStep()
{
    constexpr int32_t fewest = 2;
    const GameRecorder* recorder = Grid::GMR();
    // Learning can stop between two steps, for example when command changes; the end is told here,
    // before the early return.
    if (_isWatching && !IsLearning()) {
        TellWatching(false);
    }
    if ((!IsActing() && !IsLearning()) || !recorder || !recorder->IsRecording() || recorder->MatchStep() < fewest) {
        return;
    }
    int32_t step = recorder->CurrentFrameNumber();
    if (IsLearning()) {
        TellWatching(true);
        // Steps in a row stretch the last pair, and a gap begins a new one. After 10, 11, 12 and
        // 20 there are (10, 12) and (20, 20), because 12 + 1 is less than 20.
        if (_watched.empty() || _watched.back().second + 1 < step) {
            _watched.emplace_back(step, step);
        }
        _watched.back().second = step;
    }
    // Needed also when the agent just plays: it follows the states and the points, which the
    // acting call after it builds on.
    _agent.OnNextFrame_Learning(recorder->GetLastRecordedFrame(), recorder->MatchStep(), IsLearning());
    if (IsActing() && _character->GameBehaviour().IsAgentCanActing()) {
        Act();
    }
}

std::string PluginAI::WatchedSteps() const
{
    std::string text;
    for (auto [first, last] : _watched) {
        text += Format("{0} {1} ", first, last);
    }
    return text;
}

void PluginAI::Act()
{
    const GameRecorder& recorder = *Grid::GMR();
    std::optional<TennisAction> action =
        _agent.OnNextFrame_Acting(recorder.GetLastRecordedFrame(), recorder.MatchStep(), *_reductions);
    if (!action) {
        return;
    }
    // The agent counts positions from the middle of the court, the character from the origin of
    // the world.
    action->Position += CourtAreas::Current()->CourtCenterPoint.Position();
    // An agent may know slices that this player hasn't unlocked. The stroke and its target stay,
    // but its type is left open.
    if (action->IsNonServeHitPoint() && action->ShotType == ShotTypes::Slice &&
        !PlayerDataUtility::IsActionUnlocked(_character->PlayerData(), GameplayActionId::Slice, GameData::Instance())) {
        action->ShotType = ShotTypes::None;
    }
    _actionToExecute = action;
}

void PluginAI::ActionExecution()
{
    constexpr float insideCourt = -1.0f;
    // Taken out before anything else, so a choice is done once at most. It is dropped if the agent
    // has lost command since it chose.
    std::optional<TennisAction> action = std::exchange(_actionToExecute, std::nullopt);
    if (!action || !IsActing()) {
        return;
    }
    if (action->ActionType == ActionsType::SetMovePoint) {
        _reductions->AnnounceMove(*action, CommanderTypes::PluginAI);
    } else if (action->ActionType == ActionsType::SetHitPoint) {
        const Area& court = CourtAreas::Current()->FullCourtArea;
        // A target within the court stays where it is, even close to a line; the margin matters
        // just for those outside.
        if (!court.IsContainsInAreaBox(action->Position, 0.0f)) {
            action->Position = court.ClampPositionToAreaBox(action->Position, insideCourt);
        }
        if (action->IsServeHitPoint()) {
            // A serve leaves here: it isn't spoiled, and the routine carries it out instead of the
            // call below.
            _serve.Start(Serve(*action));
            return;
        }
        _reductions->SpoilShot(action->Position);
    }
    _character->ExecuteAction(*action);
}

/// In the turn of routines, where everybody serves: so recordings play it.
Routine PluginAI::Serve(TennisAction action)
{
    // The action was passed by value into the coroutine, because the caller's local one is gone
    // when this resumes.
    co_await NextFixedStep();
    _character->ExecuteAction(action);
}

} // namespace Orvanne::Kestrune
