/*
 * Finds the entries of a zip archive held in memory and hands them to a visitor. The usual way
 * goes from the end record at the back to the central directory and through its list. The other
 * way searches for local headers and steps over the data behind them, after collecting the
 * descriptors that may follow data. Both fill a ZLZipEntry whose offset points to the local
 * header, and findEntryData turns that offset into the start of the data. Nothing is kept between
 * calls.
 */
#include "engine/files/ZLZipRecord.h"

#include "engine/files/LittleEndian.h"

#include <algorithm>
#include <optional>
#include <unordered_map>

namespace engine {

namespace {

// These are searched for as text. The escapes are octal, so \10 is the single byte 8.
constexpr std::string_view localSignature = "PK\3\4";
constexpr std::string_view descriptorSignature = "PK\7\10";
constexpr std::string_view endSignature = "PK\5\6";
constexpr std::string_view zip64LocatorSignature = "PK\6\7";
// These are compared as little-endian numbers: 0x04034b50 is the bytes P, K, 3, 4.
constexpr std::uint32_t centralHeader = 0x02014b50;
constexpr std::uint32_t localHeader = 0x04034b50;
constexpr std::uint32_t zip64EndRecord = 0x06064b50;

constexpr std::size_t localHeaderSize = 30;
constexpr std::size_t endRecordSize = 22;
constexpr std::size_t longestComment = 0xFFFF;
constexpr std::size_t zip64LocatorSize = 20;
constexpr int sizesFollowData = 8;
constexpr std::uint32_t heldInExtra = 0xFFFFFFFF;

struct CentralDirectory {
    std::size_t position;
    std::size_t end;

