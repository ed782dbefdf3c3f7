#pragma once

#include "standin/core/Row.h"

struct sqlite3;
struct sqlite3_stmt;

namespace standin {
// One statement with its values, from which the rows are taken one by one.
class Statement {
public:
    Statement(sqlite3* database, const QString& sql, const QVariantList& values);
    bool step(); // false: there are no more
    Row row() const;
    QVariant column(int index) const;

private:
    void bind(int place, const QVariant& value);
    [[noreturn]] void fail() const;

    sqlite3* const database;
    const QString sql;
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> prepared;
};
}
