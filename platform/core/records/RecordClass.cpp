/*
 * Keeps a registry of the classes that can be stored and works out which of their properties
 * become columns, of what SQL type, and which form the key. RecordType::add enters a factory and a
 * RecordType before main(). The first RecordClass::of for a class resolves that entry under the
 * registry's lock, and later calls answer with the same object. The table's definition is built
 * from it, while kindOf gives the kinds by which RecordValues converts.
 */
#include "platform/core/records/RecordClass.h"

#include "platform/core/Log.h"
#include "platform/core/Properties.h"
#include "platform/core/records/SQLite.h"

#include <QMetaSequence>
#include <QSequentialIterable>

#include <mutex>

namespace {
// Classes register before main(); their columns are looked up when they are first used.
struct Registry {
    struct Entry {
        RecordType::Factory factory;
        RecordType type;
        std::unique_ptr<RecordClass> resolved;
    };
    std::mutex mutex;
    QHash<const QMetaObject*, std::shared_ptr<Entry>> entries;

    static Registry& shared() {
        // Made on first use, so that classes can register from any .cpp in any order, and never
        // deleted, so that it outlasts other static objects.
        static auto* registry = new Registry;
        return *registry;
    }
};

QString sqlType(RecordClass::Kind kind, bool realNumbers) {
    switch (kind) {
    case RecordClass::Whole:
        return "integer";
    case RecordClass::Fraction:
        // RecordValues::stored compares the column's type with "real" to choose between a number
        // and decimal text.
        return realNumbers ? "real" : "text";
    case RecordClass::Bytes:
        return "blob";
    default:
        return "text";
    }
}
}

bool RecordType::add(const QMetaObject* recordClass, Factory factory, const RecordType& type) {
    auto& registry = Registry::shared();
    std::lock_guard lock(registry.mutex);
    registry.entries[recordClass] =
        std::make_shared<Registry::Entry>(Registry::Entry{factory, type, nullptr});
    return true;
}

const RecordClass* RecordClass::of(const QMetaObject& objectClass) {
    auto& registry = Registry::shared();
    std::lock_guard lock(registry.mutex);
    const auto entry = registry.entries.value(&objectClass);
    if (!entry) {
        LogError("%1 does not say how it is kept in a database", objectClass.className());
        return nullptr;
    }
    if (entry->resolved) return entry->resolved.get();
    RecordType type = entry->type;
    // A class that shares an ancestor's table takes over all that the ancestor says, then gets
    // back its own like, which the assignment overwrote. Without it the constructor would look for
    // columns in the class itself.
    if (const auto ancestor = registry.entries.value(type.like)) {
        const QMetaObject* like = type.like;
        type = ancestor->type;
        type.like = like;
    }
    entry->resolved = std::make_unique<RecordClass>(objectClass, entry->factory, type);
    return entry->resolved.get();
}

const RecordClass* RecordClass::named(const QString& name) {
    const QMetaObject* found = nullptr;
    {
        // The lock ends with this block because of() takes the same mutex, which one thread can't
        // lock twice.
        auto& registry = Registry::shared();
        std::lock_guard lock(registry.mutex);
        for (auto [objectClass, entry] : registry.entries.asKeyValueRange())
            if (name == QLatin1String(objectClass->className())) found = objectClass;
    }
    return found ? of(*found) : nullptr;
}

RecordClass::RecordClass(const QMetaObject& objectClass, RecordType::Factory factory, const RecordType& type)
    : objectClass(&objectClass), make(factory), type(type) {
    const QMetaObject& declaring = type.like ? *type.like : objectClass;
    for (int i = declaring.propertyOffset(); i < declaring.propertyCount(); ++i) {
        const QMetaProperty property = declaring.property(i);
        const QString name = property.name();
        if (!property.isWritable() || name == "rowid" || type.leftOut.contains(name)) continue;
        const Kind kind = kindOf(property.metaType());
        columns << Column{name, property, kind, sqlType(kind, type.realNumbers)};
    }
    // The key follows the order of type.key, and a name that is no column is passed over.
    for (const QString& name : type.key)
        for (const Column& column : columns)
            if (column.name == name) key << column;
    for (int i = Object::staticMetaObject.propertyCount(); i < objectClass.propertyCount(); ++i)
        if (const auto property = objectClass.property(i); property.isWritable())
            properties[QString(property.name()).toLower()] = property;
}

QString RecordClass::table() const {
    if (type.currentTable) return type.currentTable();
    return !type.table.isEmpty() ? type.table
                                 : QString(type.like ? type.like->className() : objectClass->className());
}

QString RecordClass::tableDefinition() const {
    QStringList parts;
    for (const Column& column : columns) {
        // SQLite takes autoincrement only on a single integer primary key, so that key is declared
        // with its column, as in "_id" integer primary key autoincrement. Other keys get a clause
        // of their own below.
        const bool isKey = numbersItself() && column.name == key[0].name;
        parts << quotedName(column.name) + ' ' + column.type + (isKey ? " primary key autoincrement" : "");
    }
    if (!key.isEmpty() && !numbersItself()) {
        QStringList names;
        for (const Column& column : key)
            names << quotedName(column.name);
        parts << "primary key (" + names.join(", ") + ')';
    }
    return parts.join(", ");
}

bool RecordClass::numbersItself() const { return key.size() == 1 && key[0].kind == Whole; }

RecordClass::Kind RecordClass::kindOf(QMetaType type) {
    if (RefType::of(type)) return Record;
    if (isFraction(type)) return Fraction;
    if (isWholeNumber(type) || type.flags().testFlag(QMetaType::IsEnumeration)) return Whole;
    switch (type.id()) {
    case QMetaType::Bool:
        return Whole;
    case QMetaType::QString:
        return Text;
    case QMetaType::QByteArray:
        return Bytes;
    case QMetaType::QVariantMap:
        return Json;
    default:
        break;
    }
    // An empty value of the type tells whether it can be walked as a sequence, and its container
    // knows the element type even without elements: a QStringList is Json, a list of Ref is a
    // RecordList, and what is no sequence is Text.
    const QVariant value(type);
    if (!value.canConvert<QSequentialIterable>()) return Text;
    const auto list = value.value<QSequentialIterable>();
    return RefType::of(list.metaContainer().valueMetaType()) ? RecordList : Json;
}
