#pragma once

#include "platform/ui/NSAttributedString.h"

#include <functional>

// What a style of the text looks like: the styles "normal", "bold", "italic", "italic-italic" (both) and
// "link" have a "font" and a "textColor", the normal one also "lineSpacing" and "textAlignment".
using HTMLStyles = std::function<QVariant(const QString& style, const QString& attribute)>;

// Text with paragraphs, line breaks, bold, italic and links, for drawing. Other tags are left out; from one
// that is not closed on, the rest of the text keeps its tags.
NSAttributedString attributedStringWithHTML(const QString& html, const QString& parentTag,
                                            const HTMLStyles& styles);
NSAttributedString attributedStringWithHTML(const QString& html, const QMap<QString, QVariantMap>& styles);
