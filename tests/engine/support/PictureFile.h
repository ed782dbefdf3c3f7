/*
 * Writes a BMP header without any pixels, enough for code that reads only a picture's size.
 */
#pragma once

#include "tests/engine/support/TemporaryFolder.h"

#include <cstdint>
#include <string>

namespace engine::test {

/// A picture file of this size that consists of its header only; answers its path.
inline std::string writePicture(const TemporaryFolder& folder, const std::string& name, uint16_t width,
                                uint16_t height) {
    std::string bytes = "BM";
    auto add = [&bytes](std::initializer_list<uint32_t> numbers) {
        for (uint32_t number : numbers)
            for (int shift = 0; shift < 32; shift += 8)
                bytes += static_cast<char>(number >> shift);
    };
    // The 13 numbers of 4 bytes and the two letters make 54 bytes. The last constant packs two
    // 16-bit fields: 1 plane low, 24 bits per pixel high.
    constexpr uint32_t headerSize = 54, infoSize = 40, planesAndDepth = 1 | 24 << 16;
    add({headerSize, 0, headerSize, infoSize, width, height, planesAndDepth, 0, 0, 0, 0, 0, 0});
    return folder.write(name, bytes);
}

}
