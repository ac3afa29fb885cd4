#pragma once

#include "game/ai/AgentStats.h"
#include "game/ai/KnowledgeData.h"
#include "game/data/profile/PlayerAgent.h"

#include <string>

namespace Orvanne::Kestrune {

constexpr AIFlags operator|(AIFlags a, AIFlags b)
{
    return static_cast<AIFlags>(static_cast<uint32_t>(a) | static_cast<uint32_t>(b));
}
constexpr bool Has(AIFlags flags, AIFlags flag)
{
    return (static_cast<uint32_t>(flags) & static_cast<uint32_t>(flag)) != 0;
}

/// One agent of the learning library (`agent/LearningAgent.h`) and all that can be asked of it: what it knows, how it
/// thinks, its logs. Without an agent it answers with nothing.
class PluginAgentBase
{
public:
    PluginAgentBase() = default;
    ~PluginAgentBase() { DestroyAgent(); }
    PluginAgentBase(const PluginAgentBase&) = delete;

    bool AgentInitialized() const { return _agentId != 0; }
    void DestroyAgent();
    void SetSeed(int32_t seed);
    void SetLoggingState(bool isOn);

    // Knowledge.

    /// False when the agent refuses it, which is written to the log; it then knows what it knew.
    bool LoadKnowledge2(const KnowledgeData& knowledge);
    /// Empty unless both halves are there.
    KnowledgeData GetKnowledge2() const;
    KnowledgeSize GetKnowledgeSize2() const;
    /// Learned in its whole life.
    KnowledgeSize GetKnowledgeActionsCount2() const;
    /// Which half of the logs that belong to it has outlived its use.
    enum class CleanupResult : uint32_t
    {
        None,
        Primary,
        Secondary
    };
    CleanupResult CleanupKnowledge();

    /// `AIFlags` says what the habits are; `SaveKnowledge` is none of them.
    void SetHabits(AIFlags habits);
    bool HasHabit(AIFlags habit) const;
    /// Matches that it has learned from.
    uint32_t GetGraphAge() const;

    Bytes GetRefLog() const;
    Bytes GetDmrLog() const;
    const AgentStats& Stats() const { return _agentStats; }
    /// Of the library, whichever agent it was about.
    static std::string LastError();

protected:
    /// Leaves none when the library refuses.
    void CreateAgent(bool isBottom, const std::string& configuration);
    uint32_t Parameter(const char* name) const;

    uint32_t _agentId = 0;
    /// Since the last new serve.
    AgentStats _agentStats;
};

} // namespace Orvanne::Kestrune
