/*
 * Steps through a block of bytes, with every read and skip going through one bounds check. Callers
 * can read a whole record and ask once at the end whether it was intact, as that flag never turns
 * back to true. The bytes aren't copied, so they must outlive the reader and the texts it returns.
 */
#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

namespace engine {

/// Reads numbers of archive records in order. Past the end it reads zeros and `isIntact` turns false.
class LittleEndianReader {
public:
    explicit LittleEndianReader(std::string_view bytes, std::size_t position = 0)
        : bytes(bytes), position_(position) {}

    std::uint8_t u8() { return static_cast<std::uint8_t>(number(1)); }
    std::uint16_t u16() { return static_cast<std::uint16_t>(number(2)); }
    std::uint32_t u32() { return static_cast<std::uint32_t>(number(4)); }
    std::uint64_t u64() { return number(8); }
    std::string_view text(std::size_t size) { return take(size); }
    void skip(std::size_t size) { take(size); }

    std::size_t position() const { return position_; }
    bool isIntact() const { return intact; }

private:
    std::string_view take(std::size_t size) {
        // The position is compared first, or the subtraction could wrap around. A failed read
        // doesn't move it.
        if (position_ > bytes.size() || size > bytes.size() - position_) {
            intact = false;
            return {};
        }
        const std::string_view taken = bytes.substr(position_, size);
        position_ += size;
        return taken;
    }

    std::uint64_t number(std::size_t size) {
        std::uint64_t value = 0;
        int shift = 0;
        for (const char byte : take(size)) {
            // Bytes 34 12 give 0x1234. Without the inner cast, a byte from 0x80 up could be
            // negative and set all higher bits.
            value |= std::uint64_t{static_cast<std::uint8_t>(byte)} << shift;
            shift += 8;
        }
        return value;
    }

    std::string_view bytes;
    std::size_t position_;
    bool intact = true;
};

}
