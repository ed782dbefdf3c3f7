/*
 * Packs entries into a ZIP archive in memory, uncompressed, with the directory after the records.
 */
#include "standin/books/Zip.h"

#include <QDataStream>
#include <QIODevice>

#include <zlib.h>

namespace standin {
namespace {
// Each number takes as many bytes as its type has, so the arguments' types fix the layout.
template <typename... Numbers>
QByteArray packed(Numbers... numbers) {
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setByteOrder(QDataStream::LittleEndian);
    (stream << ... << numbers);
    return bytes;
}
}

QByteArray zipOf(const QList<ZipEntry>& entries) {
    constexpr quint16 version = 10, none = 0, firstDay = 0x21;
    QByteArray records, directory;
    for (const auto& [name, content] : entries) {
        const quint32 size = content.size();
        const quint32 check = crc32(0, reinterpret_cast<const Bytef*>(content.constData()), size);
        // These 26 bytes stand alike in an entry's record and in its directory entry; both sizes
        // are equal because nothing is compressed.
        const QByteArray head =
            packed(version, none, none, none, firstDay, check, size, size, quint16(name.size()), none);
        // Must come before the record is appended: records.size() is still the offset where it
        // will start.
        directory +=
            "PK\1\2" + packed(version) + head + QByteArray(10, 0) + packed(quint32(records.size())) + name;
        records += "PK\3\4" + head + name + content;
    }
    const quint16 count = entries.size();
    return records + directory + "PK\5\6" +
           packed(none, none, count, count, quint32(directory.size()), quint32(records.size()), none);
}
}
