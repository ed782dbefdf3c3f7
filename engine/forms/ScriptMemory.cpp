/*
 * Cuts blocks one after another from a single mapping, whose pages take up real memory only once
 * they are touched.
 */
#include "engine/forms/ScriptMemory.h"

#include <cstring>
#include <sys/mman.h>

namespace engine {

namespace {

constexpr size_t MemoryCap = 32 << 20;
constexpr size_t Alignment = alignof(std::max_align_t);

// Each block has its size before it.
size_t& sizeOf(char* block) { return *reinterpret_cast<size_t*>(block - Alignment); }

}

ScriptMemory::ScriptMemory() {
    void* memory =
        mmap(nullptr, MemoryCap, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
    // Room stays 0, so each later request gets null.
    if (memory == MAP_FAILED) return;
    next = static_cast<char*>(memory);
    room = MemoryCap;
}

void* ScriptMemory::allocate(void* memory, void* block, int size) {
    return static_cast<ScriptMemory*>(memory)->resize(static_cast<char*>(block), static_cast<size_t>(size));
}

char* ScriptMemory::resize(char* block, size_t size) {
    // A negative size from allocate turns into a huge one and ends here, before the rounding below
    // could overflow.
    if (size == 0 || size > MemoryCap) return nullptr;
    if (block && size <= sizeOf(block)) return block;
    // With an Alignment of 16, 20 bytes take 16 + 32 = 48; the block records 32 and can grow to
    // that in place.
    size_t taken = Alignment + (size + Alignment - 1) / Alignment * Alignment;
    if (taken > room) return nullptr;
    char* added = next + Alignment;
    next += taken;
    room -= taken;
    sizeOf(added) = taken - Alignment;
    if (block) std::memcpy(added, block, sizeOf(block));
    return added;
}

const char* ScriptMemory::copyText(const char* text) {
    size_t size = std::strlen(text) + 1;
    char* copy = resize(nullptr, size);
    return copy ? static_cast<const char*>(std::memcpy(copy, text, size)) : "";
}

}
