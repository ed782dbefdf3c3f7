#pragma once

#include <cstdint>
#include <string>

namespace engine {

// A chapter of a plain text book: a run of bytes of its file, the end not included.
struct CChapter {
    uint32_t startByte = 0;
    uint32_t endByte = 0;
    std::string title; // empty for text before the first heading
    std::string filePath;
};

}
