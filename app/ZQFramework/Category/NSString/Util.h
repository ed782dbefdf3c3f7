#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIFont.h"

#include <QSizeF>

// The size of a text, in whole points, on lines of a width or, with the width 0, on one line.
QSizeF sizeWithFont(const QString& text, const UIFont& font, double width, double height = 0);
double heightWithFont(const QString& text, const UIFont& font, double width);
double widthWithFont(const QString& text, const UIFont& font, double height = 0);

// The width of a text in letters: most Chinese characters count two.
qsizetype charLength(const QString& text);
// The part that lies in the range, counted in the same way.
QString substringByCharWithRange(const QString& text, NSRange range);

bool isAllNumber(const QString& text);   // one whole number
QString correctNum(const QString& text); // without its leading zeros

NSAttributedString attributedStringWithColor(const QString& text, const QColor& color, NSRange range);
