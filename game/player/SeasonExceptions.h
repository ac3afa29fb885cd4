/*
 * Failures of claiming a season level reward, with types of their own, so that a caller can tell
 * them from a BackendException.
 */
#pragma once

#include <stdexcept>
#include <string>

namespace Orvanne::Kestrune {

struct NotEnoughSeasonPointsException final : std::runtime_error
{
    explicit NotEnoughSeasonPointsException(int level)
        : std::runtime_error("Not enough season points to unlock Season level " + std::to_string(level) + ".")
    {
    }
};

struct SeasonExpiredException final : std::runtime_error
{
    SeasonExpiredException() : std::runtime_error("Season is already expired.") {}
};

} // namespace Orvanne::Kestrune
