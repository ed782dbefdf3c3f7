#include "platform/core/records/Salvage.h"

#include "platform/core/Log.h"

#include <QByteArrayList>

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

QByteArray quoted(QByteArray name) { return '"' + name.replace('"', "\"\"") + '"'; }

// Up to the first unreadable place.
void copyRows(sqlite3* from, sqlite3* to, const QByteArray& table, const QByteArray& order) {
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

void salvageDatabase(const QString& damaged, const QString& target) {
    const OpenFile from = openFile(damaged), to = openFile(target);
    if (!from || !to) return;
    // A file that is shorter than it says is read all the same.
    sqlite3_exec(from.get(), "PRAGMA writable_schema = ON", nullptr, nullptr, nullptr);
    sqlite3_exec(to.get(), "BEGIN", nullptr, nullptr, nullptr);
    // Triggers come last, so that none answers to the rows.
    const Query parts = prepare(from.get(), "SELECT type, name, sql FROM sqlite_master WHERE sql IS NOT NULL "
                                            "AND name NOT LIKE 'sqlite_%' ORDER BY type <> 'table'");
    while (parts && sqlite3_step(parts.get()) == SQLITE_ROW) {
        const auto text = [&](int column) {
            return QByteArray(reinterpret_cast<const char*>(sqlite3_column_text(parts.get(), column)));
        };
        if (sqlite3_exec(to.get(), text(2), nullptr, nullptr, nullptr) != SQLITE_OK || text(0) != "table")
            continue;
        copyRows(from.get(), to.get(), quoted(text(1)), "ASC");
        copyRows(from.get(), to.get(), quoted(text(1)), "DESC");
    }
    if (sqlite3_exec(to.get(), "COMMIT", nullptr, nullptr, nullptr) != SQLITE_OK)
        LogError("%1 could not be salvaged: %2", damaged, sqlite3_errmsg(to.get()));
}
