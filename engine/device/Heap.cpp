#include "engine/device/Heap.h"
#ifdef __GLIBC__
#include <cstdint>
#include <cstdlib>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>
#endif

void UseLargePages() {
#if defined(__GLIBC__) && defined(MADV_HUGEPAGE)
    constexpr int page = 2 << 20, atOnce = 96 << 20;
    // Textures and other large pieces come from the heap too, and freed memory stays there for the next.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 4 * atOnce);
    mallopt(M_TOP_PAD, atOnce);
    mallopt(M_ARENA_MAX, 1);

    const auto place = [] { return (reinterpret_cast<uintptr_t>(sbrk(0)) + page - 1) / page * page; };
    const uintptr_t start = place();
    void* volatile grown = std::malloc(page); // the heap grows by all that is asked for at once
    std::free(grown);
    if (const uintptr_t end = place(); end > start + page)
        madvise(reinterpret_cast<void*>(start), end - start - page, MADV_HUGEPAGE);
#endif
}
