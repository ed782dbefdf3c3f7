/*
 * Reports how long books were read, and takes that time off the shelf when the report has arrived.
 * A report is stored under the account's key before it is sent, and goes again unchanged, with the
 * same id, until it is answered. Signing out moves it to a list beside the shelf and subtracts its
 * time at once. An upload first sends what lies in that list.
 */
#include "app/Services/Library/ReadDurationUpload.h"

#include "app/Common/Owner.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQ50API/ReadDuration.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"
#include "platform/core/UserDefaults.h"

#include <QUuid>

namespace {
using Upload = AsyncTask<Ref<ZQ50Request>>;
using Periods = QList<Ref<ZQReadDurationModel>>;

Database& database() { return ZQDatabaseManager::getUsingDBHelper(); }

QVariantList readingTimesOf(const ZQShelfInterface::Books& books) {
    QVariantList times;
    // The shelf counts in seconds and the report in milliseconds: 90 becomes 90000.
    for (const auto& book : books)
        times << QVariantMap{{"productId", book->bookId}, {"readingTime", book->readInterval * 1000}};
    return times;
}

// Each sitting as a whole.
Periods joined(const Periods& parts) {
    Periods sittings;
    for (const auto& part : parts) {
        const auto last = sittings.isEmpty() ? nullptr : sittings.last();
        // Parts of one book that touch become one: 100 to 160 and 160 to 220 give 100 to 220,
        // while a part from 221 begins a new sitting. This needs the parts in order of time.
        const bool goesOn = last && last->productId == part->productId && last->endTime == part->startTime;
        goesOn ? void(last->endTime = part->endTime) : void(sittings << part);
    }
    return sittings;
}

QVariantList timeIntervalsOf(const Periods& periods) {
    QVariantList intervals;
    for (const auto& period : joined(periods))
        intervals << QVariantMap{
            {"productId", period->productId}, {"startTime", period->startTime}, {"endTime", period->endTime}};
    return intervals;
}

// What the server is told of. It stays as it is until that has answered.
QVariantMap newReport() {
    const ZQShelfInterface::Books books = ZQDatabaseManager::getAllReadedBooks();
    if (books.isEmpty()) return {};
    const Where known("timestamp > 0 AND productId NOT IN (SELECT bookId FROM BOOKS WHERE imported != 0)");
    const Periods periods = database().search<ZQReadDurationModel>(known, "timestamp ASC");
    QVariantMap secondsByRow;
    // The seconds are kept by row, so that forget subtracts what was reported and not what the row
    // holds by then.
    for (const auto& book : books)
        secondsByRow[QString::number(book->_id)] = book->readInterval;
    return {{"id", QUuid::createUuid().toString(QUuid::Id128)},
            {"times", readingTimesOf(books)},
            {"periods", timeIntervalsOf(periods)},
            {"rows", secondsByRow},
            {"newest", periods.isEmpty() ? 0 : periods.last()->timestamp}};
}

// Rebuilds bare records with row id and seconds, which is all that resetReadDurationForBooks
// reads. Periods go up to the newest one reported; later ones wait for the next report.
void forget(const QVariantMap& report) {
    ZQShelfInterface::Books sent;
    for (const auto& [row, seconds] : report["rows"].toMap().asKeyValueRange()) {
        sent << make<ZQEBook>();
        sent.last()->_id = row.toLongLong();
        sent.last()->readInterval = seconds.toDouble();
    }
    ZQShelfInterface::resetReadDurationForBooks(sent);
    if (const qint64 newest = report["newest"].toLongLong())
        database().removeWhere<ZQReadDurationModel>(Where("timestamp <= ?", newest));
}

QString reportKey() { return "sentReadingTime " + Owner::current(); }

// The reports of an account that has signed out, off the shelf.
QString asideKey() { return "unsentReadingTime " + Owner::current(); }

Upload send(const QVariantMap& report) {
    return ZQ50API::uploadReadDuration(report["times"].toList(), report["periods"].toList(),
                                       report["id"].toString());
}

void putAside(const QVariantMap& report) {
    if (report.isEmpty()) return;
    const QVariantList aside = UserDefaults::standard().array(asideKey());
    // Stored before it is forgotten: in the other order, an end of the application in between
    // would lose the time.
    UserDefaults::standard().set(asideKey(), aside + QVariantList{report});
    forget(report);
}

void sendWhatLiesAside() {
    for (const QVariant& each : UserDefaults::standard().array(asideKey())) {
        const QVariantMap report = each.toMap();
        // The key is taken now, as another account may be current when the answer comes. A report
        // that fails stays in the list.
        send(report).then(nullptr, [key = asideKey(), id = report["id"]](const auto&) {
            // Read again, because answers to other reports may have shortened the list meanwhile.
            QVariantList left = UserDefaults::standard().array(key);
            left.removeIf([&](const QVariant& other) { return other.toMap()["id"] == id; });
            UserDefaults::standard().set(key, left.isEmpty() ? QVariant() : QVariant(left));
        });
    }
}
}

void ZQShelfInterface::uploadReadDuration() {
    if (!UserInfo::isUserLogin()) return;
    sendWhatLiesAside();
    const QString key = reportKey();
    QVariantMap report = UserDefaults::standard().dictionary(key);
    // While a report is unanswered no new one is made. Time read since then stays in the rows for
    // the one after it.
    if (report.isEmpty()) report = newReport();
    if (report.isEmpty()) return;
    UserDefaults::standard().set(key, report);
    send(report).continueWith(nullptr, [key, report](const Upload& ended) {
        // If settleReadDuration has put the report aside meanwhile, its time is already off the
        // shelf and would be subtracted twice.
        const bool isOnShelf = UserDefaults::standard().dictionary(key)["id"] == report["id"];
        // An error of the server's own is an answer too: the report goes, but its time stays in
        // the rows and enters a new report. Other errors keep the report for another try.
        const bool isAnswered = ended.succeeded() || ended.takeError().domain == ZQAPI::domain;
        if (!isOnShelf || !isAnswered) return;
        UserDefaults::standard().remove(key);
        if (ended.succeeded()) forget(report);
    });
}

void settleReadDuration() {
    if (!UserInfo::isUserLogin()) return;
    // Comes before newReport, since putting the old report aside takes its seconds off the rows;
    // otherwise both reports would hold them.
    putAside(UserDefaults::standard().dictionary(reportKey())); // which may have arrived
    UserDefaults::standard().remove(reportKey());
    putAside(newReport());
    database().removeWhere<ZQReadDurationModel>({}); // periods don't go alone
    sendWhatLiesAside();
}

void ZQShelfInterface::resetReadDurationForBooks(const Books& books) {
    for (const auto& book : books) {
        const double sent = std::exchange(book->readInterval, 0);
        const auto row = ZQDatabaseManager::getModelWithModelId<ZQEBook>(book->_id);
        if (!row) continue;
        // The row is read afresh: with 660 seconds in it and 600 sent, 60 remain. A row that holds
        // less than was sent ends at 0.
        row->readInterval = std::max(0.0, row->readInterval - sent);
        updateLocalEBook(*row);
    }
}
