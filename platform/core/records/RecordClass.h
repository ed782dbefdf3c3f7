#pragma once

#include "platform/core/records/RecordType.h"

#include <QHash>
#include <QMetaProperty>

// What a database knows of a class of records.
class RecordClass {
public:
    enum Kind { Whole, Fraction, Text, Bytes, Json, Record, RecordList };
    struct Column {
        QString name;
        QMetaProperty property;
        Kind kind;
        QString type; // as SQL names it
    };

    // Null, and logged, when the class never said how it is kept.
    static const RecordClass* of(const QMetaObject& objectClass);
    static const RecordClass* named(const QString& name);

    RecordClass(const QMetaObject& objectClass, RecordType::Factory factory, const RecordType& type);

    QString name() const { return QString::fromLatin1(objectClass->className()); }
    QString table() const;
    QString tableDefinition() const; // columns and keys, as in CREATE TABLE
    bool numbersItself() const;      // a single integer key: 0 there asks for the next number

    static Kind kindOf(QMetaType type);

    const QMetaObject* objectClass;
    RecordType::Factory make;
    RecordType type;
    QList<Column> columns;
    QList<Column> key;
    QHash<QString, QMetaProperty> properties; // all that can be set, by their names in lower case
};
