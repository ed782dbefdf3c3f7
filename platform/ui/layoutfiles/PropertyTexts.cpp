/*
 * Turns the text of an attribute into a QVariant of the type that a property has. valueFromText
 * picks a parser by the property's meta type, enumerations first and plain numbers last. The
 * parsers share one convention: an empty optional means that the text does not fit, which is
 * different from an optional that holds an empty value.
 */
#include "platform/ui/layoutfiles/PropertyTexts.h"

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIColor.h"
#include "platform/ui/UIFont.h"
#include "platform/ui/UIGeometry.h"
#include "platform/ui/UIImage.h"
#include "platform/ui/drawing/ImageMap.h"

#include <QMetaProperty>

namespace {
template <typename T>
std::optional<QVariant> boxed(const T& value) {
    return QVariant::fromValue(value);
}

// "left", or a number.
template <typename Enum>
std::optional<QVariant> named(const QString& text, const QStringList& names) {
    // The place in the list becomes the enum's value, so each list must keep the order of its
    // enum: "center", second in its list, gives 1.
    for (qsizetype i = 0; i < names.size(); i++) {
        if (names[i].compare(text, Qt::CaseInsensitive) == 0) return boxed(Enum(i));
    }
    return {};
}

std::optional<QList<double>> numbers(const QString& text, int count) {
    QList<double> result;
    bool isWhole = true;
    for (const QString& part : text.split(',')) {
        bool isNumber = false;
        result << part.trimmed().toDouble(&isNumber);
        isWhole &= isNumber;
    }
    // One bad part or a wrong count rejects the whole text: with a count of 2, "10, 20" passes,
    // but "10" and "10,x" do not.
    if (!isWhole || result.size() != count) return {};
    return result;
}

std::optional<QVariant> truth(const QString& text) {
    if (text == "yes" || text == "true") return QVariant(true);
    if (text == "no" || text == "false") return QVariant(false);
    return {};
}

std::optional<QVariant> number(QMetaType type, const QString& text) {
    bool isNumber = false;
    // Read as a double first, then converted to the property's own type; if either step fails
    // there is no value.
    QVariant value(text.toDouble(&isNumber));
    if (!isNumber || !value.convert(type)) return {};
    return value;
}

// What all names of an enumeration begin with, as "Separator" in SeparatorNone and SeparatorSingleLine.
QString sharedStart(const QMetaEnum& names) {
    QString start = names.key(0);
    for (int i = 1; i < names.keyCount(); i++) {
        const QString key = names.key(i);
        while (!key.startsWith(start))
            start.chop(1);
    }
    // Goes back to where a word begins. StyleDark and StyleDefault share "StyleD", but the rest
    // must start with a capital, so "Style" remains. If the first name is wholly contained in the
    // others, this also cuts into it.
    while (!start.isEmpty() && !QChar(names.key(0)[start.size()]).isUpper())
        start.chop(1);
    // A single name would be shared entirely with itself, so it counts as having no common start.
    return names.keyCount() > 1 ? start : QString();
}

// Finds a name written in full or without its shared start, in any case: "separatornone" and
// "none" both find SeparatorNone. Returns the index of the key, not its value.
int keyNamed(const QMetaEnum& names, const QString& text) {
    const QString start = sharedStart(names);
    for (int index = 0; index < names.keyCount(); index++) {
        const QString name = names.key(index);
        if (name.compare(text, Qt::CaseInsensitive) == 0 ||
            name.mid(start.size()).compare(text, Qt::CaseInsensitive) == 0)
            return index;
    }
    return -1;
}

std::optional<QVariant> enumeration(const QMetaProperty& property, const QString& text) {
    const QMetaEnum names = property.enumerator();
    int value = 0;
    // Flags may be joined, as in "a|b", and their values are combined by or. One unknown name
    // rejects them all.
    for (const QString& part : text.split('|')) {
        const int index = keyNamed(names, part.trimmed());
        if (index < 0) return {};
        value |= names.value(index);
    }
    // Built with the property's meta type, so the variant holds the enumeration itself and not an
    // int.
    return QVariant(property.metaType(), &value);
}

std::optional<QVariant> colorOf(const QString& text) {
    const QColor color = UIColor::colorNamed(text);
    if (!color.isValid()) return {};
    return boxed(color);
}

std::optional<QVariant> fontOf(const QString& text) {
    const UIFont font = UIFont::fontFromText(text);
    if (!font) return {};
    return boxed(font);
}

std::optional<QVariant> imageOf(const QString& text) {
    // Empty text is a valid way to ask for no image; an unknown name instead gives no value at
    // all.
    if (text.isEmpty()) return boxed(UIImage());
    const UIImage image = ImageMap::shared().image(text);
    if (!image) return {};
    return boxed(image);
}

std::optional<QVariant> measures(QMetaType type, const QString& text) {
    if (type == QMetaType::fromType<QPointF>()) {
        if (const auto n = numbers(text, 2)) return boxed(QPointF(n->at(0), n->at(1)));
    } else if (type == QMetaType::fromType<QSizeF>()) {
        if (const auto n = numbers(text, 2)) return boxed(QSizeF(n->at(0), n->at(1)));
    } else if (type == QMetaType::fromType<QRectF>()) {
        // The last branch takes every type not tested before as insets, so the caller must pass
        // only the four types that it checks for.
        if (const auto n = numbers(text, 4)) return boxed(QRectF(n->at(0), n->at(1), n->at(2), n->at(3)));
    } else if (const auto n = numbers(text, 4)) {
        return boxed(makeInsets(n->at(0), n->at(1), n->at(2), n->at(3)));
    }
    return {};
}
}

std::optional<QVariant> valueFromText(const QMetaProperty& property, const QString& text) {
    if (property.isEnumType()) return enumeration(property, text);
    const QMetaType type = property.metaType();
    // XML turns a raw line break in an attribute into a space, so a backslash followed by n stands
    // for one.
    if (type == QMetaType::fromType<QString>()) return QVariant(QString(text).replace("\\n", "\n"));
    if (type == QMetaType::fromType<bool>()) return truth(text);
    if (type == QMetaType::fromType<QColor>()) return colorOf(text);
    if (type == QMetaType::fromType<UIFont>()) return fontOf(text);
    if (type == QMetaType::fromType<UIImage>()) return imageOf(text);
    if (type == QMetaType::fromType<NSAttributedString>()) return boxed(NSAttributedString(text));
    // The parts are not trimmed: "one, two" keeps the space before "two".
    if (type == QMetaType::fromType<QStringList>()) return QVariant(text.split(','));
    if (type == QMetaType::fromType<NSTextAlignment>())
        return named<NSTextAlignment>(text, {"left", "center", "right", "justified", "natural"});
    if (type == QMetaType::fromType<NSLineBreakMode>())
        return named<NSLineBreakMode>(text, {"wordWrapping", "charWrapping", "clipping", "truncatingHead",
                                             "truncatingTail", "truncatingMiddle"});
    if (type == QMetaType::fromType<UIEdgeInsets>() || type == QMetaType::fromType<QPointF>() ||
        type == QMetaType::fromType<QSizeF>() || type == QMetaType::fromType<QRectF>())
        return measures(type, text);
    // Whatever is left must be convertible from a double, such as int or float.
    return number(type, text);
}
