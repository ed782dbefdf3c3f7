/*
 * Collects how long and when users have read, and sums it up as minutes and days. Durations and
 * periods arrive in one request but are kept apart: minutesRead uses the durations alone, daysRead
 * the periods alone.
 */
#include "standin/reading/ReadingTimes.h"

#include "standin/Topic.h"

namespace standin {
STANDIN_TABLE(readingTimes,
              "userId INTEGER, bookId INTEGER, milliseconds INTEGER, PRIMARY KEY (userId, bookId)")
STANDIN_TABLE(readingPeriods, "userId INTEGER, bookId INTEGER, startTime INTEGER, endTime INTEGER, "
                              "PRIMARY KEY (userId, bookId, startTime)")

STANDIN_ACTION(batchUpdateBookCloudSyncReadingTime) {
    const qint64 user = call.member();
    for (const QJsonValue& told : call.json("readingTimes").toArray()) {
        const qint64 book = told["productId"].toString().toLongLong(),
                     time = qRound64(told["readingTime"].toDouble());
        if (time <= 0) refuse(Status::BadParameter, "阅读时长无效");
        const qint64 before = world.number(
            "SELECT milliseconds FROM readingTimes WHERE userId = ? AND bookId = ?", {user, book});
        // The time is added to the total, so a phone has to send what is new and not its own sum.
        // Periods below are replaced by their start instead.
        world.replace("readingTimes", {{"userId", user}, {"bookId", book}, {"milliseconds", before + time}});
    }
    for (const QJsonValue& period : call.json("timeIntervals").toArray())
        world.replace("readingPeriods", {{"userId", user},
                                         {"bookId", period["productId"].toString().toLongLong()},
                                         {"startTime", period["startTime"].toInteger()},
                                         {"endTime", period["endTime"].toInteger()}});
    return {};
}

qint64 minutesRead(World& world, qint64 user) {
    // The sum is divided, not its parts: 90000 and 40000 milliseconds make 2 minutes, while each
    // cut by itself would make 1.
    return world.number("SELECT sum(milliseconds) / 60000 FROM readingTimes WHERE userId = ?", {user});
}

// Several periods in a day count once. One that runs past midnight counts for the day on which it
// starts.
qint64 daysRead(World& world, qint64 user) {
    QSet<qint64> days;
    for (const Row& period : world.rows("SELECT startTime FROM readingPeriods WHERE userId = ?", {user}))
        days << World::dayOf(period.number("startTime"));
    return days.size();
}
}
