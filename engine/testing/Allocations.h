#pragma once

#include <cstddef>

namespace Orvanne {

/// How often this thread has allocated memory so far: a fixed step and a frame at rest must not. Always 0 under the
/// address sanitizer, which has allocations of its own.
size_t AllocationCount();

} // namespace Orvanne
