#include "platform/core/Object.h"

#include "platform/core/Log.h"
#include "platform/core/Properties.h"
#include "platform/core/Queue.h"

#include <QCoreApplication>
#include <QHash>
#include <QMetaProperty>
#include <QReadWriteLock>

#include <vector>

namespace {
constexpr int dying = 1 << 30; // a Ref taken and dropped by a destructor must not delete again
}

Object::~Object() {
    const int count = refs.load(std::memory_order_relaxed);
    if (count != dying && count != 1) LogError("An object ends while a Ref still holds it");
}

// Objects of the main thread (screens above all) must also end there, whoever lets go of them last.
void Object::dispose() const {
    refs.store(dying, std::memory_order_relaxed);
    auto* self = const_cast<Object*>(this);
    const auto* application = QCoreApplication::instance();
    if (application && thread() == application->thread() && !onMainThread())
        mainQueue(nullptr, [self] { delete self; });
    else
        delete self;
}

namespace {
std::vector<const Actor*>& closedActors() {
    static auto* actors = new std::vector<const Actor*>; // some are let go of by the program's last line
    return *actors;
}
}

void Actor::dispose() const {
    if (!onMainThread()) return Object::dispose();
    retain(); // for the list
    closedActors().push_back(this);
    const bool isFirst = closedActors().size() == 1;
    if (isFirst && QCoreApplication::instance()) mainQueue(nullptr, [] {}); // there may be no other event
}

void Actor::endClosed() {
    static bool isEnding = false;
    if (std::exchange(isEnding, true)) return;
    std::vector<const Actor*>& closed = closedActors();
    for (size_t next = 0; next < closed.size(); ++next) { // each adds what it alone has held
        const Actor* actor = closed[next];
        if (actor->refs == 1)
            actor->Object::dispose();
        else
            actor->release(); // somebody has taken it up again
    }
    closed.clear();
    isEnding = false;
}

QVariant Object::valueForKey(const QString& key) const {
    const int index = metaObject()->indexOfProperty(key.toUtf8());
    if (index >= 0) return metaObject()->property(index).read(this);
    LogError("%1 has no property %2", className(), key);
    return {};
}

bool Object::setValueForKey(const QVariant& value, const QString& key) {
    const int index = metaObject()->indexOfProperty(key.toUtf8());
    if (index < 0) {
        LogError("%1 has no property %2", className(), key);
        return false;
    }
    const QMetaProperty property = metaObject()->property(index);
    QVariant fitting = value;
    if (property.isWritable() && fitInto(property.metaType(), fitting)) return property.write(this, fitting);
    LogWarning("%1.%2 does not take %3", className(), key, value);
    return false;
}

QVariant Object::valueForKeyPath(const QString& path) const {
    const qsizetype dot = path.indexOf('.');
    return dot < 0 ? valueForKey(path) : valueAtPath(valueForKey(path.left(dot)), path.mid(dot + 1));
}

bool Object::setValueForKeyPath(const QVariant& value, const QString& path) {
    const qsizetype dot = path.lastIndexOf('.');
    if (dot < 0) return setValueForKey(value, path);
    auto* owner = qobject_cast<Object*>(objectIn(valueForKeyPath(path.left(dot))));
    if (owner) return owner->setValueForKey(value, path.mid(dot + 1));
    LogWarning("%1 has no object at %2", className(), path.left(dot));
    return false;
}

void Object::attach(const QByteArray& name, const QVariant& value) {
    value.isValid() ? void(attachments.insert(name, value)) : void(attachments.remove(name));
}

QVariant Object::attached(const QByteArray& name) const { return attachments.value(name); }

namespace {
struct RefTypes {
    QReadWriteLock lock;
    QHash<int, RefType*> byId; // never removed, so pointers into it stay good

    static RefTypes& shared() {
        static auto* types = new RefTypes; // lives as long as the program's last static object
        return *types;
    }
};
}

int RefType::add(QMetaType type, const RefType& description) {
    const int id = type.id();
    QWriteLocker locker(&RefTypes::shared().lock);
    RefType*& entry = RefTypes::shared().byId[id];
    if (!entry) entry = new RefType(description);
    return id;
}

const RefType* RefType::of(QMetaType type) {
    if (!type.isValid()) return nullptr;
    const int id = type.id(); // may register the type, so not under the lock
    QReadLocker locker(&RefTypes::shared().lock);
    return RefTypes::shared().byId.value(id);
}

#include "moc_Object.cpp"
