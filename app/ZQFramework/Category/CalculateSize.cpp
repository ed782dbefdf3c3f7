/*
 * Measures a text by laying it out in the room that is left and adding up the lines that
 * maxLineCount lets through. The padding is taken off before the layout and put back into the
 * result; limit narrows the lines but is not part of the returned size.
 */
#include "app/ZQFramework/Category/CalculateSize.h"

#include <cmath>

namespace {
QList<TextLayout::Line> linesOf(const QString& text, const UIFont& font, const TextRoom& room) {
    if (text.isEmpty()) return {};
    TextLayout::Options options;
    options.width = room.constrainedToSize.width() - room.padding.left() - room.padding.right() - room.limit;
    options.height = room.constrainedToSize.height() - room.padding.top() - room.padding.bottom();
    options.font = font;
    options.paragraph.lineBreakMode = room.lineBreak;
    const auto lines = TextLayout(text, options).lines();
    return room.maxLineCount > 0 ? lines.first(qMin<qsizetype>(room.maxLineCount, lines.size())) : lines;
}
}

QSizeF calculateSizeWithFont(const QString& text, const UIFont& font, const TextRoom& room,
                             qsizetype* validTitleLength) {
    double width = 0, height = 0;
    qsizetype length = 0;
    for (const auto& line : linesOf(text, font, room)) {
        width = qMax(width, std::ceil(line.rect.width()));
        // Each line is rounded up together with its spacing, and the last spacing comes off at the
        // end: two lines of 16.3 with a spacing of 4 give 21 + 21 - 4 = 38.
        height += std::ceil(font.lineHeight() + room.lineSpace);
        length = line.range.location + line.range.length;
    }
    if (validTitleLength) *validTitleLength = length;
    return {room.padding.left() + room.padding.right() + width,
            room.padding.top() + room.padding.bottom() + std::ceil(height - room.lineSpace)};
}
