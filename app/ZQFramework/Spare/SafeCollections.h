/*
 * Guards changes to lists and dictionaries. The list templates ask isMissing about the object and
 * check the index before they touch the list; otherwise they call reportList with the method's
 * name, a place and a count. The list is then as it was.
 */
#pragma once

#include "app/ZQFramework/Category/SafeCollections.h"
#include "platform/core/Object.h"

// Changes to lists and dictionaries that forgive: what is missing is left out, and a wrong index changes
// nothing.
namespace Safe {
// A variant that holds nullptr is valid to Qt, so it needs its own test. One that holds an empty
// string is not missing.
inline bool isMissing(const QVariant& value) {
    return !value.isValid() || value.typeId() == QMetaType::Nullptr;
}
// Lets the templates below take lists of references as well as lists of variants.
template <typename T>
bool isMissing(const Ref<T>& object) {
    return !object;
}

template <typename T>
void addObject(QList<T>& list, const T& object) {
    if (!isMissing(object)) return list.append(object);
    reportList("safeAddObject", "-1", list.size());
}

template <typename T>
void insertObject(QList<T>& list, qsizetype index, const T& object) {
    // The end is allowed here: in a list of 3, index 3 appends and 4 is reported. A report of "-1"
    // means that the index was right but the object missing.
    const bool isInside = index >= 0 && index <= list.size();
    if (isInside && !isMissing(object))
        list.insert(index, object);
    else
        reportList("safeInsertObject", isInside ? "-1" : QString::number(index), list.size());
}

template <typename T>
void replaceObjectAtIndex(QList<T>& list, qsizetype index, const T& object) {
    // Unlike in insertObject the end is outside, as there is nothing to replace: in a list of 3,
    // index 2 is the last.
    const bool isInside = index >= 0 && index < list.size();
    if (isInside && !isMissing(object))
        list[index] = object;
    else
        reportList("safeReplaceObjectAtIndex", isInside ? "-1" : QString::number(index), list.size());
}

template <typename T>
QList<T> arrayWithObjects(const QList<T>& objects) {
    QList<T> present;
    QStringList places;
    // A missing object's place is the number of objects kept before it: a, nil, nil, b reports
    // "1,1".
    for (const T& object : objects)
        isMissing(object) ? places.append(QString::number(present.size())) : present.append(object);
    if (!places.isEmpty()) reportList("safeArrayWithObjects", places.join(','), objects.size());
    return present;
}

// A null key is a missing one.
void setObject(QVariantMap& dictionary, const QVariant& value, const QString& key);
QVariantMap dictionaryWithObjects(const QList<std::pair<QString, QVariant>>& pairs);
}
