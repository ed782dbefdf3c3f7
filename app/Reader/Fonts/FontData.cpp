/*
 * Joins font tables into one file: a head of 12 bytes, a record of 16 bytes for each table, then
 * the tables, padded to multiples of four. The records hold offsets reckoned before any table is
 * written. The second loop must therefore keep the order and padding that the first one counted
 * with.
 */
#include "app/Reader/Fonts/FontData.h"

#include <QtEndian>

#include <bit>

namespace {
constexpr quint32 cffTag = 0x43464620;     // "CFF "
constexpr quint32 cffVersion = 0x4F54544F; // "OTTO"
constexpr quint32 trueTypeVersion = 0x00010000;
constexpr int offsetTableSize = 12;
constexpr int recordSize = 16;

template <typename Number>
void put(QByteArray& file, Number number) {
    const Number bigEndian = qToBigEndian(number);
    file.append(reinterpret_cast<const char*>(&bigEndian), sizeof bigEndian);
}

// 5 bytes need -5 & 3 = 3 more, and 8 need none.
qsizetype paddingOf(const QByteArray& data) { return -data.size() & 3; }

quint32 checksumOf(const QByteArray& data) {
    const qsizetype whole = data.size() & ~3;
    // The last 1 to 3 bytes are filled up with zeros to a whole number. With none left over this
    // adds 0.
    quint32 sum = qFromBigEndian<quint32>(data.mid(whole).leftJustified(4, '\0').constData());
    for (qsizetype at = 0; at < whole; at += 4)
        sum += qFromBigEndian<quint32>(data.constData() + at);
    return sum;
}

QByteArray offsetTable(const QList<SystemFonts::Table>& tables) {
    const bool isCFF = std::ranges::any_of(tables, [](const auto& table) { return table.tag == cffTag; });
    const unsigned count = tables.size();
    // 10 tables give a power of 8, and so the fields 128, 3 and 32. No tables give 0, for which
    // countr_zero would answer 32.
    const unsigned power = std::bit_floor(count);
    QByteArray head;
    put<quint32>(head, isCFF ? cffVersion : trueTypeVersion);
    put<quint16>(head, count);
    put<quint16>(head, recordSize * power);
    put<quint16>(head, power ? std::countr_zero(power) : 0);
    put<quint16>(head, recordSize * (count - power));
    return head;
}
}

QByteArray fontDataForTables(const QList<SystemFonts::Table>& tables) {
    QByteArray file = offsetTable(tables);
    qsizetype offset = offsetTableSize + recordSize * tables.size();
    for (const auto& [tag, data] : tables) {
        put<quint32>(file, tag);
        put<quint32>(file, checksumOf(data));
        put<quint32>(file, offset);
        // The length goes in without padding, though the offset moves past it: after 5 bytes at 44
        // the next table starts at 52.
        put<quint32>(file, data.size());
        offset += data.size() + paddingOf(data);
    }
    file.reserve(offset);
    for (const auto& table : tables)
        file.append(table.data).append(paddingOf(table.data), '\0');
    return file;
}
