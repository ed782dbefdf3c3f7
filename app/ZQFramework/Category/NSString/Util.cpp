#include "app/ZQFramework/Category/NSString/Util.h"

#include "platform/core/DateFormat.h"
#include "platform/ui/text/TextLayout.h"

#include <QLocale>
#include <QRegularExpression>

#include <algorithm>

namespace {
constexpr double systemFontSize = 14;

int charLength(QChar unit) { return (unit.unicode() & 0xFF ? 1 : 0) + (unit.unicode() >> 8 ? 1 : 0); }
}

QSizeF sizeWithFont(const QString& text, const UIFont& font, double width, double height) {
    const double unlimited = TextLayout::Unlimited;
    const QSizeF limit(width > 0 ? width : unlimited, width <= 0 && height > 0 ? height : unlimited);
    return boundingSize(text, font ? font : UIFont::systemFontOfSize(systemFontSize), limit);
}

double heightWithFont(const QString& text, const UIFont& font, double width) {
    return sizeWithFont(text, font, width).height();
}

double widthWithFont(const QString& text, const UIFont& font, double height) {
    return sizeWithFont(text, font, 0, height).width();
}

double heightWithWidth(const QString& text, double width, const UIFont& font) {
    if (!font) return 0;
    TextLayout::Options options;
    options.width = width;
    options.font = font;
    return TextLayout(text, options).size().height();
}

qsizetype charLength(const QString& text) {
    qsizetype length = 0;
    for (const QChar unit : text)
        length += charLength(unit);
    return length;
}

QString substringByCharWithRange(const QString& text, NSRange range) {
    qsizetype start = 0;
    for (qsizetype skipped = 0; start < text.size() && skipped < range.location; start++)
        skipped += charLength(text[start]);
    qsizetype end = start;
    for (qsizetype length = 0; end < text.size(); end++) {
        length += charLength(text[end]);
        if (length > range.length) break;
    }
    return text.sliced(start, end - start);
}

bool isAllNumber(const QString& text) {
    static const QRegularExpression number(R"(^\s*[+-]?[0-9]+\s*$)");
    return number.match(text).hasMatch();
}

std::optional<double> toNumber(const QString& text) {
    bool isNumber = false;
    const double number = QLocale(QLocale::Chinese, QLocale::China).toDouble(text, &isNumber);
    return isNumber ? std::optional(number) : std::nullopt;
}

quint64 unsignedLongLongValue(const QString& text) { return std::strtoll(text.toUtf8(), nullptr, 10); }

QString correctNum(const QString& text) {
    const auto digit = std::find_if(text.begin(), text.end(), [](QChar unit) { return unit != '0'; });
    return text.sliced(digit - text.begin());
}

NSAttributedString attributedString(const QString& text, const QString& part, const QColor& color,
                                    double fontSize) {
    return attributedStrings(text, {part}, {color},
                             fontSize ? QList{UIFont::boldSystemFontOfSize(fontSize)} : QList<UIFont>());
}

NSAttributedString attributedStrings(const QString& text, const QStringList& parts,
                                     const QList<QColor>& colors, const QList<UIFont>& fonts) {
    NSAttributedString styled(text);
    for (qsizetype i = 0; i < parts.size(); i++) {
        const qsizetype place = text.indexOf(parts[i]);
        if (place < 0) continue;
        QVariantMap attributes{{NSForegroundColorAttributeName, colors.value(i)}};
        if (!fonts.isEmpty()) attributes[NSFontAttributeName] = QVariant::fromValue(fonts.value(i));
        styled.setAttributes(attributes, {place, parts[i].size()});
    }
    return styled;
}

NSAttributedString attributedStringWithColor(const QString& text, const QColor& color, NSRange range) {
    NSAttributedString styled(text);
    styled.addAttribute(NSForegroundColorAttributeName, color, range);
    return styled;
}

QString NSString::reverseString(const QString& text) {
    QString reversed = text;
    std::reverse(reversed.begin(), reversed.end());
    return reversed;
}

QString NSString::timeStringWithTimeIntervalSince1970(double seconds, const QString& format) {
    return DateFormat::text(QDateTime::fromMSecsSinceEpoch(qint64(seconds * 1000)), format);
}
