#include "app/Common/UserInfo.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQ50API/ReadDuration.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"
#include "platform/core/UserDefaults.h"

#include <QUuid>

namespace {
using Periods = QList<Ref<ZQReadDurationModel>>;

Database& database() { return ZQDatabaseManager::getUsingDBHelper(); }

QVariantList readingTimesOf(const ZQShelfInterface::Books& books) {
    QVariantList times;
    for (const auto& book : books)
        times << QVariantMap{{"productId", book->bookId}, {"readingTime", book->readInterval * 1000}};
    return times;
}

QVariantList timeIntervalsOf(const Periods& periods) {
    QVariantList intervals;
    for (const auto& period : periods)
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
    for (const auto& book : books)
        secondsByRow[QString::number(book->_id)] = book->readInterval;
    return {{"id", QUuid::createUuid().toString(QUuid::Id128)},
            {"times", readingTimesOf(books)},
            {"periods", timeIntervalsOf(periods)},
            {"rows", secondsByRow},
            {"newest", periods.isEmpty() ? 0 : periods.last()->timestamp}};
}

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
}

void ZQShelfInterface::uploadReadDuration() {
    if (!UserInfo::isUserLogin()) return;
    const QString key = "sentReadingTime " + UserInfo::sharedInstance().userPubId;
    QVariantMap report = UserDefaults::standard().dictionary(key);
    if (report.isEmpty()) report = newReport();
    if (report.isEmpty()) return;
    UserDefaults::standard().set(key, report);
    const auto upload = ZQ50API::uploadReadDuration(report["times"].toList(), report["periods"].toList(),
                                                    report["id"].toString());
    upload.continueWith(nullptr, [key, report](const AsyncTask<Ref<ZQ50Request>>& ended) {
        const bool isAnswered = ended.succeeded() || ended.error().domain == ZQAPI::domain;
        if (isAnswered) UserDefaults::standard().remove(key);
        if (ended.succeeded()) forget(report);
    });
}

void ZQShelfInterface::resetReadDurationForBooks(const Books& books) {
    for (const auto& book : books) {
        const double sent = std::exchange(book->readInterval, 0);
        const auto row = ZQDatabaseManager::getModelWithModelId<ZQEBook>(book->_id);
        if (!row) continue;
        row->readInterval = std::max(0.0, row->readInterval - sent);
        updateLocalEBook(*row);
    }
}
