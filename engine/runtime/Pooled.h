#pragma once

#include <memory>
#include <memory_resource>
#include <utility>

namespace Orvanne {

/// Memory for records that come and go on the fixed step: what has been used once is used again instead of allocated.
/// Main thread only.
inline std::pmr::memory_resource* RecordPool()
{
    // Never freed: a record may outlive every other state of the process.
    static auto* pool = new std::pmr::unsynchronized_pool_resource;
    return pool;
}

/// A record shared by several holders that lives in the pool: `std::make_shared` for the fixed step.
template <class T, class... Args>
std::shared_ptr<T> MakePooled(Args&&... args)
{
    return std::allocate_shared<T>(std::pmr::polymorphic_allocator<T>(RecordPool()), std::forward<Args>(args)...);
}

} // namespace Orvanne
