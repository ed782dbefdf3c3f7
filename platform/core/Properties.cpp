/*
 * Reads values out of objects, maps and lists by key path, and turns loose values into the types
 * of properties. A path goes key by key through valueAtKey, which looks for an object first and
 * then tries maps and lists. The other way, fitInto picks a conversion by the target type, and
 * comes back to itself through setList for the elements of a list.
 */
#include "platform/core/Properties.h"

#include "platform/core/Log.h"

#include <QMetaProperty>
#include <QMetaSequence>
#include <QSequentialIterable>

#include <cmath>

namespace {
bool isNothing(const QVariant& value) {
    return !value.isValid() || value.metaType().id() == QMetaType::Nullptr;
}

bool isMap(const QVariant& value) { return value.typeId() == QMetaType::QVariantMap; }

// Texts and bytes count as single values, whatever could be iterated over in them.
bool isList(const QVariant& value) {
    const int type = value.typeId();
    return type != QMetaType::QString && type != QMetaType::QByteArray &&
           value.canConvert<QSequentialIterable>();
}

QVariant propertyOf(QObject& owner, const QString& key) {
    if (auto* object = qobject_cast<Object*>(&owner)) return object->valueForKey(key);
    return owner.property(key.toUtf8());
}

QVariant valueAtKey(const QVariant& owner, const QString& key) {
    if (auto* object = objectIn(owner)) return propertyOf(*object, key);
    if (isMap(owner)) return owner.toMap().value(key);
    if (isList(owner)) {
        const auto elements = owner.value<QVariantList>();
        bool isIndex = false;
        const int index = key.toInt(&isIndex);
        // An index outside of the list gives an invalid value. With two maps in the list, the key
        // 1 gives the second map, and the key title a list of both titles.
        if (isIndex) return elements.value(index);
        // An element without the key leaves an invalid entry, so the places still match those of
        // the list.
        QVariantList gathered;
        for (const QVariant& element : elements)
            gathered << valueAtKey(element, key);
        return gathered;
    }
    // Nothing, or an empty reference of a RefType, ends a path quietly; a number in the middle of
    // one is logged.
    if (!isNothing(owner) && !RefType::of(owner.metaType()))
        LogWarning("a %1 has no value for the key %2", owner.typeName(), key);
    return {};
}

QStringList propertyNames(const QMetaObject& objectClass) {
    QStringList names;
    for (int i = objectClass.propertyOffset(); i < objectClass.propertyCount(); ++i)
        names << QString::fromLatin1(objectClass.property(i).name());
    return names;
}

bool setObject(QMetaType type, QVariant& value) {
    QObject* object = objectIn(value);
    if (!object) return false;
    if (const RefType* ref = RefType::of(type)) {
        // Must come before the cast below, which checks nothing itself.
        if (!object->metaObject()->inherits(ref->objectClass)) return false;
        QVariant fitting(type);
        ref->set(fitting.data(), static_cast<Object*>(object));
        value = fitting;
        return true;
    }
    if (!type.metaObject() || !object->metaObject()->inherits(type.metaObject())) return false;
    value = QVariant(type, &object);
    return true;
}

// Fills a new list and replaces the value at the end, so that an element that doesn't fit leaves
// the value as it was. For a list of whole numbers, the texts 1 and 2 become numbers, while 1 and
// x fail together.
bool setList(QMetaType type, QVariant& value) {
    QVariant list(type);
    auto target = list.view<QSequentialIterable>();
    const QMetaType elementType = target.metaContainer().valueMetaType();
    for (QVariant element : value.value<QVariantList>()) {
        if (!fitInto(elementType, element)) return false;
        target.addValue(element);
    }
    value = list;
    return true;
}
}

bool isWholeNumber(QMetaType type) {
    switch (type.id()) {
    case QMetaType::Int:
    case QMetaType::UInt:
    case QMetaType::Long:
    case QMetaType::ULong:
    case QMetaType::LongLong:
    case QMetaType::ULongLong:
    case QMetaType::Short:
    case QMetaType::UShort:
    case QMetaType::Char:
    case QMetaType::SChar:
    case QMetaType::UChar:
        return true;
    default:
        return false;
    }
}

bool isFraction(QMetaType type) { return type.id() == QMetaType::Double || type.id() == QMetaType::Float; }

QVariant valueAtPath(const QVariant& root, const QString& path) {
    QVariant value = root;
    for (const QString& key : path.split('.'))
        value = valueAtKey(value, key);
    return value;
}

// Asks the owner for its last key, since a null entry in a map would read like an absent one. For
// data.media.title the owner is data.media and the key is title.
bool containsPath(const QVariant& root, const QString& path) {
    const qsizetype dot = path.lastIndexOf('.');
    const QVariant owner = dot < 0 ? root : valueAtPath(root, path.left(dot));
    const QString key = path.mid(dot + 1);
    if (auto* object = objectIn(owner)) return hasProperty(*object, key);
    return isMap(owner) ? owner.toMap().contains(key) : valueAtKey(owner, key).isValid();
}

bool hasProperty(const QObject& object, const QString& name) {
    return object.metaObject()->indexOfProperty(name.toUtf8()) >= 0;
}

bool hasSetter(const QObject& object, const QString& name) {
    const int index = object.metaObject()->indexOfProperty(name.toUtf8());
    return index >= 0 && object.metaObject()->property(index).isWritable();
}

QStringList ownProperties(const QMetaObject& objectClass) { return propertyNames(objectClass); }

QStringList allProperties(const QMetaObject& objectClass) {
    QStringList names;
    // Ends before QObject, so objectName isn't listed.
    for (const QMetaObject* level = &objectClass; level && level != &QObject::staticMetaObject;
         level = level->superClass())
        names << propertyNames(*level);
    return names;
}

bool fitInto(QMetaType type, QVariant& value) {
    if (value.metaType() == type || type.id() == QMetaType::QVariant) return true;
    if (isNothing(value)) {
        value = QVariant(type);
        return true;
    }
    if (RefType::of(type) || type.flags().testFlag(QMetaType::PointerToQObject))
        return setObject(type, value);
    if (type.id() == QMetaType::Bool && value.typeId() == QMetaType::QString) {
        // Qt's own conversion would take the text "no" for true.
        value = truthOf(value);
        return true;
    }
    // Cuts the fraction off where QVariant would round: 2.7 becomes 2 and not 3.
    if (isFraction(value.metaType()) && isWholeNumber(type)) value = qint64(std::trunc(value.toDouble()));
    if (isList(value) && isList(QVariant(type))) return setList(type, value);
    // Converts a copy, as a failed convert() clears the variant it is called on.
    QVariant fitting = value;
    if (!fitting.convert(type)) return false;
    value = fitting;
    return true;
}

bool truthOf(const QVariant& value) {
    if (value.typeId() != QMetaType::QString) return value.toBool();
    const QString text = value.toString();
    // The first character decides, so the texts -1 and 0.5 are false.
    return !text.isEmpty() && QStringLiteral("123456789YyTt").contains(text[0]);
}

QObject* objectIn(const QVariant& value) {
    if (const RefType* ref = RefType::of(value.metaType())) return ref->get(value.constData());
    return value.metaType().flags().testFlag(QMetaType::PointerToQObject) ? value.value<QObject*>() : nullptr;
}
