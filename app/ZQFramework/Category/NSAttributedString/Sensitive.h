#pragma once

#include "app/ZQFramework/Category/UIColorZQ.h"
#include "platform/ui/NSAttributedString.h"

// The text with the first occurrence of each word in red; the words are parted by ";".
inline NSAttributedString sensitiveWarningAttributeString(NSAttributedString text, const QString& words) {
    for (const QString& word : words.split(';', Qt::SkipEmptyParts)) {
        const qsizetype place = text.string().indexOf(word);
        if (place >= 0)
            text.addAttribute(NSForegroundColorAttributeName, UIColor::zqRedColor(), {place, word.size()});
    }
    return text;
}
