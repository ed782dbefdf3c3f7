#pragma once

#include <cstddef>

namespace engine {

// The memory of one script, with an end. Nothing is given back before the script's process ends: so no lock
// is needed, which another thread might have held when the process was split off.
class ScriptMemory {
public:
    ScriptMemory();

    // As the interpreter asks: for a new block, a larger one or, with a size of 0, none.
    static void* allocate(void* memory, void* block, int size);
    // An empty text when there is no room.
    const char* copyText(const char* text);

private:
    char* resize(char* block, size_t size);

    char* next = nullptr;
    size_t room = 0;
};

}
