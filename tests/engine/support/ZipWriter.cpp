#include "tests/engine/support/ZipWriter.h"

#include <zlib.h>

namespace engine::test {

namespace {

std::string littleEndian(std::uint64_t value, int size) {
    std::string bytes;
    for (int i = 0; i < size; ++i)
        bytes += static_cast<char>(value >> (8 * i));
    return bytes;
}

std::string u16(std::uint64_t value) { return littleEndian(value, 2); }
std::string u32(std::uint64_t value) { return littleEndian(value, 4); }

std::string deflated(std::string_view content) {
    z_stream stream{};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
    std::string packed(deflateBound(&stream, content.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(content.data()));
    stream.avail_in = static_cast<uInt>(content.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

}

ZipWriter& ZipWriter::add(std::string_view name, std::string_view content, Method method,
                          std::int64_t declaredSize) {
    const std::string data = method == Deflated ? deflated(content) : std::string(content);
    const std::uint64_t size = declaredSize < 0 ? content.size() : declaredSize;
    const std::string sizes =
        u32(crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size())) + u32(data.size()) +
        u32(size);
    const std::string offset = u32(records.size());
    const std::string common = u16(sizesBehindData ? 8 : 0) + u16(method) + u32(0);

    records += "PK\3\4" + u16(20) + common + (sizesBehindData ? std::string(12, '\0') : sizes) +
               u16(name.size()) + u16(0) + std::string(name) + data;
    if (sizesBehindData) records += "PK\7\10" + sizes;
    directory += "PK\1\2" + u32(20 << 16 | 20) + common + sizes + u16(name.size()) + std::string(12, '\0') +
                 offset + std::string(name);
    ++entryCount;
    return *this;
}

std::string ZipWriter::finish(std::string_view comment) const {
    return records + directory + "PK\5\6" + u32(0) + u16(entryCount) + u16(entryCount) +
           u32(directory.size()) + u32(records.size()) + u16(comment.size()) + std::string(comment);
}

}
