/*
 * Keeps one SQLite connection and puts all reading and writing through short-lived `Statement`
 * objects. A world in memory starts as a copy of an image that is seeded once, while a kept one
 * opens its file and runs the seeds on it directly. The writing methods build their SQL from
 * column maps and end in `run`. The connection, the cached column names and the time that may be
 * set are the state that the methods share.
 */
#include "standin/core/World.h"

#include "standin/core/Registry.h"
#include "standin/core/Statement.h"

#include <QDateTime>
#include <QDir>

#include <sqlite3.h>

namespace standin {
// Stays empty on purpose: `seeded` builds its image with this one, as the public constructor would
// call `seeded` again while that is still being filled.
World::World(Unseeded) { sqlite3_open(":memory:", &database); }

// The seeds run once in a process; each fresh world is a copy of the bytes that they left.
const QByteArray& World::seeded() {
    static const QByteArray image = [] {
        World world{Unseeded()};
        world.seed();
        sqlite3_int64 size = 0;
        unsigned char* const start = sqlite3_serialize(world.database, "main", &size, 0);
        // The serialized bytes belong to the caller, so they are copied before they are freed.
        const QByteArray bytes(reinterpret_cast<const char*>(start), size);
        sqlite3_free(start);
        return bytes;
    }();
    return image;
}

World::World(const QString& folder) {
    if (!folder.isEmpty()) {
        openKept(folder);
        return;
    }
    const qsizetype size = seeded().size();
    // SQLite frees this memory on closing and may reallocate it as the world grows, so it must
    // come from SQLite's own allocator.
    auto* const copy = static_cast<unsigned char*>(sqlite3_malloc64(size));
    std::memcpy(copy, seeded().data(), size);
    sqlite3_open(":memory:", &database);
    sqlite3_deserialize(database, "main", copy, size, size,
                        SQLITE_DESERIALIZE_FREEONCLOSE | SQLITE_DESERIALIZE_RESIZEABLE);
}

void World::openKept(const QString& folder) {
    if (QDir().mkpath(folder))
        QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    sqlite3_open(QDir(folder).filePath("world.db").toUtf8(), &database);
    // Set before the first statement, since changing the journal mode may already have to wait for
    // a lock.
    sqlite3_busy_timeout(database, 30'000); // another stand-in may keep the same world
    run("PRAGMA journal_mode = WAL");
    run("PRAGMA synchronous = NORMAL");
    seed();
}

// Time stands still meanwhile: on a slow machine, too, the rows keep their order and distance.
void World::seed() {
    setTime = now();
    bringUpToDate(*this);
    setTime.reset();
}

World::~World() { sqlite3_close(database); }

Rows World::rows(const QString& sql, const Values& values) {
    Rows all;
    for (Statement statement(database, sql, values); statement.step();)
        all << statement.row();
    return all;
}

Row World::row(const QString& sql, const Values& values) {
    Statement statement(database, sql, values);
    return statement.step() ? statement.row() : Row();
}

qint64 World::number(const QString& sql, const Values& values) {
    Statement statement(database, sql, values);
    return statement.step() ? statement.column(0).toLongLong() : 0;
}

QString World::text(const QString& sql, const Values& values) {
    Statement statement(database, sql, values);
    return statement.step() ? statement.column(0).toString() : QString();
}

int World::run(const QString& sql, const Values& values) {
    rows(sql, values);
    return sqlite3_changes(database);
}

Row World::find(const QString& table, qint64 id) {
    return row("SELECT * FROM " + table + " WHERE id = ?", {id});
}

Row World::get(const QString& table, qint64 id) {
    const Row found = find(table, id);
    if (!found) refuse(Status::Gone, "内容不存在或已被删除");
    return found;
}

qint64 World::insert(const QString& table, QVariantMap columns) {
    return write("INSERT", table, std::move(columns));
}

qint64 World::replace(const QString& table, QVariantMap columns) {
    return write("REPLACE", table, std::move(columns));
}

// A map gives its keys and its values in the same sorted order, so names and marks match. For
// `draws` with only `userId` given, this runs INSERT INTO draws ([created],[id],[userId]) VALUES
// (?,?,?).
qint64 World::write(const QString& verb, const QString& table, QVariantMap columns) {
    const QStringList known = columnsOf(table);
    if (known.contains("id") && !columns.contains("id")) columns["id"] = newId();
    if (known.contains("created") && !columns.contains("created")) columns["created"] = now();
    const QString marks = QStringList(columns.size(), "?").join(',');
    run(QString("%1 INTO %2 ([%3]) VALUES (%4)").arg(verb, table, columns.keys().join("],["), marks),
        columns.values());
    return sqlite3_last_insert_rowid(database);
}

const QStringList& World::columnsOf(const QString& table) {
    // Read once for each table and then kept as long as the world lives, so a column that is added
    // later goes unnoticed here.
    QStringList& names = knownColumns[table];
    if (names.isEmpty())
        names = text("SELECT group_concat(name) FROM pragma_table_info(?)", {table}).split(',');
    return names;
}

void World::update(const QString& table, qint64 id, const QVariantMap& columns) {
    if (columns.isEmpty()) return;
    // Columns a and b give SET [a] = ?, [b] = ? WHERE id = ?, which is why the id is appended as
    // the last value.
    run(QString("UPDATE %1 SET [%2] = ? WHERE id = ?").arg(table, columns.keys().join("] = ?, [")),
        columns.values() << id);
}

void World::remove(const QString& table, qint64 id) { run("DELETE FROM " + table + " WHERE id = ?", {id}); }

qint64 World::newId() {
    // The first call stores and returns 10000000, the second 10000001. As it is a single
    // statement, two processes on the same file can't get the same number.
    return number("INSERT INTO counters VALUES ('id', 10000000) "
                  "ON CONFLICT DO UPDATE SET value = value + 1 RETURNING value");
}

void World::transaction(const std::function<void()>& work) {
    // Autocommit is off inside a transaction, so a nested call gets a savepoint. The outermost
    // takes the write lock at once and does its waiting here, before any work is done.
    const bool isOutermost = sqlite3_get_autocommit(database);
    run(isOutermost ? "BEGIN IMMEDIATE" : "SAVEPOINT inside");
    try {
        work();
        run(isOutermost ? "COMMIT" : "RELEASE inside");
    } catch (...) {
        const char* const undo = isOutermost ? "ROLLBACK" : "ROLLBACK TO inside; RELEASE inside";
        // ROLLBACK TO leaves the savepoint open, hence the RELEASE. `run` would prepare only the
        // first of the two statements, and an error from it would take the place of the one that
        // is on its way.
        sqlite3_exec(database, undo, nullptr, nullptr, nullptr);
        throw;
    }
}

qint64 World::now() const { return setTime.value_or(QDateTime::currentMSecsSinceEpoch()); }

// The day is that of the local time zone, so it changes at local midnight.
qint64 World::dayOf(qint64 time) { return QDateTime::fromMSecsSinceEpoch(time).date().toJulianDay(); }

QString served(const QString& path) { return "http://standin.invalid" + path; }
}
