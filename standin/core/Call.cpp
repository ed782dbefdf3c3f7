/*
 * Reads a request's parameters, finds out who asks, and cuts query results into pages. The readers
 * build on each other: numberIn calls number, which calls text, and a missing or malformed value
 * throws, so the caller goes on with a usable one. Pages by number or range go straight to pageAt;
 * pages by cursor first pass through pageBeyond, which narrows the query. member, self and ownRow
 * start from user(), so a bad token stops them before they look at anything else.
 */
#include "standin/core/Call.h"

#include "standin/users/Sessions.h"

#include <QJsonDocument>

namespace standin {
namespace {
constexpr qint64 largestPage = 1000;
// Bounds page numbers as well as rows. With the largest size that a request may name, an offset
// stays near 10^9 * 1000 = 10^12, well within a qint64.
constexpr qint64 farthestRow = 1'000'000'000;

[[noreturn]] void refuseParameter(const QString& name) { refuse(Status::BadParameter, "参数错误：" + name); }

qint64 wholeNumber(const QString& text, const QString& name) {
    bool isNumber = false;
    const qint64 number = text.toLongLong(&isNumber);
    if (!isNumber) refuseParameter(name);
    return number;
}

// The range applies to a size that the request names: 0 or 1001 is refused. The default in
// `paging` is taken as it is.
qint64 pageSize(const Call& call, const Paging& paging) {
    return call.has(paging.sizeKey) ? call.numberIn(paging.sizeKey, 1, largestPage) : paging.size;
}

// Wraps the query, so a LIMIT inside it would cap the total.
qint64 countOf(World& world, const QString& sql, const World::Values& values) {
    return world.number("SELECT count(*) FROM (" + sql + ")", values);
}

// `values` fill the query's own placeholders, so size and start must follow them, in the order of
// LIMIT and OFFSET. With 25 rows, start 20 and size 10, the page has 5 rows, and 20 + 10 < 25 is
// false: nothing more follows.
Page pageAt(World& world, const QString& sql, const World::Values& values, qint64 start, qint64 size) {
    const qint64 total = countOf(world, sql, values);
    return {world.rows(sql + " LIMIT ? OFFSET ?", values + World::Values{size, start}), total,
            start + size < total};
}

enum class Order { Falling, Rising };

// Rows with one value of the column come on one page: its end is the next cursor, which passes over them all.
Page pageBeyond(const Call& call, const QString& sql, const World::Values& values, const Paging& paging,
                Order order) {
    const bool falls = order == Order::Falling;
    const qint64 cursor = call.number(paging.key, 0);
    const QString inOrder = " ORDER BY " + paging.column + (falls ? " DESC" : " ASC");
    // As a subquery, the query keeps its own WHERE apart from the cursor's, and the column goes by
    // the name that the query gives it. The cursor is bound twice: `? = 0` lets all rows through
    // when there is none.
    const QString beyond =
        "SELECT * FROM (" + sql + ") WHERE (? = 0 OR " + paging.column + (falls ? " < ?)" : " > ?)");
    const World::Values from = values + World::Values{cursor, cursor};
    Page page = pageAt(call.world, beyond + inOrder, from, 0, pageSize(call, paging));
    // Say the values fall as 9, 7, 7, 4 and the size is 2. The first look gives 9, 7 and ends at
    // 7; the second has no LIMIT and reads down to 7 inclusive: 9, 7, 7. Otherwise the next
    // request, which asks for less than 7, would miss the second 7. 3 of 4 rows are out, so there
    // is more. A page can thus be longer than its size.
    if (page.hasMore) {
        const qint64 end = page.rows.last().number(qPrintable(paging.column));
        page.rows = call.world.rows(beyond + " AND " + paging.column + (falls ? " >= ?" : " <= ?") + inOrder,
                                    from + World::Values{end});
        page.hasMore = page.rows.size() < page.total;
    }
    // Must come after the comparison above, which needs the number of rows beyond the cursor. The
    // caller gets the count of the whole query, wherever the cursor stands.
    page.total = countOf(call.world, sql, values);
    return page;
}
}

// In a revision, `made` already names the row of the earlier version, as answerOnce has set it,
// and the row keeps its id. Otherwise `made` notes the new row, and answerOnce stores that beside
// the answer.
qint64 Call::make(const QString& table, const QVariantMap& columns) {
    if (isRevision())
        world.update(table, made.id, columns);
    else
        made = {table, world.insert(table, columns)};
    return made.id;
}

QString Call::text(const QString& name) const {
    if (!has(name)) refuseParameter(name);
    return request.parameter(name);
}

QString Call::text(const QString& name, const QString& fallback) const {
    return has(name) ? text(name) : fallback;
}

qint64 Call::number(const QString& name) const { return wholeNumber(text(name), name); }

qint64 Call::number(const QString& name, qint64 fallback) const {
    return has(name) ? number(name) : fallback;
}

qint64 Call::numberIn(const QString& name, qint64 least, qint64 most) const {
    const qint64 given = number(name);
    if (given < least || given > most) refuseParameter(name);
    return given;
}

// Empty parts are skipped: "3,,5" gives 3 and 5. One part that is no whole number refuses the
// whole parameter.
QList<qint64> Call::numbers(const QString& name, QChar separator) const {
    QList<qint64> all;
    for (const QString& each : text(name).split(separator, Qt::SkipEmptyParts))
        all << wholeNumber(each, name);
    return all;
}

QJsonValue Call::json(const QString& name) const {
    const auto document = QJsonDocument::fromJson(text(name).toUtf8());
    if (document.isNull()) refuseParameter(name);
    return document.isArray() ? QJsonValue(document.array()) : QJsonValue(document.object());
}

QByteArray Call::file(const QString& name) const {
    // Takes the stored value and not text(), since the bytes of a file needn't survive the way
    // through a QString.
    const QByteArray content = request.parameters.value(name).toByteArray();
    if (content.isEmpty()) refuseParameter(name);
    return content;
}

qint64 Call::viewer() const { return has("token") ? user() : 0; }

qint64 Call::user() const { return ownerOfToken(world, request.parameter("token")); }

qint64 Call::member() const {
    const qint64 id = user();
    if (isGuest(world, id)) refuse(Status::NeedsAccount, "请先登录");
    return id;
}

qint64 Call::self(const QString& name) const {
    const qint64 id = user();
    // Compares text, not numbers: for user 7, "07" is refused too.
    if (has(name) && text(name) != QString::number(id)) refuse(Status::Forbidden, "没有权限");
    return id;
}

Row Call::ownRow(const QString& table, const QString& name) const {
    const qint64 id = user();
    const Row found = row(table, name);
    if (found.number("userId") != id) refuse(Status::Forbidden, "没有权限");
    return found;
}

Page Call::pageByNumber(const QString& sql, const World::Values& values, const Paging& paging) const {
    const qint64 number = has(paging.key) ? numberIn(paging.key, paging.first, farthestRow) : paging.first;
    const qint64 size = pageSize(*this, paging);
    // With `first` 1 and size 10, page 3 starts at (3 - 1) * 10 = 20.
    return pageAt(world, sql, values, (number - paging.first) * size, size);
}

Page Call::pageByRange(const QString& sql, const World::Values& values) const {
    const qint64 start = numberIn("start", 0, farthestRow);
    // Start 20 and end 29 give 29 - 20 + 1 = 10 rows. As `end` can't lie before `start`, the size
    // is at least 1.
    return pageAt(world, sql, values, start, numberIn("end", start, farthestRow) - start + 1);
}

Page Call::pageBefore(const QString& sql, const World::Values& values, const Paging& paging) const {
    return pageBeyond(*this, sql, values, paging, Order::Falling);
}

Page Call::pageAfter(const QString& sql, const World::Values& values, const Paging& paging) const {
    return pageBeyond(*this, sql, values, paging, Order::Rising);
}

QJsonArray Call::list(const Rows& rows) {
    return list(rows, [](const Row& each) { return each.json(); });
}
}
