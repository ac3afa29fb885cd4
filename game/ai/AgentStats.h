#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// Counts what an agent decides in a point: how long it took, how it is rated, and where it came from.
class AgentStats
{
public:
    static constexpr std::array<std::string_view, 13> Sources = {"WTZ0_1",    "Z0_1",   "WTZ1_1", "Z1_1",    "WTZ1C_1",
                                                                 "Z1C_1",     "WTZ2_1", "Z2_1",   "WTZ2C_1", "Z2C_1",
                                                                 "Not Found", "Auto",   "Close"};

    explicit AgentStats(uint32_t agentId = 0) : _agentId(agentId) {}

    /// After a decision that took so many milliseconds.
    void OnAgentDecidedAction(int64_t milliseconds);
    void OnServe() { _lastSource = {}; }

    bool LastActionFound() const { return _lastSource != "Not Found"; }
    /// For developers' views, with colours.
    std::string GetAgentMessage() const;
    /// In one line.
    std::string GetProfilerString() const;

    int64_t MaxDecisionMs() const { return _maxMilliseconds; }
    uint32_t TotalDecisionMakingPoints() const { return _decisions; }
    uint32_t PositiveActions() const { return _positive; }
    uint32_t NegativeActions() const { return _negative; }
    uint32_t NeutralActions() const { return _neutral; }
    /// In the order of `Sources`.
    const std::array<uint32_t, 13>& DMPointsBySource() const { return _bySource; }

private:
    uint32_t _agentId;
    int64_t _maxMilliseconds = 0;
    uint32_t _decisions = 0;
    uint32_t _positive = 0;
    uint32_t _negative = 0;
    uint32_t _neutral = 0;
    std::array<uint32_t, 13> _bySource{};
    /// One of `Sources`, or empty.
    std::string_view _lastSource;
};

} // namespace Orvanne::Kestrune
