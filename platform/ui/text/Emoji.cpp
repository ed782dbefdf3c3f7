#include "platform/ui/text/Emoji.h"

#include <QTextBoundaryFinder>

#include <algorithm>

namespace {

constexpr QChar ColourMark(0xFE0F), Key(0x20E3), Joiner(0x200D);

// Coloured without a mark.
bool isColoured(QChar character) {
    static constexpr std::pair<char16_t, char16_t> ranges[] = {
        {0x231A, 0x231B}, {0x23E9, 0x23EC}, {0x23F0, 0x23F0}, {0x23F3, 0x23F3}, {0x25FD, 0x25FE},
        {0x2614, 0x2615}, {0x2648, 0x2653}, {0x267F, 0x267F}, {0x2693, 0x2693}, {0x26A1, 0x26A1},
        {0x26AA, 0x26AB}, {0x26BD, 0x26BE}, {0x26C4, 0x26C5}, {0x26CE, 0x26CE}, {0x26D4, 0x26D4},
        {0x26EA, 0x26EA}, {0x26F2, 0x26F3}, {0x26F5, 0x26F5}, {0x26FA, 0x26FA}, {0x26FD, 0x26FD},
        {0x2705, 0x2705}, {0x270A, 0x270B}, {0x2728, 0x2728}, {0x274C, 0x274C}, {0x274E, 0x274E},
        {0x2753, 0x2755}, {0x2757, 0x2757}, {0x2795, 0x2797}, {0x27B0, 0x27B0}, {0x27BF, 0x27BF},
        {0x2B1B, 0x2B1C}, {0x2B50, 0x2B50}, {0x2B55, 0x2B55}};
    const char16_t code = character.unicode();
    if (code < ranges[0].first || code > std::end(ranges)[-1].second) return false;
    return std::ranges::any_of(ranges,
                               [code](auto range) { return code >= range.first && code <= range.second; });
}

bool belongsToEmoji(QChar character) {
    const bool isBeyondBasicPlane = character >= QChar(0xD83C) && character <= QChar(0xD83E);
    return isBeyondBasicPlane || character == ColourMark || character == Key || isColoured(character);
}

}

QList<NSRange> findEmoji(const QString& text) {
    QList<NSRange> found;
    if (std::ranges::none_of(text, belongsToEmoji)) return found;
    constexpr QChar textMark(0xFE0E);
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    for (qsizetype start = 0, end = finder.toNextBoundary(); end > start; end = finder.toNextBoundary()) {
        const QStringView character = QStringView(text).sliced(start, end - start);
        if (std::ranges::any_of(character, belongsToEmoji) && !character.contains(textMark))
            found.append({start, end - start});
        start = end;
    }
    return found;
}

void leaveEmoji(QString& text, qsizetype& room) {
    constexpr char16_t box = 0x25A1, nothing = 0x200B;
    for (const NSRange emoji : findEmoji(text)) {
        if (emoji.length <= room) {
            room -= emoji.length;
            continue;
        }
        std::fill_n(text.begin() + emoji.location, emoji.length, QChar(nothing));
        text[emoji.location] = QChar(box);
    }
}

void bindEmoji(QString& text) {
    for (qsizetype i = 0; (i = text.indexOf(ColourMark, i)) >= 0 && i + 1 < text.size(); ++i)
        if (text[i + 1] == Key || text[i + 1] == Joiner) text[i] = Joiner;
}
