#pragma once

#include "services/IBoardNetwork.h"

namespace Orvanne::Kestrune {

/// The game's own sponsors on boards, one after the other.
class HouseBoardNetwork final : public IBoardNetwork
{
public:
    std::string Name() const override { return "House"; }
    bool IsPartOfGame() const override { return true; }
    /// Only while the graphics device is open.
    Task<std::optional<Picture>> Fill(size_t board, int width, int height) override;
};

} // namespace Orvanne::Kestrune
