#pragma once

#include "platform/core/Properties.h"

// The object when it is of the class or of one derived from it, else null: cast<EBookModel>(model)
template <typename T>
Ref<T> cast(QObject* object) {
    return Ref<T>(qobject_cast<T*>(object));
}
template <typename T, typename U>
Ref<T> cast(const Ref<U>& object) {
    return cast<T>(object.get());
}
template <typename T>
Ref<T> cast(const QVariant& value) {
    return refIn<T>(value);
}

// Copies all properties, or those that the object's own class declares, to one that has the same.
inline void copyPropertyValueToObject(const Object& object, Object& target) {
    for (const QString& name : allProperties(*object.metaObject()))
        target.setValueForKey(object.valueForKey(name), name);
}
inline void copyPropertyValueInCurrentLevelToObject(const Object& object, Object& target) {
    for (const QString& name : ownProperties(*object.metaObject()))
        target.setValueForKey(object.valueForKey(name), name);
}
