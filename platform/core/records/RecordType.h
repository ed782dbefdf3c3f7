#pragma once

#include "platform/core/Object.h"

#include <QStringList>

class Database;

// How the objects of a class are kept in a database. A class of records says it once, in its .cpp:
//     RECORD(ZQEBook, .table = "BOOKS", .key = {"_id"}, .database = ZQDatabaseManager::getUsingDBHelper)
// The columns are the properties that the class itself declares, in their order; what it inherits, what can't
// be set and a property named "rowid" are no columns.
#define RECORD(Class, ...)                                                                                   \
    [[maybe_unused]] static const bool Class##IsRecord =                                                     \
        RecordType::add(&Class::staticMetaObject, [] { return Ref<Object>(make<Class>()); }, {__VA_ARGS__});

struct RecordType {
    QString table;            // the class's name when empty
    QStringList key;          // a single integer key numbers new rows by itself; none: rows go by row id
    QStringList leftOut;      // properties that are no columns
    bool realNumbers = false; // keeps fractions as numbers instead of as their decimal text
    QString (*currentTable)() = nullptr; // for a table whose name changes, with the user for instance
    Database& (*database)() = nullptr;   // where saveRecord and its like keep the objects
    const QMetaObject* like = nullptr;   // an ancestor whose table, key and columns this class shares

    using Factory = Ref<Object> (*)();
    static bool add(const QMetaObject* recordClass, Factory factory, const RecordType& type);
};
