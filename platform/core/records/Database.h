#pragma once

#include "platform/core/Object.h"
#include "platform/core/records/RecordType.h"

#include <QVariantList>

#include <functional>
#include <memory>

// Which rows: a condition in SQL whose question marks stand for the values. None: all rows.
// Whatever comes from outside goes into the values, never into the text.
struct Where {
    QString text;
    QVariantList values;

    Where() = default;
    template <typename... Values>
    explicit Where(const QString& text, const Values&... values)
        : text(text), values{QVariant(values)...} {}
};

// A database file, and the objects in it: a table for each class, made on first use, with a column for each
// property. There is one Database for each file, usable from any thread; callers take turns.
class Database {
public:
    static Database& at(const QString& path); // the same one for the same file, as long as the program runs

    explicit Database(const QString& path); // a file that is no database is set aside
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    const QString& path() const;

    // One object and its row. The row that an insert makes gives its number to a record whose key is 0.
    // Objects that a record holds get rows of their own.
    bool insert(Object& record);       // false when a row with the same key exists
    bool save(Object& record);         // inserts, or replaces the row with the same key
    bool update(const Object& record); // false when there is no such row
    bool remove(const Object& record); // false when there was no such row

    // The number of the record's row, for classes without a key; 0 when it has none yet.
    static qint64 rowId(const Object& record);
    static void setRowId(Object& record, qint64 id);

    // All of a class. An order such as "time DESC"; a count of 0 or less means no limit.
    template <typename T>
    QList<Ref<T>> search(const Where& where = {}, const QString& order = {}, int offset = 0, int count = 0) {
        return typed<T>(search(T::staticMetaObject, where, order, offset, count));
    }
    template <typename T>
    Ref<T> searchSingle(const Where& where = {}, const QString& order = {}) {
        return search<T>(where, order, 0, 1).value(0);
    }
    template <typename T>
    QList<Ref<T>> searchWithQuery(const QString& select, const QVariantList& values = {}) {
        return typed<T>(searchWithQuery(T::staticMetaObject, select, values));
    }
    template <typename T>
    int rowCount(const Where& where = {}) {
        return rowCount(T::staticMetaObject, where);
    }
    template <typename T>
    bool removeWhere(const Where& where) {
        return removeWhere(T::staticMetaObject, where);
    }
    // Sets columns in all rows that meet the condition.
    template <typename T>
    bool updateWhere(const QVariantMap& columns, const Where& where) {
        return updateWhere(T::staticMetaObject, columns, where);
    }
    template <typename T>
    bool createTable() {
        return createTable(T::staticMetaObject);
    }
    template <typename T>
    bool hasTable() {
        return hasTable(tableName(T::staticMetaObject));
    }

    // The same for a class that is known only at run time.
    QList<Ref<Object>> search(const QMetaObject& recordClass, const Where& where = {},
                              const QString& order = {}, int offset = 0, int count = 0);
    QList<Ref<Object>> searchWithQuery(const QMetaObject& recordClass, const QString& select,
                                       const QVariantList& values = {});
    int rowCount(const QMetaObject& recordClass, const Where& where = {});
    bool removeWhere(const QMetaObject& recordClass, const Where& where);
    bool updateWhere(const QMetaObject& recordClass, const QVariantMap& columns, const Where& where);
    bool createTable(const QMetaObject& recordClass); // or adds the columns that it lacks
    static QString tableName(const QMetaObject& recordClass);

    // Plain SQL.
    bool hasTable(const QString& name);
    bool dropTable(const QString& name);
    bool execute(const QString& sql, const QVariantList& values = {});
    QList<QVariantMap> rows(const QString& sql, const QVariantList& values = {});
    QVariant value(const QString& sql, const QVariantList& values = {}); // the first column of the first row

    // All or nothing: what f changed is undone when it answers false. Others wait meanwhile.
    bool transaction(const std::function<bool()>& f);

private:
    template <typename T>
    static QList<Ref<T>> typed(const QList<Ref<Object>>& records) {
        QList<Ref<T>> result;
        for (const auto& record : records)
            result << Ref<T>(static_cast<T*>(record.get()));
        return result;
    }

    bool write(Object& record, bool replaces);

    struct Impl;
    std::unique_ptr<Impl> impl;
};

// The same in the database that the record's class names.
bool saveRecord(Object& record);
bool updateRecord(const Object& record);
bool removeRecord(const Object& record);
