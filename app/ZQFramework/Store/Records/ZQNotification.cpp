/*
 * Builds notifications from the server's dictionaries and keeps them as rows. The questions to the
 * table go by the server's id, held as text in iNotificationId, while _id is the key of the row.
 * Reading and changing the read state both work on iStatus.
 */
#include "app/ZQFramework/Store/Records/ZQNotification.h"

#include "platform/core/Log.h"

// iParameter gets no column, so parameters() is of use on a notification built from the server's
// dictionary, not on one read from its row.
RECORD(ZQNotification, .table = "Notifications", .key = {"_id"}, .leftOut = {"iParameter"},
       .database = ZQDatabaseManager::getUsingDBHelper)
RECORD(ZQPersonNotification, .like = &ZQNotification::staticMetaObject)

ZQNotification::ZQNotification(const QVariantMap& info) {
    iTitle = info["title"].toString();
    iTime = info["createdTime"].toLongLong();
    iParameter = info["parameter"].toString();
    iType = info["type"].toULongLong();
    // Through a number to text, so that equal ids are equal strings in the queries below; a
    // missing id becomes "0".
    iNotificationId = QString::number(info["id"].toLongLong());
    iStatus = info["status"].toLongLong() != 0;
}

ZQPersonNotification::ZQPersonNotification(const QVariantMap& info) : ZQNotification(info) {
    iDetailInfo = info["info"].toString();
}

QVariantMap ZQNotification::parameters() const {
    QVariantMap result;
    for (const QString& item : iParameter.split(',', Qt::SkipEmptyParts)) {
        // "a~1,b~2" gives a = 1 and b = 2. An item with no "~" or with two of them is logged and
        // skipped, and of a repeated key the last value stays.
        const QStringList parts = item.split('~');
        if (parts.size() == 2)
            result[parts[0]] = parts[1];
        else
            LogWarning("parameter 格式错误");
    }
    return result;
}

bool ZQDatabaseManager::createNotificationTable() { return getUsingDBHelper().createTable<ZQNotification>(); }

bool ZQDatabaseManager::insertNotificationToTable(ZQNotification& notification) {
    return insertModelWithObject(notification);
}

bool ZQDatabaseManager::isNotificationExist(const QString& id) {
    return getUsingDBHelper().rowCount<ZQNotification>(Where("iNotificationId = ?", id)) > 0;
}

bool ZQDatabaseManager::isNotificationRead(const QString& id) {
    return getUsingDBHelper().rowCount<ZQNotification>(Where("iNotificationId = ? AND iStatus = 1", id)) > 0;
}

bool ZQDatabaseManager::modifyNotificationState(const QString& id, bool isRead) {
    // The whole record is fetched first because the update works on a record with its _id, and the
    // other columns must keep their values.
    const auto notification =
        getUsingDBHelper().searchSingle<ZQNotification>(Where("iNotificationId = ?", id));
    if (!notification) return false;
    notification->iStatus = isRead;
    return updateModelWithModelObject(*notification);
}

#include "moc_ZQNotification.cpp"
