#include "platform/core/records/SQLite.h"

#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Properties.h"
#include "platform/core/StorageTroubles.h"
#include "platform/core/records/Salvage.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <memory>

#include <sqlite3.h>

namespace {
constexpr int patience = 5000; // milliseconds to wait for another program that writes

using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

bool isWhole(QMetaType type) {
    return isWholeNumber(type) || type.id() == QMetaType::Bool ||
           type.flags().testFlag(QMetaType::IsEnumeration);
}

int bind(sqlite3_stmt* statement, int place, const QVariant& value) {
    if (value.isNull()) return sqlite3_bind_null(statement, place);
    if (isWhole(value.metaType())) return sqlite3_bind_int64(statement, place, value.toLongLong());
    if (isFraction(value.metaType())) return sqlite3_bind_double(statement, place, value.toDouble());
    if (value.typeId() == QMetaType::QByteArray) {
        const QByteArray bytes = value.toByteArray();
        return sqlite3_bind_blob64(statement, place, bytes.constData(), bytes.size(), SQLITE_TRANSIENT);
    }
    const QByteArray text = value.toString().toUtf8();
    return sqlite3_bind_text64(statement, place, text.constData(), text.size(), SQLITE_TRANSIENT,
                               SQLITE_UTF8);
}

QVariant valueOf(sqlite3_stmt* statement, int column) {
    const int size = sqlite3_column_bytes(statement, column);
    switch (sqlite3_column_type(statement, column)) {
    case SQLITE_INTEGER:
        return qint64(sqlite3_column_int64(statement, column));
    case SQLITE_FLOAT:
        return sqlite3_column_double(statement, column);
    case SQLITE_TEXT:
        return QString::fromUtf8(reinterpret_cast<const char*>(sqlite3_column_text(statement, column)), size);
    case SQLITE_BLOB:
        return QByteArray(static_cast<const char*>(sqlite3_column_blob(statement, column)), size);
    default:
        return {};
    }
}

const char* const notes = "-wal"; // what the database has written last, beside its file

// Left there, the notes would be applied to the file that takes its place.
void setAside(const QString& path, const QString& reason) {
    for (const char* ending : {"", "-journal", notes})
        if (QFileInfo::exists(path + ending)) Files::setAside(path + ending, reason);
}

QString salvagedFile(const QString& path) { return path + ".salvaged"; }

void takeSalvagedFile(const QString& path, const QString& reason) {
    setAside(path, reason);
    QFile::rename(salvagedFile(path), path);
}

// The notes may hold all that a lost or emptied file held, but are thrown away unless it has a first page.
void keepNotesOfEmptyFile(const QString& path) {
    constexpr int page = 4096;
    if (QFileInfo(path).size() == 0 && QFileInfo(path + notes).size() > 0) {
        QFile file(path);
        if (file.open(QIODevice::ReadWrite)) file.resize(page);
    }
}
}

SQLite::SQLite(const QString& path) : path(path) {
    QDir().mkpath(QFileInfo(path).path());
    if (!QFileInfo::exists(path) && QFileInfo::exists(salvagedFile(path)))
        takeSalvagedFile(path, "its salvage was cut short");
    keepNotesOfEmptyFile(path);
    if (open()) run("PRAGMA schema_version"); // finds out whether it is a database
}

SQLite::~SQLite() { close(); }

// A full disk has no room for the file by which programs share the database: then it is opened for this one.
bool SQLite::open(bool isShared) {
    const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    if (sqlite3_open_v2(path.toUtf8(), &connection, flags, nullptr) == SQLITE_OK) {
        sqlite3_busy_timeout(connection, patience);
        if (!isShared) sqlite3_exec(connection, "PRAGMA locking_mode = EXCLUSIVE", nullptr, nullptr, nullptr);
        // Writes then don't wait for the disk, and still survive a crash of the program.
        const int state = sqlite3_exec(connection, "PRAGMA journal_mode = WAL", nullptr, nullptr, nullptr);
        if (state == SQLITE_IOERR && isShared) {
            close();
            return open(false);
        }
        sqlite3_exec(connection, "PRAGMA synchronous = NORMAL", nullptr, nullptr, nullptr);
        return true;
    }
    LogError("%1 can't be opened: %2", path, sqlite3_errmsg(connection));
    tellOfTrouble(DataIsOutOfReachNotification);
    close();
    return false;
}

void SQLite::close() { sqlite3_close_v2(std::exchange(connection, nullptr)); }

// The damaged file is kept. Once is enough: what breaks again at once lies on a broken disk.
bool SQLite::mend() {
    if (!isDamaged || wasMended || !sqlite3_get_autocommit(connection)) return false;
    wasMended = true;
    const QString reason = sqlite3_errmsg(connection);
    close();
    QFile::remove(salvagedFile(path));
    if (salvageDatabase(path, salvagedFile(path)))
        takeSalvagedFile(path, reason);
    else { // the next start tries again
        QFile::remove(salvagedFile(path));
        tellOfTrouble(DiskIsFullNotification);
    }
    return open();
}

std::optional<QueryResult> SQLite::run(const QString& sql, const QVariantList& values) {
    if (!connection) return {};
    mend(); // what was found in a transaction
    const auto result = attempt(sql, values);
    return result || !mend() ? result : attempt(sql, values);
}

std::optional<QueryResult> SQLite::attempt(const QString& sql, const QVariantList& values) {
    if (!connection) return {};
    sqlite3_stmt* prepared = nullptr;
    const QByteArray text = sql.toUtf8();
    const int state = sqlite3_prepare_v2(connection, text, int(text.size()), &prepared, nullptr);
    const Statement statement(prepared, sqlite3_finalize);
    if (state != SQLITE_OK) return failed(sql);
    if (sqlite3_bind_parameter_count(prepared) != values.size()) {
        LogError("%1 takes other than %2 values", sql, values.size());
        return {};
    }
    for (int i = 0; i < values.size(); ++i)
        if (bind(prepared, i + 1, values[i]) != SQLITE_OK) return failed(sql);

    QueryResult result;
    const int width = sqlite3_column_count(prepared);
    for (int i = 0; i < width; ++i)
        result.columns << QString::fromUtf8(sqlite3_column_name(prepared, i));
    int step;
    while ((step = sqlite3_step(prepared)) == SQLITE_ROW) {
        QVariantList row;
        for (int i = 0; i < width; ++i)
            row << valueOf(prepared, i);
        result.rows << row;
    }
    return step == SQLITE_DONE ? std::optional(result) : failed(sql);
}

std::optional<QueryResult> SQLite::failed(const QString& sql) {
    const int error = sqlite3_errcode(connection);
    LogError("%1 in %2: %3", sqlite3_errmsg(connection), QFileInfo(path).fileName(), sql);
    if (error == SQLITE_FULL) tellOfTrouble(DiskIsFullNotification);
    if (error == SQLITE_READONLY || error == SQLITE_CANTOPEN) tellOfTrouble(DataIsOutOfReachNotification);
    isDamaged |= error == SQLITE_CORRUPT || error == SQLITE_NOTADB;
    return {};
}

int SQLite::changes() const { return sqlite3_changes(connection); }

QString quotedName(QString name) { return '"' + name.replace('"', "\"\"") + '"'; }
