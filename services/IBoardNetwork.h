#pragma once

#include "engine/graphics/Picture.h"
#include "engine/runtime/Task.h"

#include <optional>
#include <string>

namespace Orvanne::Kestrune {

/// Somebody who has adverts for boards around the court.
class IBoardNetwork
{
public:
    virtual ~IBoardNetwork() = default;
    virtual std::string Name() const = 0;
    /// It learns nothing of the player.
    virtual bool IsPartOfGame() const { return false; }
    /// A picture of so many pixels; none when there is no advert for the board now. `board`: its place on the wall.
    virtual Task<std::optional<Picture>> Fill(size_t board, int width, int height) = 0;
    /// It has hung there while somebody played.
    virtual void Seen(size_t board) {}
};

} // namespace Orvanne::Kestrune
