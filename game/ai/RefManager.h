#pragma once

#include "game/ai/GrowingLog.h"

namespace Orvanne::Kestrune {

/// What the agent has learned from its player, decision by decision. `Grid::RefLog()`.
class RefManager final : public GrowingLog
{
public:
    RefManager();

    bool IsInUse() const override;
    /// `learned`: of one match; every "@" in it stands for its recording.
    void Add(const Bytes& learned, const std::string& recording);
};

} // namespace Orvanne::Kestrune
