/*
 * Stores objects as rows of SQLite tables whose columns come from their RecordClass. A method that
 * reads or writes records first has prepare make or complete the table, then builds a statement
 * with placeholders for the values and runs it. Work on the connection is done under one recursive
 * mutex, so calls may nest on one thread while others wait. A record carries its row id as an
 * attached value, by which a class without a key finds its row again. saveRecord, updateRecord and
 * removeRecord pick the database that the class names.
 */
#include "platform/core/records/Database.h"

#include "platform/core/Log.h"
#include "platform/core/records/RecordValues.h"
#include "platform/core/records/SQLite.h"

#include <QDir>
#include <QFileInfo>
#include <QSet>

#include <map>
#include <mutex>

namespace {
const QByteArray rowIdName = "row";

struct Columns {
    QStringList names;
    QVariantList values;

    void add(const QString& name, const QVariant& value) {
        names << quotedName(name);
        values << value;
    }
};

// The text goes into the statement as it is; only the values are bound. An empty one adds no
// condition, so the statement then concerns the whole table.
QString whereText(const Where& where) { return where.text.isEmpty() ? QString() : " WHERE " + where.text; }

// write stores a missing text key as an empty text and rowOf looks for the same. Both must go
// through here, or such a record would not find its row.
QVariant keyValue(const RecordClass::Column& column, const Object& record) {
    const QVariant value = column.property.read(&record);
    return value.isNull() && column.kind == RecordClass::Text ? QString("") : value; // NULL equals nothing
}

// The row that belongs to a record.
Where rowOf(const RecordClass& type, const Object& record) {
    // A record that was never stored has row id 0 here, which SQLite doesn't assign by itself, so
    // it normally matches no row.
    if (type.key.isEmpty()) return Where("rowid = ?", Database::rowId(record));
    Where where;
    QStringList conditions;
    for (const auto& column : type.key) {
        conditions << quotedName(column.name) + " = ?";
        where.values << keyValue(column, record);
    }
    where.text = conditions.join(" AND ");
    return where;
}

bool isKey(const RecordClass& type, const RecordClass::Column& column) {
    return std::any_of(type.key.begin(), type.key.end(),
                       [&](const auto& key) { return key.name == column.name; });
}
}

struct Database::Impl {
    explicit Impl(const QString& path) : path(path), sqlite(path) {}

    const QString path;
    // Recursive, because update calls rowCount, and transaction runs a function that may call
    // other methods here, with the lock already held.
    std::recursive_mutex mutex; // callers take turns
    SQLite sqlite;
    QSet<QString> readyTables; // as of the schema
    qint64 schema = -1;

    qint64 currentSchema() {
        const auto version = sqlite.run("PRAGMA schema_version");
        return version && !version->rows.isEmpty() ? version->rows[0][0].toLongLong() : -1;
    }

    // Makes the table, or adds the columns that it lacks, unless that has been seen to.
    bool prepare(const RecordClass& type) {
        const QString table = type.table();
        // Table and class together, so that two classes with one table each get their missing
        // columns added.
        const QString ready = table + ' ' + type.name();
        // Another connection, a dropped table or a rollback can change the schema's number, and
        // what was known about the tables may then no longer hold.
        if (const qint64 now = currentSchema(); std::exchange(schema, now) != now) readyTables.clear();
        if (readyTables.contains(ready)) return true;
        const QString name = quotedName(table);
        if (!sqlite.run("CREATE TABLE IF NOT EXISTS " + name + " (" + type.tableDefinition() + ')'))
            return false;
        if (!addColumns(type, name)) return false;
        // Read again, because the statements above may have raised the number, say from 4 to 5;
        // with 4 kept, the next call would clear readyTables.
        schema = currentSchema();
        readyTables << ready;
        return true;
    }

    bool addColumns(const RecordClass& type, const QString& table) {
        const auto present = sqlite.run("PRAGMA table_info(" + table + ')');
        if (!present) return false;
        // SQLite ignores case in column names, hence the lower case on both sides.
        QSet<QString> names;
        for (const auto& row : present->rows)
            names << row[1].toString().toLower();
        for (const auto& column : type.columns) {
            if (names.contains(column.name.toLower())) continue;
            // Rows that exist already take the default, so they read as 0 or an empty text and not
            // as NULL.
            const QString empty = column.type == "integer" || column.type == "real" ? "0" : "''";
            if (!sqlite.run("ALTER TABLE " + table + " ADD COLUMN " + quotedName(column.name) + ' ' +
                            column.type + " DEFAULT " + empty))
                return false;
        }
        return true;
    }
};

Database& Database::at(const QString& path) {
    static std::mutex mutex;
    static auto* all =
        new std::map<QString, std::unique_ptr<Database>>; // a late write at the program's end still works
    std::lock_guard lock(mutex);
    // The absolute, cleaned path is the key, so that two spellings of one path share one
    // connection and one mutex.
    auto& database = (*all)[QDir::cleanPath(QFileInfo(path).absoluteFilePath())];
    if (!database) database = std::make_unique<Database>(path);
    return *database;
}

