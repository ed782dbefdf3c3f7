#pragma once

#include "platform/core/Context.h"
#include "platform/core/Subscription.h"

#include <QVariantMap>

#include <functional>
#include <memory>
#include <mutex>

struct Notification {
    QString name;
    QObject* object = nullptr; // who speaks
    QVariantMap userInfo;
};

// Announcements by name. They are delivered at once, on the thread that posts, in the order of subscription.
class NotificationCenter {
public:
    using Callback = std::function<void(const Notification&)>;

    static NotificationCenter& shared();

    // Listens until the observer goes, it is removed, or the subscription is cancelled.
    // With an object only its own notifications are heard; an empty name hears all names.
    Subscription addObserver(const Context& observer, const QString& name, Callback callback,
                             const QObject* object = nullptr);
    void removeObserver(const QObject* observer, const QString& name = {}, const QObject* object = nullptr);

    void post(const QString& name, QObject* object = nullptr, const QVariantMap& userInfo = {});

private:
    struct Entry;
    std::mutex mutex;
    QList<std::shared_ptr<Entry>> entries;
};
