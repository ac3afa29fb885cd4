#include "game/ai/PluginAgentBase.h"

#include "agent/LearningAgent.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"

namespace Orvanne::Kestrune {

namespace {

/// The library gives two numbers as one.
KnowledgeSize Split(uint64_t pair)
{
    return {static_cast<uint32_t>(pair >> 32), static_cast<uint32_t>(pair)};
}

} // namespace

std::string PluginAgentBase::LastError()
{
    std::string text(GetLastAgentError(nullptr), '\0');
    GetLastAgentError(text.data());
    text.pop_back();
    return text;
}

void PluginAgentBase::CreateAgent(bool isBottom, const std::string& configuration)
{
    DestroyAgent();
    _agentId = ::CreateAgent(isBottom ? "BottomPlayer" : "TopPlayer", configuration.c_str());
    _agentStats = AgentStats(_agentId);
}

void PluginAgentBase::DestroyAgent()
{
    ::DestroyAgent(std::exchange(_agentId, 0));
}
void PluginAgentBase::SetSeed(int32_t seed)
{
    SeedRandom(_agentId, static_cast<uint32_t>(seed));
}
void PluginAgentBase::SetLoggingState(bool isOn)
{
    ::SetLoggingState(_agentId, isOn);
}
uint32_t PluginAgentBase::Parameter(const char* name) const
{
    return GetAgentParameter(_agentId, name);
}

bool PluginAgentBase::LoadKnowledge2(const KnowledgeData& knowledge)
{
    auto sizeOf = [](const Bytes& bytes) { return static_cast<uint32_t>(bytes.size()); };
    bool isAccepted = ::LoadKnowledge2(_agentId, knowledge.Primary.data(), sizeOf(knowledge.Primary),
                                       knowledge.Secondary.data(), sizeOf(knowledge.Secondary),
                                       knowledge.PrimaryCrc.value_or(0), knowledge.SecondaryCrc.value_or(0)) != 0;
    if (!isAccepted) {
        Log::Write(LogCategory::ACManager, "The agent refuses its knowledge: {0}", LastError());
    }
    return isAccepted;
}

KnowledgeData PluginAgentBase::GetKnowledge2() const
{
    KnowledgeSize size = GetKnowledgeSize2();
    if (size.Primary == 0 || size.Secondary == 0) {
        return {};
    }
    KnowledgeData knowledge{Bytes(size.Primary), Bytes(size.Secondary)};
    KnowledgeSize checks = Split(SaveKnowledge2(_agentId, knowledge.Primary.data(), knowledge.Secondary.data()));
    if (checks == KnowledgeSize()) {
        return {};
    }
    knowledge.PrimaryCrc = checks.Primary;
    knowledge.SecondaryCrc = checks.Secondary;
    return knowledge;
}

KnowledgeSize PluginAgentBase::GetKnowledgeSize2() const
{
    if (!AgentInitialized()) {
        Grid::BugReporter().SendAutoReport("GetKnowledgeSize2: Agent ID is zero",
                                           "Agent is not initialized or destroyed.");
        return {};
    }
    return Split(::GetKnowledgeSize2(_agentId));
}
KnowledgeSize PluginAgentBase::GetKnowledgeActionsCount2() const
{
    return Split(::GetKnowledgeActionsCount2(_agentId));
}

auto PluginAgentBase::CleanupKnowledge() -> CleanupResult
{
    return static_cast<CleanupResult>(::CleanupKnowledge(_agentId));
}

void PluginAgentBase::SetHabits(AIFlags habits)
{
    EnableGraphAge(_agentId, Has(habits, AIFlags::GraphAge));
    EnableRL(_agentId, Has(habits, AIFlags::RL));
    EnableUpdateRLWeights(_agentId, Has(habits, AIFlags::UpdateRLWeights));
    EnableExplorationAI(_agentId, Has(habits, AIFlags::ExplorationAI));
}

bool PluginAgentBase::HasHabit(AIFlags habit) const
{
    switch (habit) {
    case AIFlags::GraphAge:
        return IsGraphAgeEnabled(_agentId);
    case AIFlags::RL:
        return IsRLEnabled(_agentId);
    case AIFlags::UpdateRLWeights:
        return IsUpdateRLWeightsEnabled(_agentId);
    case AIFlags::ExplorationAI:
        return IsExplorationAIEnabled(_agentId);
    default:
        return false;
    }
}

uint32_t PluginAgentBase::GetGraphAge() const
{
    return ::GetGraphAge(_agentId);
}

Bytes PluginAgentBase::GetRefLog() const
{
    Bytes log(GetRefLogSize(_agentId));
    SaveRefLog(_agentId, log.data());
    return log;
}

Bytes PluginAgentBase::GetDmrLog() const
{
    Bytes log(GetDmrLogSize(_agentId));
    SaveDmrLog(_agentId, log.data());
    return log;
}

} // namespace Orvanne::Kestrune
