/*
 * Works out from a class's Qt properties and its class infos where in an answer each property is
 * found. allOf() keeps the finished list for each meta object, under a lock that lets readers in
 * side by side.
 */
#include "app/ZQFramework/Network/ModelFields.h"

#include <QHash>
#include <QMetaClassInfo>
#include <QMetaSequence>
#include <QReadWriteLock>
#include <QSequentialIterable>

namespace {
using Fields = QList<ModelField>;

const RefType* elementOf(QMetaType type) {
    // An empty instance is enough, because the element type comes from the description of the
    // container and not from its contents.
    const QVariant value(type);
    if (type.id() == QMetaType::QString || !value.canConvert<QSequentialIterable>()) return nullptr;
    return RefType::of(value.value<QSequentialIterable>().metaContainer().valueMetaType());
}

// What the classes say of a property, the most derived first.
QStringList notesOn(const QMetaObject& modelClass, const char* property) {
    QStringList notes;
    for (const QMetaObject* level = &modelClass; level; level = level->superClass())
        for (int i = level->classInfoOffset(); i < level->classInfoCount(); ++i)
            if (qstrcmp(level->classInfo(i).name(), property) == 0) notes << level->classInfo(i).value();
    return notes;
}

Fields fieldsOf(const QMetaObject& modelClass) {
    Fields fields;
    // Starts behind the properties of Object itself, which belong to no answer.
    for (int i = Object::staticMetaObject.propertyCount(); i < modelClass.propertyCount(); ++i) {
        ModelField field{modelClass.property(i)};
        const QStringList notes = notesOn(modelClass, field.property.name());
        // A "-" at any level takes the property out, even if a derived class gives it a path.
        if (!field.property.isWritable() || notes.contains("-")) continue;
        // The first path wins, so a derived class overrides its ancestors, but a "?" at any level
        // makes the field optional. A note of just "?" leaves the path empty, and the property's
        // name takes its place.
        for (QString path : notes) {
            field.isOptional |= path.endsWith('?');
            path.remove('?');
            if (field.path.isEmpty()) field.path = path;
        }
        if (field.path.isEmpty()) field.path = field.property.name();
        field.model = RefType::of(field.property.metaType());
        field.element = field.model ? nullptr : elementOf(field.property.metaType());
        fields << field;
    }
    return fields;
}
}

bool ModelField::standsNowhere(const QMetaObject& modelClass, const char* property) {
    return notesOn(modelClass, property).contains("-");
}

Fields ModelField::allOf(const QMetaObject& modelClass) {
    static QReadWriteLock lock;
    static QHash<const QMetaObject*, Fields> known;
    {
        QReadLocker reading(&lock);
        if (const auto fields = known.constFind(&modelClass); fields != known.cend()) return *fields;
    }
    QWriteLocker writing(&lock);
    // fieldsOf runs under the write lock and must not come back to allOf, as this lock is not
    // recursive. Two threads that both found nothing store equal lists one after the other.
    return known[&modelClass] = fieldsOf(modelClass);
}