Database::Database(const QString& path) : impl(std::make_unique<Impl>(path)) {}

Database::~Database() = default;

const QString& Database::path() const { return impl->path; }

qint64 Database::rowId(const Object& record) { return record.attached(rowIdName).toLongLong(); }

void Database::setRowId(Object& record, qint64 id) { record.attach(rowIdName, id); }

bool Database::insert(Object& record) { return write(record, false); }

bool Database::save(Object& record) { return write(record, true); }

bool Database::write(Object& record, bool replaces) {
    const RecordClass* type = RecordClass::of(*record.metaObject());
    std::lock_guard lock(impl->mutex);
    if (!type || !impl->prepare(*type)) return false;

    // A key that numbers itself and is still 0 is stored as NULL, for which SQLite picks the
    // number. numbersItself is asked first, since key[0] needs a key to be there.
    const bool asksForNumber = type->numbersItself() && type->key[0].property.read(&record).toLongLong() == 0;
    Columns columns;
    QStringList replaced;
    for (const auto& column : type->columns) {
        const bool isNewKey = asksForNumber && column.name == type->key[0].name;
        const QVariant value = isNewKey ? QVariant()
                               : isKey(*type, column)
                                   ? keyValue(column, record)
                                   : RecordValues::stored(column, record, *this, !replaces);
        columns.add(column.name, value);
        // excluded is SQLite's name for the row that could not be inserted, so name =
        // excluded.name takes the new value.
        replaced << columns.names.last() + " = excluded." + columns.names.last();
    }
    // Without a key the row id has to bring about the conflict, so a known one is sent along to
    // replace the old row. insert leaves it out and adds a new row.
    if (replaces && type->key.isEmpty() && rowId(record)) columns.add("rowid", rowId(record));

    const QString places = QStringList(columns.names.size(), "?").join(", ");
    const QString conflict = replaces ? "UPDATE SET " + replaced.join(", ") : QString("NOTHING");
    const auto written =
        impl->sqlite.run("INSERT INTO " + quotedName(type->table()) + " (" + columns.names.join(", ") +
                             ") VALUES (" + places + ") ON CONFLICT DO " + conflict + " RETURNING rowid",
                         columns.values);
    // An insert that met an existing row does nothing and returns no row, so it ends as false.
    if (!written || written->rows.isEmpty()) return false;
    setRowId(record, written->rows[0][0].toLongLong());
    if (asksForNumber) record.setValueForKey(rowId(record), type->key[0].name);
    return true;
}

bool Database::update(const Object& record) {
    const RecordClass* type = RecordClass::of(*record.metaObject());
    std::lock_guard lock(impl->mutex);
    if (!type || !impl->prepare(*type)) return false;
    const Where row = rowOf(*type, record);
    // An UPDATE that matches no row succeeds too, so the row is looked for first.
    if (rowCount(*type->objectClass, row) == 0) return false;
    Columns columns;
    for (const auto& column : type->columns)
        if (!isKey(*type, column))
            columns.add(column.name, RecordValues::stored(column, record, *this, false));
    if (columns.names.isEmpty()) return true;
    // Names a and b become a = ?, b = ?, and the values follow in that order, those of the
    // condition last.
    return execute("UPDATE " + quotedName(type->table()) + " SET " + columns.names.join(" = ?, ") + " = ?" +
                       whereText(row),
                   columns.values + row.values);
}

bool Database::remove(const Object& record) {
    const RecordClass* type = RecordClass::of(*record.metaObject());
    std::lock_guard lock(impl->mutex);
    // The lock is held across both calls, so that changes tells of this DELETE and not of another
    // thread's statement.
    return type && removeWhere(*type->objectClass, rowOf(*type, record)) && impl->sqlite.changes() > 0;
}

QList<Ref<Object>> Database::search(const QMetaObject& recordClass, const Where& where, const QString& order,
                                    int offset, int count) {
    const QString table = tableName(recordClass);
    if (table.isEmpty()) return {};
    // With an integer primary key SQLite could name the column after that key; the alias keeps the
    // name that searchWithQuery looks for.
    QString select = "SELECT rowid AS \"rowid\", * FROM " + quotedName(table) + whereText(where);
    if (!order.isEmpty()) select += " ORDER BY " + order;
    // SQLite takes an OFFSET only after a LIMIT, and -1 means no limit.
    select += QStringLiteral(" LIMIT %1 OFFSET %2").arg(count > 0 ? count : -1).arg(offset);
    return searchWithQuery(recordClass, select, where.values);
}

