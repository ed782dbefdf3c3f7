/*
 * Parses binding templates, looks up their values in a model and writes these into the text. A
 * template is cut at its semicolons into items, each item with placeholders becomes a property,
 * and parseTemplate then fills the placeholders with the model's values. Callers either put them
 * into the text, plain or attributed, or take a raw value. Placeholders are kept from the last to
 * the first, and the replacing functions rely on that order. Parsed plain templates are shared
 * through a cache, which holds no model values.
 */
#include "app/ZQ50UI/Bind/UIBProperty.h"

#include "platform/core/Properties.h"
#include "platform/ui/UIFont.h"

#include <QHash>

namespace {
const QString face = "FZLTHK--GBK1-0";

QString textOf(const QVariant& content) {
    // The attributed string's characters have the same positions as its plain text, so ranges
    // found in the one hold in the other.
    if (content.metaType() == QMetaType::fromType<NSAttributedString>())
        return content.value<NSAttributedString>().string();
    return content.toString();
}

// What stands between two braces: a key path, and maybe a comma and the decimals.
UIBPlaceHolder placeHolder(const QString& inner, NSRange range) {
    const QStringList parts = inner.split(',');
    // Without exactly one comma, all that stands between the braces is the key path and the scale
    // stays 0.
    if (parts.size() != 2) return {inner, range, 0, {}};
    int digits = 0;
    const QString number = parts[1].trimmed();
    // Reads a sign and the digits after it, and stops at the first other character: " 2f" gives 2.
    // Text without a leading number gives 0.
    while (digits < number.size() &&
           (number[digits].isDigit() || (digits == 0 && QString("+-").contains(number[0]))))
        digits++;
    return {parts[0].trimmed(), range, number.left(digits).toInt(), {}};
}

// "hidden={isFree}" binds hidden; what names no property binds the default one.
QString propertyNameIn(const QString& item) {
    // With no equals sign, or with two or more, the item goes to the default property. The name is
    // taken as written, spaces included.
    return item.count('=') == 1 ? item.left(item.indexOf('=')) : UIBTemplate::defaultProperty;
}

void bind(QMap<QString, UIBProperty>& properties, const QVariant& item) {
    const QString text = textOf(item);
    const QList<UIBPlaceHolder> placeholders = UIBTemplate::placeholdsInProperty(text);
    // An item without placeholders is dropped, so a fixed text leaves its view alone. A second
    // item for the same property replaces the first.
    if (!placeholders.isEmpty()) properties[propertyNameIn(text)] = {item, placeholders};
}

}

// In "{price,2}元" the brace opens at 0 and closes at 8: inner is "price,2" and the range is {0,
// 9}. The range counts from the start of the item, so a prefix such as "hidden=" shifts it.
QList<UIBPlaceHolder> UIBTemplate::placeholdsInProperty(const QString& item) {
    QList<UIBPlaceHolder> found;
    for (qsizetype open = item.indexOf('{'); open >= 0;) {
        qsizetype close = item.indexOf('}', open);
        // A brace that is never closed reaches to the end of the text; the minimum below then
        // keeps the range from running past it.
        if (close < 0) close = item.size();
        QString inner = item.sliced(open + 1, close - open - 1);
        while (!inner.isEmpty() && inner[0].isSpace())
            inner.remove(0, 1);
        const qsizetype end = std::min(close + 1, item.size());
        // Empty braces are no placeholder and stay in the text as they are. Prepending puts the
        // last placeholder first.
        if (!inner.isEmpty()) found.prepend(placeHolder(inner, {open, end - open}));
        open = item.indexOf('{', end);
    }
    return found;
}

QMap<QString, UIBProperty> UIBTemplate::placeholdersForProperties(const QVariant& content) {
    QMap<QString, UIBProperty> properties;
    // An attributed text is one item, whatever semicolons it has, and does not go through the
    // cache, whose key is the plain text alone.
    if (content.metaType() == QMetaType::fromType<NSAttributedString>()) {
        bind(properties, content);
        return properties;
    }
    static QHash<QString, QMap<QString, UIBProperty>>
        parsed; // cells bring the same few texts again and again
    const QString text = content.toString();
    const auto known = parsed.constFind(text);
    if (known != parsed.constEnd()) return *known;
    for (const QString& item : text.split(';', Qt::SkipEmptyParts))
        bind(properties, item);
    parsed[text] = properties;
    return properties;
}

QMap<QString, UIBProperty> UIBTemplate::parseTemplate(const QVariant& content, const QVariant& model) {
    // This is a copy, so the values written below do not reach the cached template, and cells with
    // the same text don't see each other's values.
    QMap<QString, UIBProperty> properties = placeholdersForProperties(content);
    for (UIBProperty& property : properties) {
        for (UIBPlaceHolder& placeholder : property.placeholders)
            placeholder.value = valueAtPath(model, placeholder.keypath);
    }
    return properties;
}

QString UIBTemplate::stringValueForPlaceholder(const UIBPlaceHolder& placeholder) {
    // A boolean is written as 1 or 0, where toString would give "true" or "false".
    if (placeholder.value.typeId() == QMetaType::Bool) return QString::number(placeholder.value.toInt());
    if (!isFraction(placeholder.value.metaType())) return placeholder.value.toString();
    // A scale of 0 or less means two decimals: 12.5 shows as "12.50" for {price} and as "12.5" for
    // {price,1}. Whole numbers have left above, so a scale has no effect on them.
    return QString::number(placeholder.value.toDouble(), 'f', placeholder.scale > 0 ? placeholder.scale : 2);
}

QString UIBTemplate::stringWithPlaceholders(const QList<UIBPlaceHolder>& placeholders,
                                            const QString& content) {
    QString text = content;
    // The ranges belong to the untouched template. In "{a}和{b}" the one at 4 is replaced before
    // the one at 0; the other way round, a value longer or shorter than "{a}" would move "{b}"
    // away from its range.
    for (const UIBPlaceHolder& placeholder : placeholders)
        text.replace(placeholder.range.location, placeholder.range.length,
                     stringValueForPlaceholder(placeholder));
    return text;
}

NSAttributedString UIBTemplate::attributeStringWithPlaceholders(const QList<UIBPlaceHolder>& placeholders,
                                                                const NSAttributedString& content) {
    NSAttributedString text = content;
    // Fonts come before the values, because the ranges of the runs are those of the template too.
    // Each differing font gives way to the common face in its own size; a run without a font is
    // left alone.
    for (const auto& run : content.runs()) {
        const auto font = run.attributes.value(NSFontAttributeName).value<UIFont>();
        if (font && font.fontName() != face)
            text.addAttribute(NSFontAttributeName,
                              QVariant::fromValue(UIFont::fontWithName(face, font.pointSize())), run.range);
    }
    for (const UIBPlaceHolder& placeholder : placeholders)
        text.replaceCharacters(placeholder.range, stringValueForPlaceholder(placeholder));
    return text;
}

// The value keeps its type, which matters for properties that are no text. Without placeholders
// the result is an invalid QVariant.
QVariant UIBTemplate::valueWithPlaceholders(const QList<UIBPlaceHolder>& placeholders) {
    return placeholders.isEmpty() ? QVariant() : placeholders.first().value;
}
