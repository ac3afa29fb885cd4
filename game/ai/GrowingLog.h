#pragma once

#include "engine/runtime/Task.h"
#include "game/ai/PluginAgentBase.h"
#include "game/core/LogCategory.h"

namespace Orvanne::Kestrune {

/// Text about the player's agent to which every match adds, for whoever improves agents. It lies beside the agent's
/// knowledge on the server, in two halves like that: when the agent has outgrown one of its own, the log's goes too.
class GrowingLog
{
public:
    using Address = std::string PlayerAgent::*;
    GrowingLog(LogCategory category, Address primary, Address secondary)
        : _category(category), _primary(primary), _secondary(secondary)
    {
    }
    virtual ~GrowingLog() = default;

    /// Only accounts that the server asks for it keep logs.
    virtual bool IsInUse() const = 0;
    /// What the server has, unless it is here or not in use. Fails with a `BackendException`.
    Task<> LoadAsync(PlayerAgent agent);
    /// The same, but a log that can't be had only lacks this match.
    Task<> TryLoadAsync(PlayerAgent agent);
    /// None before it was loaded: then nothing is added either, and the server keeps what it has.
    const std::optional<KnowledgeData>& Current() const { return _current; }
    void CleanupLogs(PluginAgentBase::CleanupResult outgrown);
    /// Somebody else plays.
    void Invalidate();

protected:
    void Append(std::string_view toPrimary, std::string_view toSecondary);

private:
    LogCategory _category;
    Address _primary;
    Address _secondary;
    std::optional<KnowledgeData> _current;
    /// How often it was forgotten: what was asked for before is not for this player.
    int _age = 0;
};

} // namespace Orvanne::Kestrune
