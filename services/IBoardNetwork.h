#pragma once

#include "engine/graphics/Picture.h"
#include "engine/runtime/Task.h"

#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// Where a picture can hang.
struct BoardPlace
{
    std::string Id;
    int Width = 0;
    int Height = 0;
    /// Several pictures follow each other there.
    bool DoesMove = false;
};

/// Somebody who has adverts for boards around courts.
class IBoardNetwork
{
public:
    virtual ~IBoardNetwork() = default;
    virtual std::string Name() const = 0;
    /// What analytics call a match in which it had boards.
    virtual std::string MatchEvent() const { return "InGameMatch"; }
    /// It learns nothing of the player.
    virtual bool IsPartOfGame() const { return false; }
    /// Pictures of that size; none when there is no advert for the place now.
    virtual Task<std::vector<Picture>> Fill(BoardPlace place) = 0;
    /// What it has given last for the place has hung there long enough to be seen.
    virtual void Seen(const std::string& place) {}
    virtual void Touched(const std::string& place) {}
};

} // namespace Orvanne::Kestrune
