#include "platform/services/DesktopNotifications.h"

#include "platform/core/Log.h"
#include "platform/core/Object.h"

#include <QDBusConnection>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>

namespace {
const QString notifier = "org.freedesktop.Notifications", notifierPath = "/org/freedesktop/Notifications";
constexpr int usualTime = -1; // the desktop decides how long it shows one

// Hears of the taps.
class NotificationTaps : public Object {
    Q_OBJECT
public:
    NotificationTaps() {
        QDBusConnection::sessionBus().connect(notifier, notifierPath, notifier, "ActionInvoked", this,
                                              SLOT(tapped(uint, QString)));
        QDBusConnection::sessionBus().connect(notifier, notifierPath, notifier, "NotificationClosed", this,
                                              SLOT(closed(uint)));
    }

    QHash<uint, std::function<void()>> actions;

    Q_SLOT void tapped(uint id, const QString&) {
        if (const auto action = actions.take(id)) action();
    }
    Q_SLOT void closed(uint id) { actions.remove(id); }
};

NotificationTaps& notificationTaps() {
    static const auto& taps = *new Ref(make<NotificationTaps>());
    return *taps;
}
}

bool DesktopNotifications::show(const QString& title, const QString& body, const QString& actionTitle,
                                const std::function<void()>& action) {
    if (!QDBusConnection::sessionBus().isConnected()) return false;
    notificationTaps(); // before the first one can be tapped
    QDBusMessage call = QDBusMessage::createMethodCall(notifier, notifierPath, notifier, "Notify");
    const QStringList actions{"default", actionTitle};
    call.setArguments({title, uint(0), "", title, body, actions, QVariantMap(), usualTime});
    auto* watcher = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(call));
    QObject::connect(watcher, &QDBusPendingCallWatcher::finished, watcher, [watcher, action] {
        const QDBusPendingReply<uint> shown = *watcher;
        if (shown.isError())
            LogWarning("The desktop shows no notification: %1", shown.error().message());
        else
            notificationTaps().actions[shown.value()] = action;
        watcher->deleteLater();
    });
    return true;
}

#include "DesktopNotifications.moc"
