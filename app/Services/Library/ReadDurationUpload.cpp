#include "app/Common/UserInfo.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQ50API/ReadDuration.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"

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
}

void ZQShelfInterface::uploadReadDuration() {
    if (!UserInfo::isUserLogin()) return;
    const Books books = ZQDatabaseManager::getAllReadedBooks();
    if (books.isEmpty()) return;
    const Periods periods = database().search<ZQReadDurationModel>(
        Where("timestamp > 0 AND productId NOT IN (SELECT bookId FROM BOOKS WHERE imported != 0)"), "timestamp ASC");
    const qint64 newest = periods.isEmpty() ? 0 : periods.last()->timestamp;
    ZQ50API::uploadReadDuration(readingTimesOf(books), timeIntervalsOf(periods))
        .then(nullptr, [books, newest](const Ref<ZQ50Request>& answer) {
            if (!answer) return;
            resetReadDurationForBooks(books);
            if (newest > 0) database().removeWhere<ZQReadDurationModel>(Where("timestamp <= ?", newest));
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
