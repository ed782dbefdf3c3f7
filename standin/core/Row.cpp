/*
 * Reads a row's columns by name and turns rows into JSON. The typed readers go through value(), so
 * a column that the query didn't select ends in a fault and can't pass for an empty value.
 */
#include "standin/core/Row.h"

#include "standin/core/Refusal.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace standin {
QVariant Row::value(const char* column) const {
    const auto found = columns.find(QString::fromLatin1(column));
    if (found == columns.end())
        fault(QString("no column %1 among (%2)").arg(column, columns.keys().join(", ")));
    return *found;
}

QJsonValue Row::operator[](const char* column) const { return QJsonValue::fromVariant(value(column)); }

// Text that doesn't parse gives an empty object, which answerOnce takes for an entry without
// words.
QJsonValue Row::parsed(const char* column) const {
    const auto document = QJsonDocument::fromJson(bytes(column));
    return document.isArray() ? QJsonValue(document.array()) : QJsonValue(document.object());
}

QJsonObject Row::json() const { return QJsonObject::fromVariantMap(columns); }

QJsonObject operator+(const Row& row, const QJsonObject& more) { return joined(row.json(), more); }

// `object` is a copy, so the caller's own stays as it was.
QJsonObject joined(QJsonObject object, const QJsonObject& more) {
    for (auto member = more.begin(); member != more.end(); ++member)
        object[member.key()] = member.value();
    return object;
}
}
