#pragma once

#include <QVariantMap>

// Lists that forgive: a wrong index reads as nothing. Every such misuse is reported, for it is a mistake
// somewhere.
namespace Safe {
void report(const QString& event, QVariantMap misuse); // tells also from where the caller was called
void reportList(const QString& method, const QString& index, qsizetype count);

template <typename T>
T objectAtIndex(const QList<T>& list, qsizetype index) {
    if (index >= 0 && index < list.size()) return list[index];
    reportList("objectAtIndex", QString::number(index), list.size());
    return {};
}
}
