#pragma once

#include <QStringList>
#include <QVariantList>

#include <optional>

struct sqlite3;

struct QueryResult {
    QStringList columns;
    QList<QVariantList> rows;
};

// One connection to a database file. Failures are logged, with the statement but never with its values. When
// a file turns out to be damaged, or no database at all, it is set aside, and what it still tells goes into a
// new one.
class SQLite {
public:
    explicit SQLite(const QString& path); // makes the file
    ~SQLite();
    SQLite(const SQLite&) = delete;
    SQLite& operator=(const SQLite&) = delete;

    bool isOpen() const { return connection; }

    // Runs a statement whose question marks stand for the values; nothing when it fails.
    std::optional<QueryResult> run(const QString& sql, const QVariantList& values = {});
    int changes() const; // rows that the latest insert, update or delete touched

private:
    bool open(bool isShared = true);
    void close();
    bool mend();
    std::optional<QueryResult> attempt(const QString& sql, const QVariantList& values);
    std::optional<QueryResult> failed(const QString& sql);

    const QString path;
    sqlite3* connection = nullptr;
    bool isDamaged = false, wasMended = false;
};

QString quotedName(QString name); // of a table or column, for use in a statement
