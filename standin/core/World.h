#pragma once

#include "standin/core/Row.h"

#include <functional>
#include <optional>

struct sqlite3;

namespace standin {
// All that the seller knows, in SQLite. Question marks in a statement stand for the values (?1, ?2 name one
// twice). A statement that fails is a fault: it ends the action with the status 500 and an error in the log.
class World {
public:
    using Values = QVariantList;

    // A fresh world in memory, or the one that is kept in a folder.
    explicit World(const QString& folder = {});
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    Rows rows(const QString& sql, const Values& values = {});
    Row row(const QString& sql, const Values& values = {});       // the first one, or none
    qint64 number(const QString& sql, const Values& values = {}); // the first column of that, or 0
    QString text(const QString& sql, const Values& values = {});
    bool has(const QString& sql, const Values& values = {}) { return bool(row(sql, values)); }
    int run(const QString& sql, const Values& values = {}); // answers how many rows it changed

    Row find(const QString& table, qint64 id); // the row with that `id`, or none
    Row get(const QString& table, qint64 id);  // refuses when there is none
    // Fills the columns `id` with a new id and `created` with the time, where the table has them and they
    // are not given. Answers the id.
    qint64 insert(const QString& table, QVariantMap columns);
    qint64 replace(const QString& table, QVariantMap columns); // also over a row with the same key
    void update(const QString& table, qint64 id, const QVariantMap& columns);
    void remove(const QString& table, qint64 id);

    // Rising, and never the same in two tables. They begin at 10,000,000: a seed's own ids stay below that,
    // or have ten digits.
    qint64 newId();

    // All of it happens or, when it refuses, nothing. Every action and every seed already runs in one.
    void transaction(const std::function<void()>& work);

    // Times are milliseconds since 1970.
    qint64 now() const;
    qint64 minutesAgo(double minutes) const { return now() - qint64(minutes * 60'000); }
    qint64 hoursAgo(double hours) const { return minutesAgo(hours * 60); }
    qint64 daysAgo(double days) const { return hoursAgo(days * 24); }
    qint64 inDays(double days) const { return daysAgo(-days); }
    qint64 today() const { return dayOf(now()); }
    static qint64 dayOf(qint64 time);            // days in a row have numbers in a row
    void setNow(qint64 time) { setTime = time; } // it then stands still

private:
    struct Unseeded {};
    explicit World(Unseeded);
    static const QByteArray& seeded();
    void openKept(const QString& folder);
    void seed();
    qint64 write(const QString& verb, const QString& table, QVariantMap columns);
    const QStringList& columnsOf(const QString& table);

    sqlite3* database = nullptr;
    QMap<QString, QStringList> knownColumns;
    std::optional<qint64> setTime;
};

// The address of what the stand-in serves at a path. It may be stored and be part of any text: answers
// carry it with the port of the day, and parameters come in with it in this form.
QString served(const QString& path);
}
