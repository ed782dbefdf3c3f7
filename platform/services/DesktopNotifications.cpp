/*
 * Shows notifications through the desktop's D-Bus service and runs an action when one is tapped.
 * show sends its call without blocking. The reply brings the notification's id, under which the
 * action is kept until the desktop signals a tap or the closing. A single receiver listens for
 * both signals.
 */
#include "platform/services/DesktopNotifications.h"

#include "platform/core/Log.h"
#include "platform/core/Object.h"

#include <QCoreApplication>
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

    // By the id that the desktop gave. An entry lasts until its notification is tapped or closed.
    QHash<uint, std::function<void()>> actions;

    Q_SLOT void tapped(uint id, const QString&) {
        // take removes the entry before the action runs, so a second signal for the id finds
        // nothing. The signals may also concern other programs' notifications, whose ids give an
        // empty function.
        if (const auto action = actions.take(id)) action();
    }
    Q_SLOT void closed(uint id) { actions.remove(id); }
};

NotificationTaps& notificationTaps() {
    // The reference is to a heap object that is never deleted, so the receiver isn't destroyed
    // among the other statics when the program ends.
    static const auto& taps = *new Ref(make<NotificationTaps>());
    return *taps;
}
}

void DesktopNotifications::show(const QString& title, const QString& body, const QString& actionTitle,
                                const std::function<void()>& action, const std::function<void()>& notShown) {
    notificationTaps(); // before the first one can be tapped
    QDBusMessage call = QDBusMessage::createMethodCall(notifier, notifierPath, notifier, "Notify");
    // Actions come in pairs of key and title. "default" is the key for a tap on the notification
    // itself.
    const QStringList actions{"default", actionTitle};
    // The types must fit the service's signature, hence the explicit uint; 0 replaces no earlier
    // notification.
    call.setArguments({title, uint(0), "", title, body, actions, QVariantMap(), usualTime});
    auto* watcher = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(call),
                                                QCoreApplication::instance());
    QObject::connect(watcher, &QDBusPendingCallWatcher::finished, watcher, [watcher, action, notShown] {
        const QDBusPendingReply<uint> shown = *watcher;
        // Deleted later, because the watcher is still emitting the signal that runs this function.
        watcher->deleteLater();
        // The id isn't known before this reply, so the action can't be stored any earlier.
        if (!shown.isError()) return void(notificationTaps().actions[shown.value()] = action);
        LogWarning("The desktop shows no notification: %1", shown.error().message());
        if (notShown) notShown();
    });
}

#include "DesktopNotifications.moc"
