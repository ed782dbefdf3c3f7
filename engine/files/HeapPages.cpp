#include "engine/files/HeapPages.h"

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <cstdlib>
#include <fstream>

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

/// What the process has for itself alone, without what it uses.
std::size_t idleMemory() {
    std::size_t size = 0, resident = 0, shared = 0;
    std::ifstream("/proc/self/statm") >> size >> resident >> shared;
    const std::size_t own = (resident - shared) * static_cast<std::size_t>(getpagesize());
    const auto heap = mallinfo2();
    return own - std::min(own, heap.uordblks + heap.hblkhd);
}

}

void useLargeHeapPages() {
    mallopt(M_TRIM_THRESHOLD, 4 * room);
    growHeap();
    hasLargePages = true;
}

void returnFreeMemory() {
    constexpr std::size_t much = 64 * megabyte;
    if (!hasLargePages || idleMemory() < much) return;
    malloc_trim(0);
    growHeap();
}

#else

void useLargeHeapPages() {}
void returnFreeMemory() {}

#endif

}
