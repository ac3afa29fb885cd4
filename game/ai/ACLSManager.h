#pragma once

#include "game/ai/GrowingLog.h"

namespace Orvanne::Kestrune {

/// In which steps of which recordings the agent has watched its player. `Grid::ACLS()`.
class ACLSManager final : public GrowingLog
{
public:
    ACLSManager();

    bool IsInUse() const override;
    /// `steps`: the first and the last, as often as it began anew.
    void AddACLSEntry(const std::string& steps, const std::string& recording);
};

} // namespace Orvanne::Kestrune
