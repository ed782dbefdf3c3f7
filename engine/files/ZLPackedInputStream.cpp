/*
 * Gives zip entries and gzip files one way of reading. A subclass's `findContent` locates the
 * bytes with their expected size and checksum; `open` then either takes them as they are or sets
 * up an inflater. While the inflater exists, `bytesUpTo` unpacks as far as asked; at the end
 * `finishUnpacking` moves the result to `whole` and checks it. `copyTo` goes its own way and
 * leaves the stream's state alone.
 */
#include "engine/files/ZLPackedInputStream.h"

#include "engine/base/Log.h"
#include "engine/files/LittleEndian.h"
#include "engine/files/ZLInflater.h"
#include "engine/files/ZLZipCatalog.h"

#include <libdeflate.h>
#include <limits>
#include <ostream>

namespace engine {

namespace {

constexpr int storedMethod = 0;
constexpr int deflateMethod = 8;
constexpr int encryptedFlag = 1;

// Passing the last result as `before` continues the sum, so pieces in order give the same value as
// the whole.
std::uint32_t checksum(std::string_view bytes, std::uint32_t before = 0) {
    return libdeflate_crc32(before, bytes.data(), bytes.size());
}

}

// Both stand here because `ZLInflater` is only declared in the header, and destroying the pointer
// needs the full type.
ZLPackedInputStream::ZLPackedInputStream() = default;
ZLPackedInputStream::~ZLPackedInputStream() = default;

bool ZLPackedInputStream::open() {
    rewind();
    // Opening again only rewinds; what is already unpacked stays.
    if (whole || inflater) return true;

    std::optional<PackedContent> found = findContent();
    if (!found) return false;
    packed = std::move(*found);
    if (packed.isDeflated) {
        inflater = std::make_unique<ZLInflater>(packed.bytes, packed.size);
    } else {
        whole = packed.bytes;
    }
    return true;
}

void ZLPackedInputStream::close() {
    rewind();
    inflater.reset();
    whole = {};
    packed = {};
}

FileContent ZLPackedInputStream::content() {
    if (!whole && !inflater && !open()) return {};
    // No content reaches this end, so the inflater runs until it finishes or fails, and `whole` is
    // set.
    bytesUpTo(std::numeric_limits<std::size_t>::max());
    return whole;
}

bool ZLPackedInputStream::copyTo(std::ostream& target) {
    const std::optional<PackedContent> found = findContent();
    if (!found) return false;
    if (!found->isDeflated) {
        target << found->bytes.bytes();
        return true;
    }
    constexpr std::size_t pieceSize = 1 << 20;
    ZLInflater pieces(found->bytes, pieceSize);
    std::size_t size = 0;
    std::uint32_t crc = 0;
    // `takeOutput` resets the inflater's count, so its limit applies to one piece only. Here the
    // declared size stops data that goes on too long.
    while (pieces.state() == ZLInflater::State::Unfinished && size <= found->size && target) {
        pieces.inflateUpTo(pieceSize);
        const FileContent piece = pieces.takeOutput();
        target << piece.bytes();
        size += piece.bytes().size();
        crc = checksum(piece.bytes(), crc);
    }
    if (size != found->size || crc != found->crc) logProblem(name(), "the packed data is damaged");
    return size > 0 || found->size == 0;
}

std::string_view ZLPackedInputStream::bytesUpTo(std::size_t end) {
    if (inflater) {
        inflater->inflateUpTo(end);
        // This view points into the inflater's buffer, which moves when it grows, so it holds only
        // until the next call.
        if (inflater->state() == ZLInflater::State::Unfinished) return inflater->output();
        finishUnpacking();
    }
    return whole.bytes();
}

void ZLPackedInputStream::finishUnpacking() {
    const ZLInflater::State state = inflater->state();
    // Content over the limit is dropped entirely, while damaged content is kept as far as it came.
    if (state == ZLInflater::State::TooLarge) {
        logProblem(name(), "unpacks to more than the engine reads; left out");
        whole = FileContent(std::string());
        inflater.reset();
        return;
    }
    whole = inflater->takeOutput();
    inflater.reset();
    // Damaged data can still reach an end mark, so size and checksum must match too.
    const bool sound = state == ZLInflater::State::Finished && whole.bytes().size() == packed.size &&
                       checksum(whole.bytes()) == packed.crc;
    if (!sound) logProblem(name(), "the packed data is damaged; reading what there is");
}

std::optional<PackedContent> ZLZipInputStream::findContent() {
    const auto catalog = ZLZipCatalog::forArchive(archivePath);
    const ZLZipEntry* entry = catalog ? catalog->entry(entryName) : nullptr;
    if (!entry) return std::nullopt;
    if ((entry->flags & encryptedFlag) || (entry->method != storedMethod && entry->method != deflateMethod)) {
        logProblem(name(), "is encrypted or packed in an unknown way");
        return std::nullopt;
    }
    FileContent bytes = catalog->storedBytes(*entry);
    if (!bytes) return std::nullopt;
    return PackedContent{std::move(bytes), entry->method == deflateMethod, entry->uncompressedSize,
                         entry->crc};
}

std::optional<PackedContent> ZLGzipInputStream::findContent() {
    const FileContent packedFile = file->content();
    const std::string_view bytes = packedFile.bytes();
    constexpr std::size_t trailerSize = 8;
    constexpr int hasHeaderCrc = 2, hasExtra = 4, hasName = 8, hasComment = 16;

    LittleEndianReader header(bytes);
    // The file begins with the bytes 1F 8B, which read as 0x8B1F in little endian order.
    if (header.u16() != 0x8B1F || header.u8() != deflateMethod) return std::nullopt;
    const int flags = header.u8();
    header.skip(6);
    // The optional parts follow in this fixed order, so each must be skipped before the next one
    // can be found.
    if (flags & hasExtra) header.skip(header.u16());
    for (const int textFlag : {hasName, hasComment}) {
        while ((flags & textFlag) && header.u8() != 0) {
        }
    }
    if (flags & hasHeaderCrc) header.skip(2);
    if (!header.isIntact() || bytes.size() - header.position() < trailerSize) return std::nullopt;

    // The checksum and the size are the last eight bytes. In a file of 100 bytes with a plain
    // header of 10, the packed data is the 82 bytes from 10, and the trailer begins at 92.
    const std::size_t end = bytes.size() - trailerSize;
    LittleEndianReader trailer(bytes, end);
    const std::uint32_t crc = trailer.u32();
    const std::uint32_t size = trailer.u32();
    return PackedContent{packedFile.part(header.position(), end - header.position()), true, size, crc};
}

}
