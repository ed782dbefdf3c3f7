#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIFont.h"

#include <optional>

double heightWithWidth(const QString& text, double width,
                       const UIFont& font); // not rounded; 0 without a font

std::optional<double> toNumber(const QString& text); // also with grouped digits
quint64 unsignedLongLongValue(const QString& text);  // the bits of the signed number at its start

// The text with its first occurrence of a part in a colour and, unless the size is 0, in bold.
NSAttributedString attributedString(const QString& text, const QString& part, const QColor& color,
                                    double fontSize);
NSAttributedString attributedStrings(const QString& text, const QStringList& parts,
                                     const QList<QColor>& colors, const QList<UIFont>& fonts = {});

namespace NSString {
QString reverseString(const QString& text);
QString timeStringWithTimeIntervalSince1970(double seconds, const QString& format);
}
