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
        height += std::ceil(font.lineHeight() + room.lineSpace);
        length = line.range.location + line.range.length;
    }
    if (validTitleLength) *validTitleLength = length;
    return {room.padding.left() + room.padding.right() + width,
            room.padding.top() + room.padding.bottom() + std::ceil(height - room.lineSpace)};
}

QSizeF calculateSizeWithLimitOnLastLine(const QString& text, const UIFont& font, const TextRoom& room,
                                        qsizetype* validTitleLength) {
    const double besides = room.padding.left() + room.padding.right(),
                 above = room.padding.top() + room.padding.bottom();
    double width = 0, height = (room.maxLineCount - 1) * room.lineSpace;
    qsizetype length = 0;
    for (int number = 1; number <= room.maxLineCount; ++number) {
        TextRoom line = room;
        line.maxLineCount = 1;
        line.limit = number == room.maxLineCount ? room.limit : 0;
        qsizetype taken = 0;
        const QSizeF size = calculateSizeWithFont(text.mid(length), font, line, &taken);
        width = qMax(width, size.width() - besides);
        height += size.height() - above;
        length += taken;
    }
    if (room.maxLineCount > 1) width = qMax(width, room.constrainedToSize.width());
    if (validTitleLength) *validTitleLength = length;
    return {std::ceil(width) + besides, std::ceil(height) + above};
}
