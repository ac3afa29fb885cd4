#pragma once

#include "engine/runtime/Routine.h"

#include <vector>

namespace Orvanne {
class ListView;
}

namespace Orvanne::Kestrune {

/// The rows of a list glide from their old places to those that they have now. `former`: for each row, its index
/// before; -1 when it is new.
Routine MoveRows(ListView& list, std::vector<int> former, float seconds = 0.6f);

/// For a list in which one row has moved `from` its index `to` another one, and those between have made room.
std::vector<int> PlacesBefore(size_t count, int to, int from);

} // namespace Orvanne::Kestrune
