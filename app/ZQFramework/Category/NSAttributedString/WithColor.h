/*
 * Finds a part in a text and lays attributes over just that range. The variants for a colour, a
 * font or both only build the attribute map and leave the search to
 * ZQAttributedStringWithAttributes.
 */
#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIFont.h"

// A text in which the first occurrence of a part stands out; without one it is plain.

inline NSAttributedString ZQAttributedStringWithAttributes(const QString& text, const QString& part,
                                                           const QVariantMap& attributes) {
    NSAttributedString marked(text);
    // An empty part is found at place 0, so it needs a test of its own. For "12" in "共12本" the
    // place is 1 and the range {1, 2}.
    if (const qsizetype place = text.indexOf(part); place >= 0 && !part.isEmpty())
        marked.addAttributes(attributes, {place, part.size()});
    return marked;
}

inline NSAttributedString ZQAttributedStringWithColor(const QString& text, const QString& part,
                                                      const QColor& color) {
    return ZQAttributedStringWithAttributes(text, part, {{NSForegroundColorAttributeName, color}});
}

inline NSAttributedString ZQAttributedStringWithFont(const QString& text, const QString& part,
                                                     const UIFont& font) {
    // QVariant has no constructor for UIFont, so the font is wrapped with fromValue; a QColor
    // converts by itself.
    return ZQAttributedStringWithAttributes(text, part, {{NSFontAttributeName, QVariant::fromValue(font)}});
}

inline NSAttributedString ZQAttributedStringWithColorAndFont(const QString& text, const QString& part,
                                                             const QColor& color, const UIFont& font) {
    return ZQAttributedStringWithAttributes(
        text, part,
        {{NSForegroundColorAttributeName, color}, {NSFontAttributeName, QVariant::fromValue(font)}});
}
