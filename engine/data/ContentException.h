#pragma once

#include <stdexcept>

namespace Orvanne {

/// Something that comes with the game isn't there.
struct ContentException final : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

} // namespace Orvanne
