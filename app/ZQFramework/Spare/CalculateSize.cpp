/*
 * Measures a text line by line, each call taking up where the last one stopped, so that the limit
 * can apply to the last line alone.
 */
#include "app/ZQFramework/Spare/CalculateSize.h"

#include <cmath>

QSizeF calculateSizeWithLimitOnLastLine(const QString& text, const UIFont& font, const TextRoom& room,
                                        qsizetype* validTitleLength) {
    const double besides = room.padding.left() + room.padding.right(),
                 above = room.padding.top() + room.padding.bottom();
    // Starts with the gaps between lines: 3 lines with a lineSpace of 4 give 2 * 4 = 8.
    double width = 0, height = (room.maxLineCount - 1) * room.lineSpace;
    qsizetype length = 0;
    for (int number = 1; number <= room.maxLineCount; ++number) {
        TextRoom line = room;
        line.maxLineCount = 1;
        line.limit = number == room.maxLineCount ? room.limit : 0;
        qsizetype taken = 0;
        const QSizeF size = calculateSizeWithFont(text.mid(length), font, line, &taken);
        // Each measured size includes the padding, which is taken off here and added once at the
        // end.
        width = qMax(width, size.width() - besides);
        height += size.height() - above;
        length += taken;
    }
    // With several lines the result is at least as wide as the room given.
    if (room.maxLineCount > 1) width = qMax(width, room.constrainedToSize.width());
    if (validTitleLength) *validTitleLength = length;
    return {std::ceil(width) + besides, std::ceil(height) + above};
}
