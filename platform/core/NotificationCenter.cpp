/*
 * Keeps subscriptions as shared entries in one list and calls the matching ones when something is
 * posted. The mutex guards the list only: post() copies the matches under it and calls them
 * afterwards, so a callback may itself post, subscribe or unsubscribe. Because such a copy can
 * outlast a removal, entries also carry a flag that is checked before each call. Entries whose
 * observer or object has gone are swept out when the next observer is added.
 */
#include "platform/core/NotificationCenter.h"

#include <atomic>

struct NotificationCenter::Entry {
    Context observer;
    const QObject* observerAddress; // only compared
    QString name;
    // No value means any object, while a null pointer inside means that the object has ended. Such
    // an entry would match a post without an object in hears(), so dead() has to rule it out.
    std::optional<QPointer<QObject>> object;
    Callback callback;
    std::atomic<bool> removed{false};

    bool dead() const { return removed || observer.gone() || (object && object->isNull()); }
    bool hears(const Notification& notification) const {
        return (name.isEmpty() || name == notification.name) && (!object || *object == notification.object);
    }
};

NotificationCenter& NotificationCenter::shared() {
    static auto* center = new NotificationCenter; // objects that end after main() still post
    return *center;
}

Subscription NotificationCenter::addObserver(const Context& observer, const QString& name, Callback callback,
                                             const QObject* object) {
    auto entry = std::make_shared<Entry>();
    entry->observer = observer;
    entry->observerAddress = observer.object();
    entry->name = name;
    entry->callback = std::move(callback);
    if (object) entry->object = const_cast<QObject*>(object);
    QList<std::shared_ptr<Entry>> dropped; // what they hold ends outside of the lock
    {
        std::lock_guard lock(mutex);
        entries.removeIf([&](const auto& old) {
            if (!old->dead()) return false;
            dropped << old;
            return true;
        });
        entries << entry;
    }
    return Subscription([this, entry] {
        // Set before the lock is taken, so that a post already going through its copy skips this
        // entry. The removal below does nothing if the entry has left the list before.
        entry->removed = true;
        std::lock_guard lock(mutex);
        entries.removeOne(entry);
    });
}

void NotificationCenter::removeObserver(const QObject* observer, const QString& name, const QObject* object) {
    QList<std::shared_ptr<Entry>> dropped; // what they hold ends outside of the lock
    // Declared after dropped and so released before it: a captured value whose end cancels a
    // subscription here would otherwise lock the mutex twice.
    std::lock_guard lock(mutex);
    entries.removeIf([&](const auto& entry) {
        const bool named = name.isEmpty() || entry->name == name;
        const bool about = !object || (entry->object && *entry->object == object);
        if (entry->observerAddress != observer || !named || !about) return false;
        entry->removed = true;
        dropped << entry;
        return true;
    });
}

void NotificationCenter::post(const QString& name, QObject* object, const QVariantMap& userInfo) {
    const Notification notification{name, object, userInfo};
    QList<std::shared_ptr<Entry>> listeners;
    {
        std::lock_guard lock(mutex);
        for (const auto& entry : std::as_const(entries))
            if (entry->hears(notification)) listeners << entry;
    }
    for (const auto& listener : listeners)
        if (!listener->dead()) listener->callback(notification);
}
