/*
 * Checks the parameters a screen was given against those it declares, and copies the fitting ones
 * onto its properties. The parameters travel as an attachment of the object: setParams() stores
 * them, validObject() reads them back and compares each with its Scheme through accepts(). Type
 * names are the phone's, so they are matched by name to Qt's value types first and to real classes
 * last.
 */
#include "app/ZQFramework/Route/Scheme.h"

#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/Properties.h"

#include <QSet>

namespace {
const QSet<QString> numbers{"char",   "unsigned", "short",     "int",        "long",    "float",
                            "double", "BOOL",     "NSInteger", "NSUInteger", "NSNumber"};
const QSet<QString> structures{"CGPoint",           "CGVector",     "CGSize",  "CGRect",
                               "CGAffineTransform", "UIEdgeInsets", "UIOffset"};

bool isNumber(QMetaType type) {
    return type.id() == QMetaType::Bool || isWholeNumber(type) || isFraction(type);
}

// The phone's classes of plain data are values here.
std::optional<bool> fitsDataClass(const QString& name, const QVariant& value) {
    const auto holds = [&](auto... types) { return ((value.typeId() == types) || ...); };
    if (name == "NSString" || name == "NSMutableString") return holds(QMetaType::QString);
    // Texts and bytes are excluded by name, whatever they could be converted to.
    if (name == "NSArray" || name == "NSMutableArray")
        return value.canConvert<QVariantList>() && !holds(QMetaType::QString, QMetaType::QByteArray);
    if (name == "NSDictionary" || name == "NSMutableDictionary") return holds(QMetaType::QVariantMap);
    if (name == "NSDate") return holds(QMetaType::QDateTime);
    if (name == "NSData") return holds(QMetaType::QByteArray);
    if (name == "NSURL") return holds(QMetaType::QUrl);
    // No answer, unlike false, means that the name isn't one of plain data, and accepts() goes on
    // to compare classes.
    return std::nullopt;
}

void promptUsage(const Object& object, const Schemes& schemes) {
    QString usage;
    for (auto scheme = schemes.begin(); scheme != schemes.end(); ++scheme)
        usage += QString(scheme->optional ? " [%1:%2]" : " %1:%2").arg(scheme.key(), scheme->paramClass);
    LogInfo("Usage:%1 %2", object.className(), usage);
}

void setParameter(Object& object, const QString& name, const QVariant& value) {
    const QString property = Scheme::propertyNameFromParamName(name);
    // A missing setter is only logged and doesn't make the parameters invalid; the screen can
    // still read the value through params().
    if (hasSetter(object, property))
        object.setValueForKey(value, property);
    else
        LogInfo("%1 miss property %2", object.className(), property);
}

// Goes through all of them, so that every parameter that fits is set.
bool checkAndSet(Object& object, const QVariantMap& values, const Schemes& schemes) {
    bool valid = true;
    for (auto scheme = schemes.begin(); scheme != schemes.end(); ++scheme) {
        const QVariant value = values.value(scheme.key());
        // A value of the wrong type fails the check even where the parameter is optional; optional
        // only excuses its absence.
        if (value.isValid() && !scheme->accepts(value)) {
            LogError("%1 expect %2", scheme.key(), scheme->paramClass);
            valid = false;
        } else if (value.isValid()) {
            setParameter(object, scheme.key(), value);
        } else if (!scheme->optional) {
            LogError("miss %1", scheme.key());
            valid = false;
        }
    }
    return valid;
}
}

bool Scheme::accepts(const QVariant& value) const {
    // Also covers names with a protocol, such as "id<NSCopying>".
    if (paramClass.startsWith("id")) return true;
    if (numbers.contains(paramClass)) return isNumber(value.metaType());
    // Turns away numbers, objects and texts, without comparing which structure is held. value()
    // can't throw, since "NSString" always gets an answer.
    if (structures.contains(paramClass))
        return !isNumber(value.metaType()) && !objectIn(value) && !fitsDataClass("NSString", value).value();
    if (const auto fits = fitsDataClass(paramClass, value)) return *fits;
    const QObject* object = objectIn(value);
    if (object && object->inherits(paramClass.toLatin1())) return true;
    // Nothing has matched by now; the warning tells a class name that doesn't exist from a value
    // of another class.
    if (!Classes::named(paramClass)) LogWarning("%1 not exist", paramClass);
    return false;
}

bool Scheme::validObject(Object& object) {
    const auto* routable = dynamic_cast<const Routable*>(&object);
    if (!routable) {
        LogInfo("%1 not conform to Scheme", object.className());
        return true;
    }
    const Schemes schemes = routable->schemes();
    if (schemes.isEmpty()) return true;
    const Params given = params(object);
    // No parameters at all fail here even if all declared ones are optional, whereas an empty
    // dictionary passes in that case.
    if (!given) LogError("params for %1 not a NSDictionary", object.className());
    if (given && checkAndSet(object, given.map(), schemes)) return true;
    promptUsage(object, schemes);
    return false;
}

void Scheme::applyParams(const Params& params, Object& object) {
    // Must come first, since validObject() reads the attached parameters. Its verdict is dropped
    // on purpose of use: the object keeps whatever fitted.
    setParams(object, params);
    validObject(object);
}

QString Scheme::propertyNameFromParamName(const QString& name) {
    QString property;
    // Skipping empty pieces keeps piece[0] within the text: "media--id:" gives "media" and "id:",
    // and so "mediaId" once the colon is gone.
    for (QString piece : name.split('-', Qt::SkipEmptyParts)) {
        if (!property.isEmpty()) piece[0] = piece[0].toUpper();
        property += piece;
    }
    return property.remove(':');
}

Params params(const Object& object) {
    const QVariant values = object.attached("params");
    return values.isValid() ? Params(values.toMap()) : Params(nullptr);
}

void setParams(Object& object, const Params& params) {
    // Null parameters are attached as an invalid QVariant, which params() reads back as null and
    // not as an empty dictionary.
    object.attach("params", params ? QVariant(params.map()) : QVariant());
}
