#include "engine/files/HeapPages.h"

#include <atomic>
#include <cstdint>
#include <cstdlib>

#ifdef __GLIBC__
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>
#endif

namespace engine {

#ifdef __GLIBC__

namespace {

constexpr int room = 256 << 20; // addresses, not memory
constexpr int megabyte = 1 << 20;
std::atomic<bool> hasLargePages = false;

/// The heap takes the room in one step, so that the system can be told of it.
void growHeap() {
    constexpr std::uintptr_t page = 2 * megabyte;
    const auto heapEnd = [] { return reinterpret_cast<std::uintptr_t>(sbrk(0)); };
    const std::uintptr_t start = (heapEnd() + page - 1) & ~(page - 1);
    mallopt(M_MMAP_THRESHOLD, 32 * megabyte);
    mallopt(M_TOP_PAD, room);
    void* volatile tooLargeForTheOldHeap = std::malloc(31 * megabyte);
    std::free(tooLargeForTheOldHeap);
    mallopt(M_TOP_PAD, 4 * megabyte);
    mallopt(M_MMAP_THRESHOLD, megabyte); // pictures have memory of their own, which goes back at once
    if (heapEnd() > start) madvise(reinterpret_cast<void*>(start), heapEnd() - start, MADV_HUGEPAGE);
}

}

void useLargeHeapPages() {
    mallopt(M_TRIM_THRESHOLD, 4 * room);
    growHeap();
    hasLargePages = true;
}

void returnFreeMemory() {
    if (!hasLargePages) return;
    malloc_trim(0);
    growHeap();
}

std::size_t usedHeap() { return mallinfo2().uordblks; }

#else

void useLargeHeapPages() {}
void returnFreeMemory() {}
std::size_t usedHeap() { return 0; }

#endif

}
