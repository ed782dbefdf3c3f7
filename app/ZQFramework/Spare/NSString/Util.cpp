/*
 * Measures, parses and styles strings. The parsers take no settings from the device, and
 * attributedString is the one-part case of attributedStrings, which does the styling. Nothing is
 * kept between calls.
 */
#include "app/ZQFramework/Spare/NSString/Util.h"

#include "platform/core/DateFormat.h"
#include "platform/ui/text/TextLayout.h"

#include <QLocale>

#include <algorithm>

double heightWithWidth(const QString& text, double width, const UIFont& font) {
    if (!font) return 0;
    TextLayout::Options options;
    options.width = width;
    options.font = font;
    return TextLayout(text, options).size().height();
}

std::optional<double> toNumber(const QString& text) {
    bool isNumber = false;
    // The locale is fixed, so "1,234.5" gives 1234.5 whatever the device's region. Text that is
    // not a number as a whole gives no value rather than 0.
    const double number = QLocale(QLocale::Chinese, QLocale::China).toDouble(text, &isNumber);
    return isNumber ? std::optional(number) : std::nullopt;
}

// Text without a number at its start gives 0, and "-1" wraps to 18446744073709551615.
quint64 unsignedLongLongValue(const QString& text) { return std::strtoll(text.toUtf8(), nullptr, 10); }

NSAttributedString attributedString(const QString& text, const QString& part, const QColor& color,
                                    double fontSize) {
    // Size 0 passes an empty font list, which makes attributedStrings leave the font attribute
    // out.
    return attributedStrings(text, {part}, {color},
                             fontSize ? QList{UIFont::boldSystemFontOfSize(fontSize)} : QList<UIFont>());
}

NSAttributedString attributedStrings(const QString& text, const QStringList& parts,
                                     const QList<QColor>& colors, const QList<UIFont>& fonts) {
    NSAttributedString styled(text);
    for (qsizetype i = 0; i < parts.size(); i++) {
        // The search starts from the beginning for each part, so order in the list need not follow
        // the text. A part that is not found is skipped, and the later ones keep their own colour
        // and font because i still counts it.
        const qsizetype place = text.indexOf(parts[i]);
        if (place < 0) continue;
        QVariantMap attributes{{NSForegroundColorAttributeName, colors.value(i)}};
        if (!fonts.isEmpty()) attributes[NSFontAttributeName] = QVariant::fromValue(fonts.value(i));
        styled.setAttributes(attributes, {place, parts[i].size()});
    }
    return styled;
}

QString NSString::reverseString(const QString& text) {
    QString reversed = text;
    std::reverse(reversed.begin(), reversed.end());
    return reversed;
}

QString NSString::timeStringWithTimeIntervalSince1970(double seconds, const QString& format) {
    // The fraction survives to the millisecond: 1.2345 seconds becomes 1234.
    return DateFormat::text(QDateTime::fromMSecsSinceEpoch(qint64(seconds * 1000)), format);
}
