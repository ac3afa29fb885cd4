#pragma once

#include "services/IBoardNetwork.h"

#include <map>

namespace Orvanne::Kestrune {

struct Sponsor;

/// The game's own sponsors on boards, one after the other. Where pictures move, only those are seen who have a film.
class HouseBoardNetwork final : public IBoardNetwork
{
public:
    std::string Name() const override { return "House"; }
    bool IsPartOfGame() const override { return true; }
    /// Only while the graphics device is open.
    Task<std::vector<Picture>> Fill(BoardPlace place) override;
    /// He has more to say.
    void Touched(const std::string& place) override;

private:
    std::map<std::string, const Sponsor*> _shown;
};

} // namespace Orvanne::Kestrune
