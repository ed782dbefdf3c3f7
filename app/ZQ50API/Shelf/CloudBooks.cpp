/*
 * Fetches the user's bought and borrowed books, hides books, uploads the shelf and works out how
 * long a loan still runs. Loans are measured against the server's time, not the device's clock.
 */
#include "app/ZQ50API/Shelf/CloudBooks.h"

#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"

#include <QJsonDocument>

// The key is the same field that operator== compares, so equal books share one row.
RECORD(ZQCloudBook, .table = "CloudBook", .key = {"mediaId"}, .realNumbers = true,
       .database = ZQDatabaseManager::getUsingDBHelper)

QString ZQCloudBorrowBook::validDays() const {
    // The deadline is in milliseconds, the server's time in seconds. Whole days are kept: 216000
    // seconds left, two and a half days, show as 2.
    const auto days = qint64((deadline / 1000 - serversTime()) / 86400);
    return days < 0 ? QString("已过期") : QString("借阅剩余%1天").arg(days);
}

// Compares without rounding to days; at the very second of the deadline the loan still runs.
bool ZQCloudBorrowBook::isExpired() const { return deadline / 1000 < serversTime(); }

AsyncTask<Ref<ZQCloudBookRequest>> ZQ50API::updateCloudBooks(qint64 lastRequestTime) {
    // The huge page size is there to get all changes in one answer.
    return ZQAPI::get<ZQCloudBookRequest>("getUserBookList",
                                          {{"lastRequestTime", lastRequestTime}, {"pageSize", 999999}});
}

AsyncTask<Ref<ZQCloudBorrowBookRequest>> ZQ50API::updateBorrowBooks(quint64 lastBorrowAuthorityId,
                                                                    quint64 pageSize) {
    // Zero means that there is no last loan and goes as empty text; 42 goes as "42".
    const QString last = lastBorrowAuthorityId ? QString::number(lastBorrowAuthorityId) : "";
    return ZQAPI::get<ZQCloudBorrowBookRequest>("getBorrowAuthorityList",
                                                {{"lastBorrowAuthorityId", last}, {"pageSize", pageSize}});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::updateBookHiddenState(const QStringList& bookIds, bool hides) {
    // Two ids "a" and "b" go as "a,b", and the flag as 1 or 0.
    return ZQAPI::get<ZQ50Request>("hideUserBookList",
                                   {{"mediaId", bookIds.join(',')}, {"isHide", int(hides)}});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::uploadShelfBooks(const QVariantList& entries, const QString& token) {
    const auto data = QJsonDocument::fromVariant(QVariantMap{{"data", entries}, {"token", token}});
    return ZQAPI::get<ZQ50Request>("uploadBookList", {{"data", QString::fromUtf8(data.toJson())}});
}

#include "moc_CloudBooks.cpp"
