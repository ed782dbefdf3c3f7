#pragma once

#include <QJsonObject>
#include <QVariantMap>

namespace standin {
// A row that a query found, or none. To ask for a column that it lacks is a fault.
class Row {
public:
    Row() = default;
    explicit Row(QVariantMap columns) : columns(std::move(columns)) {}
    explicit operator bool() const { return !columns.isEmpty(); }

    QJsonValue operator[](const char* column) const; // as it is stored: for an answer or another query
    QString text(const char* column) const { return value(column).toString(); }
    qint64 number(const char* column) const { return value(column).toLongLong(); }
    double real(const char* column) const { return value(column).toDouble(); }
    bool flag(const char* column) const { return number(column) != 0; }
    QByteArray bytes(const char* column) const { return value(column).toByteArray(); }
    QJsonValue parsed(const char* column) const; // a QJsonObject or QJsonArray that was stored

    QJsonObject json() const; // all columns under their names: "SELECT id AS barId, name AS barName"

private:
    QVariant value(const char* column) const;

    QVariantMap columns;
};

using Rows = QList<Row>;

// The members of both; those of `more` hold.
QJsonObject operator+(const Row& row, const QJsonObject& more);
QJsonObject joined(QJsonObject object, const QJsonObject& more);
}
