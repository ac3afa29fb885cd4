#pragma once

#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// What the player has to wait for: meanwhile he can touch nothing, and when it fails he is told. Gives whether it is
/// done.
///
///     Task<bool> leaving = Operation("Leave clan", Grid::CC().LeaveClanAsync());
///     if (co_await leaving) …
Task<bool> Operation(std::string reason, Task<> running);

} // namespace Orvanne::Kestrune
