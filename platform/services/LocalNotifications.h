#pragma once

#include <QDateTime>
#include <QVariantMap>

#include <functional>

struct LocalNotification {
    QDateTime fireDate;
    bool repeatsDaily = false;
    QString alertBody;
    QString alertAction;
    int applicationIconBadgeNumber = 0; // 0 leaves the badge as it is
    QVariantMap userInfo;

    friend bool operator==(const LocalNotification&, const LocalNotification&) = default;
};

// Messages that the system shows for the application, with its usual sound: here the desktop does, or the log
// where that shows none. Those that fall due while the application isn't running are missed. Main thread
// only.
namespace LocalNotifications {
void presentNow(const QString& body, const QString& actionTitle, const std::function<void()>& tapped = {},
                const std::function<void()>& notShown = {}); // later, where the desktop has no place for it

// They outlast the run.
void schedule(const LocalNotification& notification);
QList<LocalNotification> scheduled();
void cancel(const LocalNotification& notification);

// From now on each one is handed over when it falls due.
void startDelivering(const std::function<void(const LocalNotification&)>& deliver);
}
