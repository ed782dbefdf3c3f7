/*
 * Maps class names to their meta objects and factories. REGISTER_CLASS lines fill the table during
 * static initialisation; lookups then read it without a lock, so nothing may be added once other
 * threads use it.
 */
#include "platform/core/Classes.h"

#include "platform/core/Log.h"

#include <QHash>

namespace {
struct Entry {
    const QMetaObject* objectClass;
    Classes::Factory factory;
};

// Filled before main() starts and only read afterwards.
QHash<QString, Entry>& registry() {
    // Made on first use, so add() works in whatever order the .cpp files are initialised.
    static QHash<QString, Entry> classes;
    return classes;
}
}

bool Classes::add(const QMetaObject* objectClass, Factory factory) {
    // A second class of the same name replaces the first.
    registry().insert(QString::fromLatin1(objectClass->className()), {objectClass, factory});
    return true;
}

const QMetaObject* Classes::named(const QString& name) {
    const auto entry = registry().constFind(name);
    return entry == registry().constEnd() ? nullptr : entry->objectClass;
}

QList<const QMetaObject*> Classes::all() {
    QList<const QMetaObject*> classes;
    for (const Entry& entry : std::as_const(registry()))
        classes << entry.objectClass;
    return classes;
}

Ref<Object> Classes::make(const QString& name) {
    const auto entry = registry().constFind(name);
    if (entry != registry().constEnd()) return entry->factory();
    LogError("there is no class %1", name);
    return nullptr;
}
