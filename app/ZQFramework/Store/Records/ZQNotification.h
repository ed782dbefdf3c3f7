#pragma once

#include "app/ZQFramework/Store/ZQDatabaseManager.h"

// Something that the server told the user.
class ZQNotification : public Object {
    Q_OBJECT
    FIELD(qint64, _id)
    FIELD(QString, iTitle)
    FIELD(qint64, iTime)
    FIELD(QString, iDate)
    FIELD(QString, iNotificationId)
    FIELD(quint64, iType)
    FIELD(bool, iStatus) // it was read
    FIELD(QString, iParameter)
public:
    ZQNotification() = default;
    explicit ZQNotification(const QVariantMap& info); // as the server sends it

    QVariantMap parameters() const; // from "key~value,key~value"

    friend bool operator==(const ZQNotification& a, const ZQNotification& b) {
        return a.iNotificationId == b.iNotificationId;
    }
};

class ZQPersonNotification : public ZQNotification {
    Q_OBJECT
    FIELD(QString, iDetailInfo)
public:
    ZQPersonNotification() = default;
    explicit ZQPersonNotification(const QVariantMap& info);
};

namespace ZQDatabaseManager {
bool createNotificationTable();
bool insertNotificationToTable(ZQNotification& notification);
bool isNotificationExist(const QString& id);
bool isNotificationRead(const QString& id);
bool modifyNotificationState(const QString& id, bool isRead); // false when there is none
}
