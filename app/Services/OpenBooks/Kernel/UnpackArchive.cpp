/*
 * Unpacks a zip archive in two passes. The central directory is read whole first, so that the
 * sizes it declares can be added up and judged before anything is written. Then the entries are
 * written one after the other, each checked for its path and its bounds, until the first that
 * fails. The entries only refer to places in the archive's bytes, so the file's content has to
 * stay alive until the last one is written.
 */
#include "app/Services/OpenBooks/Kernel/UnpackArchive.h"

#include "engine/files/ZLZipRecord.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"

#include <QDir>

#include <limits>

#include <zlib.h>

namespace {

using Entries = QList<std::pair<QByteArray, engine::ZLZipEntry>>; // by name

// A few megabytes may hold gigabytes of one letter. Chapters and pictures become ten times as large at most.
bool isBomb(const Entries& entries, size_t archiveSize) {
    // The larger limit counts: an archive of 1 MB may grow to 64 MB, one of 10 MB to 300 MB.
    constexpr double usual = 64 << 20, mostTimes = 30;
    // A double, because a sum of declared 64-bit sizes could wrap around to a small number.
    double size = 0;
    for (const auto& [name, entry] : entries)
        size += double(entry.uncompressedSize);
    return size > std::max(usual, mostTimes * double(archiveSize));
}

// The content must already have the size that the directory declares. It is filled in a single
// call, and only data that ends exactly where the buffer does counts as whole; shorter or longer
// data fails.
bool inflateInto(QByteArray& content, std::string_view packed) {
    // Zip entries hold bare deflate data; a negative window size tells zlib to expect no header or
    // checksum around it.
    constexpr int withoutHeader = -MAX_WBITS;
    z_stream stream{};
    if (inflateInit2(&stream, withoutHeader) != Z_OK) return false;
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = uInt(packed.size());
    stream.next_out = reinterpret_cast<Bytef*>(content.data());
    stream.avail_out = uInt(content.size());
    const bool isWhole = inflate(&stream, Z_FINISH) == Z_STREAM_END && stream.avail_out == 0;
    inflateEnd(&stream);
    return isWhole;
}

bool unpackEntry(std::string_view archive, const QByteArray& name, const engine::ZLZipEntry& entry,
                 const QString& folder) {
    const QString path = QDir::cleanPath(QString::fromUtf8(name));
    // cleanPath has resolved the inner steps by now, so "a/../../b" arrives as "../b" and is
    // caught by its beginning.
    if (QDir::isAbsolutePath(path) || path == ".." || path.startsWith("../")) return false;
    // Asked of the raw name, as cleanPath drops the slash at the end that marks a folder.
    if (name.endsWith('/')) return QDir(folder).mkpath(path);

    constexpr int stored = 0, deflated = 8;
    const size_t begin = engine::findEntryData(archive, entry.offset);
    const quint64 size = entry.uncompressedSize,
                  packedSize = entry.method == stored ? size : entry.compressedSize;
    // Compared by subtraction, since begin + packedSize could wrap around for a huge declared
    // size.
    if (begin == std::string_view::npos || packedSize > archive.size() - begin) return false;
    const std::string_view packed = archive.substr(begin, packedSize);
    if (entry.method == stored)
        return Files::writeAtomically(folder + '/' + path,
                                      QByteArray::fromRawData(packed.data(), qsizetype(packed.size())));
    // zlib counts in uInt; a larger size would be cut short by the casts in inflateInto.
    if (entry.method != deflated || std::max(size, packedSize) > std::numeric_limits<uInt>::max())
        return false;
    QByteArray content(qsizetype(size), Qt::Uninitialized);
    return inflateInto(content, packed) && Files::writeAtomically(folder + '/' + path, content);
}

}

bool unpackArchive(const QString& path, const QString& folder) {
    const auto file = engine::FileContent::ofFile(path.toStdString());
    const std::string_view archive = file.bytes();
    Entries entries;
    const bool isRead =
        engine::readCentralDirectory(archive, [&](std::string_view name, const engine::ZLZipEntry& entry) {
            entries.emplace_back(QByteArray(name.data(), qsizetype(name.size())), entry);
        });
    if (!isRead) return false;
    if (isBomb(entries, archive.size())) {
        LogWarning("%1 would become too large", path);
        return false;
    }
    return std::ranges::all_of(
        entries, [&](const auto& entry) { return unpackEntry(archive, entry.first, entry.second, folder); });
}
