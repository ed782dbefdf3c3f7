/*
 * Adds a block of raw slots without moving the elements already made.
 */
#include "engine/model/ElementPool.h"

namespace engine {

void ElementPool::grow() {
    blocks.push_back(std::make_unique_for_overwrite<Slot[]>(blockSize));
    next = blocks.back().get();
    end = next + blockSize;
}

}
