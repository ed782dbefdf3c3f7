/*
 * Joins pieces of text in the order of the list, each with its own attributes; an empty list gives
 * an empty text.
 */
#pragma once

#include "platform/ui/NSAttributedString.h"

#include <utility>

using AttributedPart = std::pair<QString, QVariantMap>;

// attributeStringWithParts({{"共", plain}, {"12", red}, {"本", plain}})
inline NSAttributedString attributeStringWithParts(const QList<AttributedPart>& parts) {
    NSAttributedString text;
    for (const auto& [part, attributes] : parts)
        text.append(NSAttributedString(part, attributes));
    return text;
}
