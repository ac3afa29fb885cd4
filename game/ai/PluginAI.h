#pragma once

#include "game/ai/OpponentReductions.h"
#include "game/ai/PluginAgent.h"
#include "game/match/input/CharacterCommander.h"
#include "game/steps/OwnedFixedRoutine.h"

namespace Orvanne::Kestrune {

struct MatchEndEventArgs;
struct MatchStartEventArgs;

/// The learning agent of a character: while a person plays, it watches him; in command, it plays as it has learned.
/// Until it has been given knowledge to play by, a `ScriptedPlayer` beside it plays in its place.
class PluginAI : public CharacterCommander
{
public:
    CommanderTypes CommanderType() const override { return CommanderTypes::PluginAI; }
    void Init(Character& character) override;
    void SetInCommand(bool isInCommand) override;
    void SetAgentRole(AgentRole role) override { _isLearning = role == AgentRole::Learning; }
    void SeedAgent(int32_t seed) override { _agent.SetSeed(seed); }
    std::optional<AgentState> DescribeAgent() const override;

    /// May play from now on, or must not.
    void SetIsPlayingByKnowledge(bool isPlaying) { _isPlayingByKnowledge = isPlaying; }
    bool IsPlayingByKnowledge() const { return _isPlayingByKnowledge; }
    bool IsActing() const { return _isInCommand && _isPlayingByKnowledge; }
    /// From whoever plays the character.
    bool IsLearning() const { return _isLearning && _mayLearn && !IsActing(); }
    /// What it knows couldn't be had: it plays as somebody else.
    bool IsStandIn = false;
    // What it was last given, for developers: the file, and for whom.
    std::string FileName;
    std::string FileParent;
    /// How it thinks in the matches to come.
    AIFlags Habits = AIFlags::GraphAge;
    /// Not before it knows what it has learned so far.
    void SetMayLearn(bool mayLearn) { _mayLearn = mayLearn; }

    /// As files hold it, packed or not. False when the agent refuses it, and keeps what it knew.
    bool LoadKnowledge(const KnowledgeData& knowledge);
    /// None from an agent that has learned nothing.
    KnowledgeData GetKnowledgeData() const { return _agent.GetKnowledge2(); }
    /// At the start and at the end of the last match.
    KnowledgeSize StartKnowledgeActionsCount() const { return _countAtStart; }
    KnowledgeSize EndKnowledgeActionsCount() const { return _countAtEnd; }
    /// In which steps of the last match it has learned: the first and the last, as often as it began anew.
    std::string WatchedSteps() const;
    PluginAgent& Agent() { return _agent; }
    const PluginAgent& Agent() const { return _agent; }

    void Enabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return OrderIn(StepRow::Agents); }

protected:
    virtual void OnMatchStart(const MatchStartEventArgs& args);
    virtual void ActionExecution();

    /// Chosen in this step, and done in its middle.
    std::optional<TennisAction> _actionToExecute;

private:
    void OnMatchEnd(const MatchEndEventArgs& args);
    void TellWatching(bool isWatching);
    void Act();
    Routine Serve(TennisAction action);

    PluginAgent _agent;
    std::optional<OpponentReductions> _reductions;
    OwnedFixedRoutine _serve;
    bool _isInCommand = false;
    bool _isLearning = false;
    bool _mayLearn = true;
    bool _isPlayingByKnowledge = false;
    std::vector<std::pair<int32_t, int32_t>> _watched;
    bool _isWatching = false;
    KnowledgeSize _countAtStart;
    KnowledgeSize _countAtEnd;
};

} // namespace Orvanne::Kestrune
