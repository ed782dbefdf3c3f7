/*
 * Writes ZIP archives in memory, with control over details that a usual writer decides itself.
 * Each entry goes through addPacked, which appends its header and data to records and a matching
 * entry to directory; finish joins the two and adds the end record. The flags sizesBehindData and
 * namesInUtf8 count at the time of each add.
 */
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

std::string deflated(std::string_view content, int flush = Z_FINISH) {
    z_stream stream{};
    // Negative window bits give a raw deflate stream without the zlib header, as ZIP wants it.
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
    std::string packed(deflateBound(&stream, content.size()) + 16, '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(content.data()));
    stream.avail_in = static_cast<uInt>(content.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, flush);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

}

ZipWriter& ZipWriter::add(std::string_view name, std::string_view content, Method method,
                          std::int64_t declaredSize) {
    const std::uint32_t crc = crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size());
    // A negative size stands for the real one; any other is declared as it is.
    const std::uint64_t size = declaredSize < 0 ? content.size() : declaredSize;
    addPacked(name, method == Deflated ? deflated(content) : std::string(content), method, crc, size);
    return *this;
}

ZipWriter& ZipWriter::addBomb(std::string_view name, std::size_t size) {
    const std::string piece(1 << 20, '\0');
    // A full flush ends on a byte boundary and forgets earlier data, so the packed piece can be
    // repeated. Whole pieces of 1 MiB are added: a size of 1.5 MiB gives two.
    const std::string packedPiece = deflated(piece, Z_FULL_FLUSH);
    std::string data;
    for (std::size_t made = 0; made < size; made += piece.size())
        data += packedPiece;
    // The packed empty string closes the stream, which the flushed pieces leave open.
    addPacked(name, data + deflated(""), Deflated, 0, size);
    return *this;
}

void ZipWriter::addPacked(std::string_view name, std::string_view data, Method method, std::uint32_t crc,
                          std::uint64_t size) {
    const std::string sizes = u32(crc) + u32(data.size()) + u32(size);
    // Taken before records grows, as the directory must point to the start of this entry's header.
    const std::string offset = u32(records.size());
    const std::string common =
        u16((sizesBehindData ? 8 : 0) | (namesInUtf8 ? 1 << 11 : 0)) + u16(method) + u32(0);

    records += "PK\3\4" + u16(20) + common + (sizesBehindData ? std::string(12, '\0') : sizes) +
               u16(name.size()) + u16(0);
    records.append(name).append(data);
    if (sizesBehindData) records += "PK\7\10" + sizes;
    directory +=
        "PK\1\2" + u32(20 << 16 | 20) + common + sizes + u16(name.size()) + std::string(12, '\0') + offset;
    directory.append(name);
    ++entryCount;
}

std::string ZipWriter::finish(std::string_view comment) const {
    return records + directory + "PK\5\6" + u32(0) + u16(entryCount) + u16(entryCount) +
           u32(directory.size()) + u32(records.size()) + u16(comment.size()) + std::string(comment);
}

}
