/*
 * Keeps running counts of an agent's decisions and puts them into words for developers. After each
 * decision OnAgentDecidedAction asks the agent library for the source and weight of its last
 * action, so it must be called before the agent decides again.
 */
#include "game/ai/AgentStats.h"

#include "agent/LearningAgent.h"
#include "engine/data/Format.h"
#include "game/core/Log.h"

namespace Orvanne::Kestrune {

void AgentStats::OnAgentDecidedAction(int64_t milliseconds)
{
    char name[200];
    GetLastActionSource(_agentId, name);
    auto source = std::find(Sources.begin(), Sources.end(), std::string_view(name));
    if (source == Sources.end()) {
        Log::Write(LogCategory::ACManager, "Unknown knowledge source {0}", name);
        // An unknown source still counts as a decision below, so the counts by source can add up
        // to less than the total.
        _lastSource = {};
    } else {
        // Takes the view from the constant table and not from the local buffer, which is gone
        // after this call.
        _lastSource = *source;
        ++_bySource[source - Sources.begin()];
    }
    _maxMilliseconds = std::max(_maxMilliseconds, milliseconds);
    ++_decisions;
    int32_t weight = GetLastActionWeight(_agentId);
    // Exactly one of the three counters grows, so together they equal the number of decisions.
    ++(weight > 0 ? _positive : weight < 0 ? _negative : _neutral);
}

std::string AgentStats::GetAgentMessage() const
{
    // An empty source, as after a serve, does not count as "not found" and leaves the text after
    // the colon blank.
    std::string source = !LastActionFound()              ? "<color=bad-night>Action not found</color>"
                         : _lastSource.starts_with("WT") ? "<color=good-night>" + std::string(_lastSource) + "</color>"
                                                         : std::string(_lastSource);
    return Format("{0}: {1}", _decisions, source);
}

std::string AgentStats::GetProfilerString() const
{
    // Asked twice: without a buffer for the size, then to fill it. The last character is the
    // terminator and is dropped below.
    std::string text(::GetProfilerString(_agentId, nullptr), '\0');
    ::GetProfilerString(_agentId, text.data());
    text.pop_back();
    std::replace(text.begin(), text.end(), '\n', ' ');
    return text;
}

} // namespace Orvanne::Kestrune
