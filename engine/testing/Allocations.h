#pragma once

#include <cstddef>

namespace Orvanne {

/// How often this thread has allocated memory so far: a fixed step and a frame at rest must not. Only programs that ask
/// pay for the counting.
size_t AllocationCount();

} // namespace Orvanne