    /// How many bytes were put in front of the archive after it was written.
    std::uint64_t leadingBytes;
};

/// The end record stands last, with a comment behind it that may hold anything, so the search goes backwards
/// and prefers a record whose comment reaches exactly to the end.
std::optional<std::size_t> findEndRecord(std::string_view archive) {
    // With fewer bytes than one record the subtraction below would wrap around.
    if (archive.size() < endRecordSize) return std::nullopt;
    const std::size_t last = archive.size() - endRecordSize;
    // The comment's length is a 16-bit number, so a record can't begin more than 65535 bytes
    // before the last possible place.
    const std::size_t first = last > longestComment ? last - longestComment : 0;

    std::optional<std::size_t> unexact;
    for (std::size_t at = archive.rfind(endSignature, last); at != std::string_view::npos && at >= first;
         at = archive.rfind(endSignature, at - 1)) {
        LittleEndianReader comment(archive, at + endRecordSize - 2);
        // The record's last two bytes hold the comment's length. In an archive of 1000 bytes last
        // is 978, so a record at 970 fits exactly when it gives a length of 8.
        if (comment.u16() == last - at) return at;
        // Of the records that don't fit, the one nearest the end is kept.
        if (!unexact) unexact = at;
        // At 0 the next search would start from at - 1, which wraps to the largest position, and
        // so begin at the back again without end.
        if (at == 0) break;
    }
    return unexact;
}

// The locator lies directly in front of the end record and tells where the 64-bit record begins.
// Without a readable one the caller goes on with the 32-bit numbers.
std::optional<CentralDirectory> readZip64End(std::string_view archive, std::size_t endRecord) {
    if (endRecord < zip64LocatorSize) return std::nullopt;
    const std::size_t locatorPosition = endRecord - zip64LocatorSize;
    if (!archive.substr(locatorPosition).starts_with(zip64LocatorSignature)) return std::nullopt;
    LittleEndianReader locator(archive, locatorPosition + 8);

    const std::uint64_t end = locator.u64();
    LittleEndianReader record(archive, end);
    if (record.u32() != zip64EndRecord) return std::nullopt;
    // The signature and these 44 bytes make 48, where the directory's position stands.
    record.skip(44);
    const std::uint64_t position = record.u64();
    if (!record.isIntact()) return std::nullopt;
    return CentralDirectory{position, end, 0};
}

std::optional<CentralDirectory> findCentralDirectory(std::string_view archive) {
    const std::optional<std::size_t> endRecord = findEndRecord(archive);
    if (!endRecord) return std::nullopt;

    LittleEndianReader record(archive, *endRecord + 10);
    const std::uint16_t entryCount = record.u16();
    const std::uint32_t size = record.u32();
    const std::uint32_t offset = record.u32();
    // A field with all bits set says that its number didn't fit.
    if (entryCount == 0xFFFF || size == heldInExtra || offset == heldInExtra) {
        if (const auto directory = readZip64End(archive, *endRecord)) return directory;
    }

    // The directory should end where the end record begins. With that record at 1000, a size of
    // 100 and an offset of 800, it is expected at 900, so 100 bytes were put in front. Taking the
    // larger position keeps the difference from going below zero.
    const std::size_t expected = size <= *endRecord ? *endRecord - size : 0;
    const std::size_t position = std::max<std::size_t>(expected, offset);
    return CentralDirectory{position, *endRecord, position - offset};
}

/// Large archives hold the numbers that don't fit their fields in an extra field.
void readZip64Sizes(std::string_view extra, ZLZipEntry& entry) {
    constexpr int zip64Field = 1;
    LittleEndianReader fields(extra);
    while (fields.isIntact() && fields.position() < extra.size()) {
        const int kind = fields.u16();
        const std::string_view body = fields.text(fields.u16());
        if (kind != zip64Field) continue;
        LittleEndianReader numbers(body);
        // The field holds just the numbers whose own places are marked, in this order. Reading one
        // for an unmarked number would shift those behind it.
        for (std::uint64_t* number : {&entry.uncompressedSize, &entry.compressedSize, &entry.offset}) {
            if (*number == heldInExtra) *number = numbers.u64();
        }
        return;
    }
}

void readSizes(LittleEndianReader& header, ZLZipEntry& entry) {
    entry.crc = header.u32();
    entry.compressedSize = header.u32();
    entry.uncompressedSize = header.u32();
}

/// The records behind the data of entries whose sizes were not known when their headers were written, by
/// where the data begins.
std::unordered_map<std::size_t, ZLZipEntry> findDescriptors(std::string_view archive) {
    std::unordered_map<std::size_t, ZLZipEntry> descriptors;
    for (std::size_t at = archive.find(descriptorSignature); at != std::string_view::npos;
         at = archive.find(descriptorSignature, at + 1)) {
        LittleEndianReader reader(archive, at + descriptorSignature.size());
        ZLZipEntry sizes;
        readSizes(reader, sizes);
        // A descriptor at 500 that gives 120 compressed bytes belongs to data beginning at 380.
        // The signature may also turn up within data by chance; walkLocalHeaders uses a record
        // only if its key is where an entry's data begins.
        if (reader.isIntact() && sizes.compressedSize <= at)
            descriptors.emplace(at - sizes.compressedSize, sizes);
    }
    return descriptors;
}

}

bool hasCentralDirectory(std::string_view archive) { return findCentralDirectory(archive).has_value(); }

// Entries are visited as they are read, so some may have been handed over before the result is
// false. An empty directory gives true without a visit.
bool readCentralDirectory(std::string_view archive, const ZipEntryVisitor& visit) {
    const std::optional<CentralDirectory> directory = findCentralDirectory(archive);
    if (!directory) return false;

    LittleEndianReader reader(archive, directory->position);
    while (reader.position() < directory->end) {
        if (reader.u32() != centralHeader) return false;
        reader.skip(4);
        ZLZipEntry entry;
        entry.flags = reader.u16();
        entry.method = reader.u16();
        reader.skip(4);
        readSizes(reader, entry);
        const std::size_t nameLength = reader.u16();
        const std::size_t extraLength = reader.u16();
        const std::size_t commentLength = reader.u16();
        reader.skip(8);
        entry.offset = reader.u32();
        const std::string_view name = reader.text(nameLength);
        readZip64Sizes(reader.text(extraLength), entry);
        reader.skip(commentLength);
        if (!reader.isIntact()) return false;
        // This must come after readZip64Sizes, which knows a marked offset by its unchanged value.
        entry.offset += directory->leadingBytes;
        visit(name, entry);
    }
    return reader.position() == directory->end;
}

void walkLocalHeaders(std::string_view archive, const ZipEntryVisitor& visit) {
    const auto descriptors = findDescriptors(archive);
    std::size_t at = archive.find(localSignature);
    while (at != std::string_view::npos) {
        LittleEndianReader reader(archive, at + 6);
        ZLZipEntry entry;
        entry.offset = at;
        entry.flags = reader.u16();
        entry.method = reader.u16();
        reader.skip(4);
        readSizes(reader, entry);
        const std::size_t nameLength = reader.u16();
        const std::size_t extraLength = reader.u16();
        const std::string_view name = reader.text(nameLength);
        readZip64Sizes(reader.text(extraLength), entry);
        if (!reader.isIntact()) return;

        // The reader now stands where the data begins, which is the key of the descriptors.
        const auto descriptor = descriptors.find(reader.position());
        if ((entry.flags & sizesFollowData) && descriptor != descriptors.end()) {
            entry.crc = descriptor->second.crc;
            entry.compressedSize = descriptor->second.compressedSize;
            entry.uncompressedSize = descriptor->second.uncompressedSize;
        }
        if (!name.empty()) visit(name, entry);
        const std::size_t dataSize =
            std::min<std::uint64_t>(entry.compressedSize, archive.size() - reader.position());
        // Searching on behind the data keeps the headers of a stored inner archive from being
        // taken for entries of this one. The size is cut to what is left, so a wrong one can't
        // lead past the end.
        at = archive.find(localSignature, reader.position() + dataSize);
    }
}

std::size_t findEntryData(std::string_view archive, std::uint64_t offset) {
    LittleEndianReader header(archive, offset);
    if (header.u32() != localHeader) return std::string_view::npos;
    // After the signature's 4 bytes these 22 lead to byte 26, where the two lengths stand. They
    // are read here because the extra field may be longer or shorter than the one in the
    // directory.
    header.skip(localHeaderSize - 8);
    const std::size_t nameLength = header.u16();
    const std::size_t extraLength = header.u16();
    header.skip(nameLength + extraLength);
    return header.isIntact() ? header.position() : std::string_view::npos;
}

}
