#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIFont.h"

#include <QSizeF>

#include <optional>

// The size of a text, in whole points, on lines of a width or, with the width 0, on one line.
QSizeF sizeWithFont(const QString& text, const UIFont& font, double width, double height = 0);
double heightWithFont(const QString& text, const UIFont& font, double width);
double widthWithFont(const QString& text, const UIFont& font, double height = 0);
double heightWithWidth(const QString& text, double width,
                       const UIFont& font); // not rounded; 0 without a font

// The width of a text in letters: most Chinese characters count two.
qsizetype charLength(const QString& text);
// The part that lies in the range, counted in the same way.
QString substringByCharWithRange(const QString& text, NSRange range);

bool isAllNumber(const QString& text);               // one whole number
std::optional<double> toNumber(const QString& text); // also with grouped digits
quint64 unsignedLongLongValue(const QString& text);  // the bits of the signed number at its start
QString correctNum(const QString& text);             // without its leading zeros

// The text with its first occurrence of a part in a colour and, unless the size is 0, in bold.
NSAttributedString attributedString(const QString& text, const QString& part, const QColor& color,
                                    double fontSize);
NSAttributedString attributedStrings(const QString& text, const QStringList& parts,
                                     const QList<QColor>& colors, const QList<UIFont>& fonts = {});
NSAttributedString attributedStringWithColor(const QString& text, const QColor& color, NSRange range);

namespace NSString {
QString reverseString(const QString& text);
QString timeStringWithTimeIntervalSince1970(double seconds, const QString& format);
}
