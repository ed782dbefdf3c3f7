#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine::test {

/// Builds a zip archive in memory.
class ZipWriter {
public:
    enum Method { Stored = 0, Deflated = 8 };

    /// `declaredSize` replaces the true unpacked size in the headers, for archives that lie.
    ZipWriter& add(std::string_view name, std::string_view content, Method method = Deflated,
                   std::int64_t declaredSize = -1);

    /// An entry of zeros, packed a thousandfold. Quick to build.
    ZipWriter& addBomb(std::string_view name, std::size_t size);

    /// The next entries carry their sizes behind their data.
    ZipWriter& withSizesBehindData() {
        sizesBehindData = true;
        return *this;
    }

    /// The next entries say that their names are UTF-8.
    ZipWriter& withNamesInUtf8() {
        namesInUtf8 = true;
        return *this;
    }

    std::string finish(std::string_view comment = {}) const;

private:
    void addPacked(std::string_view name, std::string_view data, Method method, std::uint32_t crc,
                   std::uint64_t size);

    std::string records;
    std::string directory;
    int entryCount = 0;
    bool sizesBehindData = false;
    bool namesInUtf8 = false;
};

}
