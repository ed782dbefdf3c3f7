/*
 * Calls back with the value at a key path, and again when an object along the path announces a
 * change. deliver() serves both the first call and the notify signals: it walks the path anew
 * through follow(), which moves the connections to the objects now on it. stop() ends this, from
 * the Subscription or when the observer is destroyed.
 */
#include "platform/core/Log.h"
#include "platform/core/Properties.h"

#include <QMetaProperty>

namespace {
// Follows one key path from its root. It belongs to the root and goes with it.
class PropertyObserver : public QObject {
    Q_OBJECT
public:
    PropertyObserver(QObject* root, const QString& keyPath, const Context& observer,
                     std::function<void(const QVariant&)> callback)
        : QObject(root),
          keys(keyPath.split('.')),
          owners(keys.size()),
          observer(observer),
          callback(std::move(callback)) {
        if (observer.object()) connect(observer.object(), &QObject::destroyed, this, &PropertyObserver::stop);
    }

    void stop() {
        // Cleared at once, as deleteLater() leaves the object alive for a while and signals may
        // still arrive.
        callback = nullptr;
        deleteLater();
    }

public slots:
    // listenTo() finds this slot by its name as text, so both must change together.
    void deliver() {
        const QVariant value = follow();
        if (!callback || observer.gone()) return;
        const auto call = callback; // stays whole when it cancels itself
        call(value);
    }

private:
    // Reads the value and listens to every object on the way to it.
    QVariant follow() {
        QVariant value = QVariant::fromValue(parent());
        for (int i = 0; i < keys.size(); ++i) {
            // For media.title, level 0 listens to the root's media and level 1 to the title of the
            // object found there.
            listenTo(objectIn(value), i);
            value = valueAtPath(value, keys[i]);
        }
        return value;
    }

    void listenTo(QObject* owner, int level) {
        // A second connection to the same owner would call back twice for one change.
        if (owners[level] == owner) return;
        if (owners[level]) disconnect(connections[level]);
        owners[level] = owner;
        if (!owner) return;
        const QMetaObject& objectClass = *owner->metaObject();
        const QMetaProperty property =
            objectClass.property(objectClass.indexOfProperty(keys[level].toUtf8()));
        if (!property.isValid()) return;
        if (property.hasNotifySignal())
            connections[level] = connect(owner, property.notifySignal(), this,
                                         metaObject()->method(metaObject()->indexOfSlot("deliver()")));
        else
            LogWarning("%1.%2 does not announce its changes", objectClass.className(), keys[level]);
    }

    QStringList keys;
    // Declared after keys, whose size it takes in the constructor.
    QList<QPointer<QObject>> owners;
    QMap<int, QMetaObject::Connection> connections;
    Context observer;
    std::function<void(const QVariant&)> callback;
};
}

Subscription observe(QObject* object, const QString& keyPath, const Context& observer,
                     std::function<void(const QVariant&)> callback) {
    // Turns null when the root takes the observer with it, so that a later cancel does nothing.
    QPointer<PropertyObserver> link = new PropertyObserver(object, keyPath, observer, std::move(callback));
    link->deliver();
    return Subscription([link] {
        if (link) link->stop();
    });
}

#include "PropertyObserver.moc"
