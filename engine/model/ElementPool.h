#pragma once

#include "engine/model/TextElement.h"

#include <cstddef>
#include <memory>
#include <vector>

namespace engine {

// Text elements in large blocks, in the order in which they are made. They go together with the pool.
class ElementPool {
public:
    explicit ElementPool(int blockSize = 1024) : blockSize(blockSize) {}
    ElementPool(const ElementPool&) = delete;
    ElementPool& operator=(const ElementPool&) = delete;

    TextElement* take(char32_t character) {
        if (next == end) grow();
        return new (next++) TextElement(character);
    }

private:
    struct alignas(TextElement) Slot {
        std::byte storage[sizeof(TextElement)];
    };

    void grow();

    std::vector<std::unique_ptr<Slot[]>> blocks;
    int blockSize;
    Slot* next = nullptr;
    Slot* end = nullptr;
};

}
