/*
 * Fills the properties of a model from the nested maps of a parsed answer, and writes them out
 * again as a dictionary. fill goes through the fields that ModelField::allOf lists, takes the
 * value at each path, converts it and writes it; nested models and lists come back to fill by way
 * of modelIn. The first failure that a field may not have ends the filling. toDictionary uses the
 * names of the properties and not their paths, so its result need not have the shape of the
 * answer.
 */
#include "app/ZQFramework/Network/ZQModel.h"

#include "app/ZQFramework/Network/ModelFields.h"
#include "platform/core/Log.h"
#include "platform/core/Properties.h"

#include <QJsonDocument>
#include <QSequentialIterable>

#include <charconv>

namespace {
Error unusableField(const QString& path, const QString& why) {
    return {"ZQModel", 1, "服务数据有误", path + ' ' + why};
}

bool isNothing(const QVariant& value) {
    return !value.isValid() || value.metaType().id() == QMetaType::Nullptr;
}

// Servers write numbers as texts too, and an empty text for none.
QVariant numberIn(const QString& text) {
    const QByteArray digits = text.trimmed().toLatin1();
    qint64 whole = 0;
    const auto end = std::from_chars(digits.begin(), digits.end(), whole).ptr;
    // Reads whole numbers first, which keeps all digits of large ids that a double would round.
    // "12" gives 12 and an empty text 0. "1.5" stops at the point and "1e3" at the e, so both are
    // read again as fractions, 1.5 and 1000.
    if (end == digits.end() || (*end != '.' && *end != 'e' && *end != 'E')) return whole;
    double fraction = 0;
    std::from_chars(digits.begin(), digits.end(), fraction);
    return fraction;
}

bool isNumber(QMetaType type) { return isWholeNumber(type) || isFraction(type); }

Ref<ZQModel> newModel(ModelClass chosen, const RefType& declared) {
    // The class that the owner has picked from the contents goes before the declared one.
    return chosen ? chosen() : Ref<ZQModel>(qobject_cast<ZQModel*>(declared.make().get()));
}

QVariant modelIn(const QVariant& value, ModelClass chosen, const RefType& declared, Error& error) {
    if (value.typeId() != QMetaType::QVariantMap) {
        error = unusableField({}, "is no dictionary");
        return {};
    }
    const auto model = newModel(chosen, declared);
    // Packed as Ref<Object> whatever the class is; fill hands it to fitInto with the property's
    // own type before writing it.
    return model && model->fill(value.toMap(), &error) ? QVariant::fromValue(Ref<Object>(model)) : QVariant();
}

QVariant modelsIn(const QVariant& value, const ZQModel& owner, const RefType& declared, Error& error) {
    if (value.typeId() != QMetaType::QVariantList) error = unusableField({}, "is no list");
    QVariantList models;
    for (const QVariant& element : value.toList()) {
        const auto chosen = owner.modelClassForElementDictionary(element.toMap());
        models << modelIn(element, chosen, declared, error);
        if (error) {
            // The broken element has been appended already, so size - 1 is its index: if the third
            // fails, the reason begins with "element 2: ".
            error.reason = QStringLiteral("element %1: ").arg(models.size() - 1) + error.reason;
            break;
        }
    }
    return models;
}

QVariant converted(const ModelField& field, const QVariant& value, const ZQModel& owner, Error& error) {
    if (field.model)
        return modelIn(value, owner.modelClassForProperty(field.property.name(), value.toMap()), *field.model,
                       error);
    if (field.element) return modelsIn(value, owner, *field.element, error);
    // Only a text that meets a numeric property is read as a number here. Other values pass
    // unchanged, and fitInto decides about them.
    const bool writesNumber = value.typeId() == QMetaType::QString && isNumber(field.property.metaType());
    return writesNumber ? numberIn(value.toString()) : value;
}

// Invalid for what has no value, which JSON writes as null.
QVariant jsonForm(const QVariant& value) {
    if (RefType::of(value.metaType())) {
        const auto model = refIn<ZQModel>(value);
        return model ? model->toDictionary() : QVariant();
    }
    // A null text becomes JSON's null, while an empty one is written as "".
    if (value.typeId() == QMetaType::QString) return value.toString().isNull() ? QVariant() : value;
    // Bytes go out as one value and are not treated as a list.
    if (value.typeId() == QMetaType::QByteArray || !value.canConvert<QSequentialIterable>()) return value;
    QVariantList elements;
    for (const QVariant& element : value.value<QSequentialIterable>())
        elements << jsonForm(element);
    return elements;
}
}

bool ZQModel::fill(const QVariantMap& dictionary, Error* error) {
    for (const ModelField& field : ModelField::allOf(*metaObject())) {
        // "@self" is for a record whose keys stand among those of its owner.
        const QVariant value = field.path == "@self" ? dictionary : valueAtPath(dictionary, field.path);
        // A key that is absent and one that holds null are treated alike.
        Error failure = isNothing(value) ? unusableField({}, "is missing") : Error();
        if (!failure) {
            QVariant fitting = converted(field, value, *this, failure);
            if (!failure && fitInto(field.property.metaType(), fitting))
                field.property.write(this, fitting);
            else if (!failure)
                failure = unusableField({}, "makes no " + QString(field.property.typeName()));
        }
        // A list with a broken element must not look like an empty one.
        const bool isBrokenList = field.element && value.typeId() == QMetaType::QVariantList;
        // A failure in an optional field is dropped, and the property keeps the value it had.
        // requiresProperty lets the model insist on it all the same. So an optional list may be
        // null, but not hold an element that can't be filled.
        const bool mayStayUnset =
            field.isOptional && !isBrokenList && !requiresProperty(field.property.name());
        if (!failure || mayStayUnset) continue;
        // Each level puts its class and path in front, as in "Order, items: element 2: Item, id:
        // is missing". The trimming removes the blank that unusableField leaves before the reason
        // when its path is empty.
        failure.reason = className() + ", " + field.path + ": " + failure.reason.trimmed();
        if (error) *error = failure;
        // The fields before this one have been written already, so after false the model is half
        // filled and should not be used.
        return false;
    }
    return true;
}

QVariantMap ZQModel::toDictionary() const {
    QVariantMap dictionary;
    // Takes in read-only properties as well, though fill passes over them.
    for (int i = Object::staticMetaObject.propertyCount(); i < metaObject()->propertyCount(); ++i) {
        const QMetaProperty property = metaObject()->property(i);
        if (ModelField::standsNowhere(*metaObject(), property.name())) continue;
        dictionary[property.name()] = jsonForm(property.read(this));
    }
    return dictionary;
}

QString ZQModel::toJSONString() const {
    return QString::fromUtf8(QJsonDocument::fromVariant(toDictionary()).toJson(QJsonDocument::Compact));
}

QVariant ZQModel::valueInAnswer(const QMetaObject& modelClass, const char* property,
                                const QVariantMap& answer) {
    // Needs no filled model, so a status can be read from an answer that lacks everything else. A
    // property that allOf leaves out gives an invalid value.
    for (const ModelField& field : ModelField::allOf(modelClass))
        if (qstrcmp(field.property.name(), property) == 0) return valueAtPath(answer, field.path);
    return {};
}

// A null class leaves newModel with the declared type.
ModelClass ZQModel::modelClassForProperty(const QString&, const QVariantMap&) const { return nullptr; }
ModelClass ZQModel::modelClassForElementDictionary(const QVariantMap&) const { return nullptr; }

#include "moc_ZQModel.cpp"
