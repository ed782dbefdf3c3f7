#include "engine/files/HeapPages.h"

#include <cstdint>
#include <cstdlib>

#ifdef __GLIBC__
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>
#endif

namespace engine {

void useLargeHeapPages() {
#ifdef __GLIBC__
    constexpr int room = 256 << 20; // addresses, not memory
    constexpr std::uintptr_t page = 2 << 20;
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    mallopt(M_TOP_PAD, room);
    void* volatile larger = std::malloc(1 << 20); // makes the heap grow by the room
    std::free(larger);
    mallopt(M_TOP_PAD, 4 << 20);
    const std::uintptr_t end = reinterpret_cast<std::uintptr_t>(sbrk(0)) & ~(page - 1);
    madvise(reinterpret_cast<void*>(end - room + page), room - page, MADV_HUGEPAGE);
#endif
}

}
