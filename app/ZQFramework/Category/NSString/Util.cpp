/*
 * Measures texts for layout, counts and cuts them by a width in letters, and handles numbers
 * written as text. The measuring functions share sizeWithFont, where a width or height of 0 means
 * no limit. Counting and cutting share the width of a single UTF-16 unit, so their results agree.
 */
#include "app/ZQFramework/Category/NSString/Util.h"

#include "platform/ui/text/TextLayout.h"

#include <QRegularExpression>

#include <algorithm>

namespace {
constexpr double systemFontSize = 14;

// Counts the bytes of the unit that are not zero: A (0x0041) is 1 and 中 (0x4E2D) is 2, but 一
// (0x4E00) is 1.
int charLength(QChar unit) { return (unit.unicode() & 0xFF ? 1 : 0) + (unit.unicode() >> 8 ? 1 : 0); }
}

QSizeF sizeWithFont(const QString& text, const UIFont& font, double width, double height) {
    const double unlimited = TextLayout::Unlimited;
    // The height limits only when there is no width; with a width the lines may run down as far as
    // they need.
    const QSizeF limit(width > 0 ? width : unlimited, width <= 0 && height > 0 ? height : unlimited);
    return boundingSize(text, font ? font : UIFont::systemFontOfSize(systemFontSize), limit);
}

double heightWithFont(const QString& text, const UIFont& font, double width) {
    return sizeWithFont(text, font, width).height();
}

double widthWithFont(const QString& text, const UIFont& font, double height) {
    return sizeWithFont(text, font, 0, height).width();
}

qsizetype charLength(const QString& text) {
    qsizetype length = 0;
    for (const QChar unit : text)
        length += charLength(unit);
    return length;
}

// For "a中b" and the range {1, 2}, a is skipped and 中 fills the length of 2. A unit that would go
// beyond the length is left out, and one that straddles the start is skipped.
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

// Spaces around the number and one sign before it are allowed.
bool isAllNumber(const QString& text) {
    static const QRegularExpression number(R"(^\s*[+-]?[0-9]+\s*$)");
    return number.match(text).hasMatch();
}

// "007" becomes "7", and a text of zeros alone becomes empty.
QString correctNum(const QString& text) {
    const auto digit = std::find_if(text.begin(), text.end(), [](QChar unit) { return unit != '0'; });
    return text.sliced(digit - text.begin());
}

NSAttributedString attributedStringWithColor(const QString& text, const QColor& color, NSRange range) {
    NSAttributedString styled(text);
    styled.addAttribute(NSForegroundColorAttributeName, color, range);
    return styled;
}
