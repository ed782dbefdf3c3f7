#pragma once

#include "standin/core/Refusal.h"
#include "standin/core/World.h"
#include "standin/http/Messages.h"

#include <QJsonArray>

namespace standin {
struct Page {
    Rows rows;
    qint64 total = 0; // on all pages
    bool hasMore = false;
};

// The parameters by which a request names its page.
struct Paging {
    QString key;                  // of the page's number, or of the cursor
    QString sizeKey = "pageSize"; // of the number of rows
    int size = 10;                // when the request doesn't tell
    int first = 1;                // the number of the first page
    QString column = "id";        // that the cursor is a value of
};

struct Made {
    QString table;
    qint64 id = 0;
};

// One request, as an action sees it. What is wrong with it is refused on the way: the action needs no checks.
class Call {
public:
    Call(World& world, ServerRequest request) : world(world), request(std::move(request)) {}

    World& world;
    const ServerRequest request;
    QString rest;       // of the path, behind the beginning that a STANDIN_PATH names
    QJsonObject beside; // members of the answer beside "data", or another "data" than an object

    // Without a fallback, a parameter must be there and not be empty.
    bool has(const QString& name) const { return !request.parameter(name).isEmpty(); }
    QString text(const QString& name) const;
    QString text(const QString& name, const QString& fallback) const;
    qint64 number(const QString& name) const;
    qint64 number(const QString& name, qint64 fallback) const;
    qint64 numberIn(const QString& name, qint64 least, qint64 most) const;
    QList<qint64> numbers(const QString& name, QChar separator = ',') const;
    QJsonValue json(const QString& name) const; // an object or an array
    QByteArray file(const QString& name) const;

    // Who asks, as the id in `users`. A wrong or expired token is refused by all of them.
    qint64 viewer() const; // 0 without a token
    qint64 user() const;   // a guest or somebody with an account
    qint64 member() const; // somebody with an account
    // The user; refused when the parameter is there and names somebody else.
    qint64 self(const QString& name) const;

    // The row of a table whose id a parameter names.
    Row row(const QString& table, const QString& name) const { return world.get(table, number(name)); }
    Row ownRow(const QString& table, const QString& name) const; // its `userId` must be the user

    // Inserts the row that stands for all that this request does. A changed version of the request (see
    // Repetitions.h) changes that row instead.
    qint64 make(const QString& table, const QVariantMap& columns);
    // Whether it is such a version: its writer has been rewarded, and others have been told.
    bool isRevision() const { return !earlier.isEmpty(); }
    Made made;
    QVariantMap earlier; // the parameters of the version that this one replaces

    // The query has an ORDER BY and no LIMIT.
    Page pageByNumber(const QString& sql, const World::Values& values, const Paging& paging) const;
    // Rows "start" to "end", both included, counted from 0.
    Page pageByRange(const QString& sql, const World::Values& values = {}) const;
    // The query needs no order: falling from below the cursor, or rising from above it. No cursor, or 0,
    // is the beginning.
    Page pageBefore(const QString& sql, const World::Values& values, const Paging& paging) const;
    Page pageAfter(const QString& sql, const World::Values& values, const Paging& paging) const;

    // A list for the answer: each row as `write(call, row)` or `write(row)` gives it, or with all its
    // columns.
    template <typename Write>
    QJsonArray list(const Rows& rows, Write write) {
        QJsonArray all;
        for (const Row& each : rows)
            if constexpr (std::is_invocable_v<Write, Call&, const Row&>)
                all.append(write(*this, each));
            else
                all.append(write(each));
        return all;
    }
    QJsonArray list(const Rows& rows);
};
}
