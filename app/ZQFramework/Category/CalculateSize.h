#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIGeometry.h"
#include "platform/ui/text/TextLayout.h"

// How much room a text takes, line by line.
struct TextRoom {
    QSizeF constrainedToSize{TextLayout::Unlimited, TextLayout::Unlimited}; // with the padding
    UIEdgeInsets padding;
    double lineSpace = 0;
    int maxLineCount = 0; // 0: any number
    double limit = 0;     // is kept free beside the text
    NSLineBreakMode lineBreak = NSLineBreakMode::WordWrapping;
};

// Also tells how many characters of the text the lines hold.
QSizeF calculateSizeWithFont(const QString& text, const UIFont& font, const TextRoom& room = {},
                             qsizetype* validTitleLength = nullptr);
