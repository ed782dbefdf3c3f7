/*
 * Converts between a record's properties and the values of its columns, by their kind. stored
 * reads a property and restore writes one. For records within records both call back into the
 * Database: storing also writes the inner rows, and restoring searches for them by class name and
 * row id.
 */
#include "platform/core/records/RecordValues.h"

#include "platform/core/Properties.h"
#include "platform/core/records/Database.h"

#include <QJsonDocument>
#include <QLocale>

namespace {
QString json(const QVariant& value) {
    return QString::fromUtf8(QJsonDocument::fromVariant(value).toJson(QJsonDocument::Compact));
}

QVariant fromJson(const QVariant& text) {
    return QJsonDocument::fromJson(text.toString().toUtf8()).toVariant();
}

QString storedRecord(Object* record, Database& database, bool anew) {
    if (!record) return {};
    // With anew an insert is tried first, and when it fails, as it does for a key that exists,
    // save replaces the row. The number is read only afterwards, since a new row has none before.
    if (!(anew && database.insert(*record)) && !database.save(*record)) return {};
    return record->className() + ' ' + QString::number(Database::rowId(*record));
}

Ref<Object> restoredRecord(const QString& name, Database& database) {
    const auto* record = RecordClass::named(name.section(' ', 0, 0));
    if (!record) return nullptr;
    // When the row is gone the list is empty, and value(0) gives null.
    return database
        .search(*record->objectClass, Where("rowid = ?", name.section(' ', 1).toLongLong()), {}, 0, 1)
        .value(0);
}
}

QVariant RecordValues::stored(const RecordClass::Column& column, const Object& record, Database& database,
                              bool anew) {
    const QVariant value = column.property.read(&record);
    switch (column.kind) {
    case RecordClass::Fraction:
        if (column.type == "real") return value.toDouble();
        // The fewest digits that read back as the same double, without an exponent: 0.1 gives
        // "0.1".
        return QString::number(value.toDouble(), 'f', QLocale::FloatingPointShortest);
    case RecordClass::Json:
        return json(value);
    case RecordClass::Record:
        return storedRecord(static_cast<Object*>(objectIn(value)), database, anew);
    case RecordClass::RecordList: {
        QVariantList names;
        // A null element keeps its place as an empty name, but restore leaves it out: three
        // elements with one null among them come back as two.
        for (const QVariant& element : value.value<QVariantList>())
            names << storedRecord(static_cast<Object*>(objectIn(element)), database, anew);
        return json(names);
    }
    default:
        return value;
    }
}

void RecordValues::restore(const QMetaProperty& property, const QVariant& value, Object& record,
                           Database& database) {
    QVariant restored = value;
    switch (RecordClass::kindOf(property.metaType())) {
    case RecordClass::Json:
        restored = fromJson(value);
        break;
    case RecordClass::Record:
        restored = value.toString().isEmpty()
                       ? QVariant()
                       : QVariant::fromValue(restoredRecord(value.toString(), database));
        break;
    case RecordClass::RecordList: {
        QVariantList records;
        for (const QVariant& name : fromJson(value).toList())
            if (const auto element = restoredRecord(name.toString(), database))
                records << QVariant::fromValue(element);
        restored = records;
        break;
    }
    default:
        break;
    }
    // What fitInto turns down is not written, so the property keeps the value it had.
    if (fitInto(property.metaType(), restored)) property.write(&record, restored);
}
