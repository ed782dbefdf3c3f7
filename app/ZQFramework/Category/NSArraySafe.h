#pragma once

#include "platform/core/Log.h"

#include <QList>

// Lists that answer an empty value (a null Ref, an empty text …) where they have no element.
template <typename T>
T safe_objectAtIndex(const QList<T>& list, qsizetype index) {
    if (index >= 0 && index < list.size()) return list[index];
    if (!list.isEmpty()) LogWarning("overflow %1 of %2", index, list.size());
    return {};
}

template <typename T>
T at_s(const QList<T>& list, qsizetype index) {
    return index < 0 ? T() : safe_objectAtIndex(list, index);
}
