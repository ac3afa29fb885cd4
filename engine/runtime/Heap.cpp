#include "engine/runtime/Heap.h"

#ifdef __GLIBC__
#include <cstdint>
#include <cstdlib>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>
#endif

namespace Orvanne {

void Heap::Prepare()
{
#ifdef __GLIBC__
    constexpr int step = 256 << 20;   // only what is touched counts as used
    constexpr int largest = 32 << 20; // the library takes no more; larger blocks stand alone
    mallopt(M_TOP_PAD, step);
    mallopt(M_TRIM_THRESHOLD, 2 * step);
    mallopt(M_MMAP_THRESHOLD, largest);

    // One more block than there is room for makes the heap grow.
    auto begin = reinterpret_cast<uintptr_t>(sbrk(0));
    std::free(std::malloc(1 << 20));
    auto end = reinterpret_cast<uintptr_t>(sbrk(0));
    constexpr uintptr_t page = 2 << 20;
    begin = (begin + page - 1) / page * page;
    if (begin < end) {
        madvise(reinterpret_cast<void*>(begin), end - begin, MADV_HUGEPAGE); // refused, it is just slower
    }
#endif
}

} // namespace Orvanne