QList<Ref<Object>> Database::searchWithQuery(const QMetaObject& recordClass, const QString& select,
                                             const QVariantList& values) {
    const RecordClass* type = RecordClass::of(recordClass);
    std::lock_guard lock(impl->mutex);
    if (!type || !impl->prepare(*type)) return {};
    const auto found = impl->sqlite.run(select, values);
    if (!found) return {};
    QList<Ref<Object>> records;
    for (const QVariantList& row : found->rows) {
        const Ref<Object> record = type->make();
        for (int i = 0; i < row.size(); ++i) {
            const QString name = found->columns[i].toLower();
            // A select without rowid leaves the record without one, and if its class has no key,
            // update and remove then find no row for it.
            if (name == "rowid") setRowId(*record, row[i].toLongLong());
            if (const auto property = type->properties.constFind(name);
                property != type->properties.constEnd())
                RecordValues::restore(*property, row[i], *record, *this);
        }
        records << record;
    }
    return records;
}

int Database::rowCount(const QMetaObject& recordClass, const Where& where) {
    std::lock_guard lock(impl->mutex);
    if (!createTable(recordClass)) return 0;
    return value("SELECT count(*) FROM " + quotedName(tableName(recordClass)) + whereText(where),
                 where.values)
        .toInt();
}

// True also when nothing matched; an empty condition deletes every row.
bool Database::removeWhere(const QMetaObject& recordClass, const Where& where) {
    std::lock_guard lock(impl->mutex);
    return createTable(recordClass) &&
           execute("DELETE FROM " + quotedName(tableName(recordClass)) + whereText(where), where.values);
}

bool Database::updateWhere(const QMetaObject& recordClass, const QVariantMap& columns, const Where& where) {
    std::lock_guard lock(impl->mutex);
    if (columns.isEmpty() || !createTable(recordClass)) return false;
    Columns changed;
    for (auto [name, value] : columns.asKeyValueRange())
        changed.add(name, value);
    return execute("UPDATE " + quotedName(tableName(recordClass)) + " SET " + changed.names.join(" = ?, ") +
                       " = ?" + whereText(where),
                   changed.values + where.values);
}

bool Database::createTable(const QMetaObject& recordClass) {
    const RecordClass* type = RecordClass::of(recordClass);
    std::lock_guard lock(impl->mutex);
    return type && impl->prepare(*type);
}

QString Database::tableName(const QMetaObject& recordClass) {
    const RecordClass* type = RecordClass::of(recordClass);
    return type ? type->table() : QString();
}

bool Database::hasTable(const QString& name) {
    return value("SELECT count(*) FROM sqlite_master WHERE type = 'table' AND name = ? COLLATE NOCASE",
                 {name})
               .toInt() > 0;
}

// Changes the schema's number, so the next prepare makes the table anew.
bool Database::dropTable(const QString& name) { return execute("DROP TABLE " + quotedName(name)); }

bool Database::execute(const QString& sql, const QVariantList& values) {
    std::lock_guard lock(impl->mutex);
    return impl->sqlite.run(sql, values).has_value();
}

QList<QVariantMap> Database::rows(const QString& sql, const QVariantList& values) {
    std::lock_guard lock(impl->mutex);
    const auto found = impl->sqlite.run(sql, values);
    if (!found) return {};
    QList<QVariantMap> maps;
    for (const QVariantList& row : found->rows) {
        QVariantMap map;
        // Of columns with the same name the last one stays.
        for (int i = 0; i < row.size(); ++i)
            map[found->columns[i]] = row[i];
        maps << map;
    }
    return maps;
}

QVariant Database::value(const QString& sql, const QVariantList& values) {
    std::lock_guard lock(impl->mutex);
    const auto found = impl->sqlite.run(sql, values);
    return found && !found->rows.isEmpty() ? found->rows[0].value(0) : QVariant();
}

bool Database::transaction(const std::function<bool()>& f) {
    std::lock_guard lock(impl->mutex);
    // Savepoints nest, unlike BEGIN, and the name means the latest one, so an inner failure undoes
    // only the inner work.
    if (!execute("SAVEPOINT work")) return false;
    if (f() && execute("RELEASE work")) return true;
    execute("ROLLBACK TO work");
    // ROLLBACK TO keeps the savepoint open; without this release the transaction would go on.
    execute("RELEASE work");
    return false;
}

namespace {
Database* databaseOf(const Object& record) {
    const RecordClass* type = RecordClass::of(*record.metaObject());
    if (type && type->type.database) return &type->type.database();
    if (type) LogError("%1 names no database", type->name());
    return nullptr;
}
}

bool saveRecord(Object& record) {
    Database* database = databaseOf(record);
    return database && database->save(record);
}

bool updateRecord(const Object& record) {
    Database* database = databaseOf(record);
    return database && database->update(record);
}

bool removeRecord(const Object& record) {
    Database* database = databaseOf(record);
    return database && database->remove(record);
}
