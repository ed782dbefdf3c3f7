#pragma once

#include "platform/core/Context.h"
#include "platform/core/Subscription.h"

#include <QStringList>

#include <functional>

// Reflection over the declared properties of objects, and values found by key path.

// The value at a path such as "data.media.title", looked up through objects, maps and lists (a number is an
// index; any other key of a list gathers that key of every element). Whatever is absent reads as an invalid
// QVariant.
QVariant valueAtPath(const QVariant& root, const QString& path);
bool containsPath(const QVariant& root, const QString& path); // whether there is something, be it null

// Without a log line: whether the object declares the property, and whether it can be set.
bool hasProperty(const QObject& object, const QString& name);
bool hasSetter(const QObject& object, const QString& name);

// Names in the order of declaration: of this class alone, or of it and its ancestors, most derived first.
QStringList ownProperties(const QMetaObject& objectClass);
QStringList allProperties(const QMetaObject& objectClass);

// Turns a value into a property's type: boxed numbers and texts into scalars, nothing into the type's own
// nothing, lists of objects into typed lists. False, and the value as it was, when the type can't hold it.
bool fitInto(QMetaType type, QVariant& value);

bool isWholeNumber(QMetaType type); // booleans and enumerations are none
bool isFraction(QMetaType type);

// How a value reads as a boolean: numbers other than zero, and texts that begin with 1 to 9, Y or T, are
// true.
bool truthOf(const QVariant& value);

// The object in a value, whichever kind of reference it holds; null when there is none.
QObject* objectIn(const QVariant& value);
template <typename T>
Ref<T> refIn(const QVariant& value) {
    return Ref<T>(qobject_cast<T*>(objectIn(value)));
}

// Calls back with the current value at once and then after every announced set, also of an equal value.
// Along a path every object may be replaced; the callback then follows the new one.
Subscription observe(QObject* object, const QString& keyPath, const Context& observer,
                     std::function<void(const QVariant&)> callback);
