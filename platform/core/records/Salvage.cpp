/*
 * Rebuilds a damaged database in a new file from what SQLite can still read. salvageDatabase
 * recreates the tables, copies their rows and then recreates the rest, all in one transaction on
 * the target. When even the list of tables is unreadable, the source is exchanged for a copy in
 * memory, whose list is pieced together from the CREATE TABLE texts in the raw bytes. SQLite::mend
 * closes its own connection first, and puts the target in place only when the answer is true.
 */
#include "platform/core/records/Salvage.h"

#include "platform/core/Files.h"
#include "platform/core/Log.h"

#include <QByteArrayList>
#include <QRegularExpression>
#include <QtEndian>

#include <cstring>
#include <map>
#include <memory>

#include <sqlite3.h>

namespace {
using OpenFile = std::unique_ptr<sqlite3, decltype(&sqlite3_close_v2)>;
using Query = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

OpenFile openFile(const QString& path) {
    sqlite3* file = nullptr;
    sqlite3_open_v2(path.toUtf8(), &file, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
    return OpenFile(file, sqlite3_close_v2);
}

Query prepare(sqlite3* file, const QByteArray& sql) {
    sqlite3_stmt* query = nullptr;
    sqlite3_prepare_v2(file, sql, int(sql.size()), &query, nullptr);
    return Query(query, sqlite3_finalize);
}

bool hasList(sqlite3* file) {
    // The aggregate has to visit each row of the list, so an unreadable page makes it fail, while
    // an empty list still yields a row and counts as readable.
    const Query list = prepare(file, "SELECT max(length(sql)) FROM sqlite_master");
    return list && sqlite3_step(list.get()) == SQLITE_ROW;
}

struct Table {
    int firstPage = 0;
    QByteArray definition;
};

// By their names, from wherever in the file the list of tables has left its rows.
std::map<QByteArray, Table> tablesNamedIn(const QByteArray& content) {
    // A row of the list holds its fields without gaps: the word table, the name twice, the first
    // page's number in one to three bytes, then the definition, whose brackets are matched by
    // recursion. The dot must match everything because page 10 is stored as a line feed.
    static const QRegularExpression row(
        R"re(table(\w+)\1(.{1,3}?)(CREATE TABLE "?\1"? ?(\((?:[^()]++|(?-1))*+\))))re",
        QRegularExpression::DotMatchesEverythingOption);
    std::map<QByteArray, Table> tables;
    // Latin-1 makes one character of each byte, so the bytes of the page number survive.
    const QString text = QString::fromLatin1(content);
    for (const QRegularExpressionMatch& match : row.globalMatch(text)) {
        Table& table = tables[match.captured(1).toLatin1()];
        const QByteArray definition = match.captured(3).toLatin1();
        if (definition.size() <= table.definition.size()) continue; // an older one: tables only grow
        table = {0, definition};
        // The highest byte comes first: 1 and 44 give 1 * 256 + 44 = 300.
        for (const QChar& digit : match.captured(2))
            table.firstPage = table.firstPage << 8 | digit.unicode();
    }
    return tables;
}

// A copy in memory whose first page is new, with a new list of tables.
OpenFile openWithNewList(const QString& path) {
    constexpr int pageSize = 4096, placeOfPageCount = 28;
    OpenFile file = openFile(":memory:");
    // A new database has no page until something is written; this gives it the one that is copied.
    sqlite3_exec(file.get(), "PRAGMA user_version = 1", nullptr, nullptr, nullptr);
    sqlite3_int64 size = 0;
    const std::unique_ptr<unsigned char, decltype(&sqlite3_free)> firstPage(
        sqlite3_serialize(file.get(), "main", &size, 0), sqlite3_free);
    const QByteArray content = Files::read(path).value_or("");
    // The answer is then a database without tables, from which the salvage makes an empty target.
    if (size != pageSize || content.size() < 2 * pageSize) return file;

    // Only whole pages are kept: 10000 bytes give 8192.
    const qsizetype length = content.size() / pageSize * pageSize;
    // SQLite enlarges and frees this memory itself, so it must come from its own allocator.
    auto* copy = static_cast<unsigned char*>(sqlite3_malloc64(length));
    if (!copy) return file;
    std::memcpy(copy, content.constData(), length);
    std::memcpy(copy, firstPage.get(), pageSize);
    // The new first page counts itself alone, and SQLite would take the pages after it as missing.
    qToBigEndian(quint32(length / pageSize), copy + placeOfPageCount);
    sqlite3_deserialize(file.get(), "main", copy, length, length,
                        SQLITE_DESERIALIZE_FREEONCLOSE | SQLITE_DESERIALIZE_RESIZEABLE);
    sqlite3_exec(file.get(), "PRAGMA writable_schema = ON", nullptr, nullptr, nullptr);
    for (const auto& [name, table] : tablesNamedIn(content)) {
        const Query insert =
            prepare(file.get(), "INSERT INTO sqlite_master VALUES ('table', ?1, ?1, ?2, ?3)");
        sqlite3_bind_text(insert.get(), 1, name.constData(), int(name.size()), SQLITE_STATIC);
        sqlite3_bind_int(insert.get(), 2, table.firstPage);
        sqlite3_bind_text(insert.get(), 3, table.definition.constData(), int(table.definition.size()),
                          SQLITE_STATIC);
        sqlite3_step(insert.get());
    }
    // Has the new list read, and what is wrong in it passed over.
    sqlite3_exec(file.get(), "PRAGMA writable_schema = RESET; PRAGMA writable_schema = ON", nullptr, nullptr,
                 nullptr);
    return file;
}

QByteArray quoted(QByteArray name) { return '"' + name.replace('"', "\"\"") + '"'; }

// Up to the first unreadable place.
void copyRows(sqlite3* from, sqlite3* to, const QByteArray& table, const QByteArray& order) {
    // Row ids are copied as they are, because other rows name records by them, as in
    // "ZQFirstPageChannel 12".
    const Query rows = prepare(from, "SELECT rowid, * FROM " + table + " ORDER BY rowid " + order);
    if (!rows) return;
    const int width = sqlite3_column_count(rows.get());
    QByteArrayList names{"rowid"};
    for (int i = 1; i < width; ++i)
        names << quoted(sqlite3_column_name(rows.get(), i));
    const Query insert = prepare(to, "INSERT OR IGNORE INTO " + table + " (" + names.join(", ") +
                                         ") VALUES (" + QByteArrayList(width, "?").join(", ") + ')');
    while (insert && sqlite3_step(rows.get()) == SQLITE_ROW) {
        for (int i = 0; i < width; ++i)
            sqlite3_bind_value(insert.get(), i + 1, sqlite3_column_value(rows.get(), i));
        sqlite3_step(insert.get());
        sqlite3_reset(insert.get());
    }
}
}

bool salvageDatabase(const QString& damaged, const QString& target) {
    OpenFile from = openFile(damaged);
    const OpenFile to = openFile(target);
    if (!from || !to) return false;
    // A file that is shorter than it says is read all the same.
    sqlite3_exec(from.get(), "PRAGMA writable_schema = ON", nullptr, nullptr, nullptr);
    if (!hasList(from.get())) from = openWithNewList(damaged);
    // Until the COMMIT the target keeps nothing, also when a return below closes it early.
    sqlite3_exec(to.get(), "BEGIN", nullptr, nullptr, nullptr);
    // Triggers come last, so that none answers to the rows.
    const Query parts = prepare(from.get(), "SELECT type, name, sql FROM sqlite_master WHERE sql IS NOT NULL "
                                            "AND name NOT LIKE 'sqlite_%' ORDER BY type <> 'table'");
    while (parts && sqlite3_step(parts.get()) == SQLITE_ROW) {
        const auto text = [&](int column) {
            return QByteArray(reinterpret_cast<const char*>(sqlite3_column_text(parts.get(), column)));
        };
        // A broken definition is passed over; without room for it nothing is salvaged.
        const int state = sqlite3_exec(to.get(), text(2), nullptr, nullptr, nullptr);
        if (state != SQLITE_OK && state != SQLITE_ERROR) return false;
        if (state != SQLITE_OK || text(0) != "table") continue;
        // Each direction stops at the first unreadable place: if rows 40 to 50 of 100 are lost,
        // the first pass brings 1 to 39 and the second 100 down to 51. Rows that both passes meet
        // are ignored the second time.
        copyRows(from.get(), to.get(), quoted(text(1)), "ASC");
        copyRows(from.get(), to.get(), quoted(text(1)), "DESC");
    }
    if (sqlite3_exec(to.get(), "COMMIT", nullptr, nullptr, nullptr) == SQLITE_OK) return true;
    LogError("%1 could not be salvaged: %2", damaged, sqlite3_errmsg(to.get()));
    return false;
}
