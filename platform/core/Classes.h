#pragma once

#include "platform/core/Object.h"

#include <QString>

// Classes by name. A class that is made by name says so once, in its .cpp:
// REGISTER_CLASS(BookDetailController) The programs link whole rooms, so the line works also when nothing
// else uses the class.
#define REGISTER_CLASS(Class)                                                                                \
    [[maybe_unused]] static const bool Class##IsRegistered =                                                 \
        Classes::add(&Class::staticMetaObject, [] { return Ref<Object>(make<Class>()); });

namespace Classes {
using Factory = Ref<Object> (*)();

bool add(const QMetaObject* objectClass, Factory factory);
const QMetaObject* named(const QString& name); // null when there is no such class
QList<const QMetaObject*> all();

Ref<Object> make(const QString& name); // null, and logged, when there is no such class

template <typename T>
Ref<T> make(const QString& name) {
    return Ref<T>(qobject_cast<T*>(make(name).get()));
}
}
