/*
 * Finds emoji in text, overwrites them with placeholders of the same length and paints them from a
 * colour font. The emoji's own characters must be kept before replaceByRoom overwrites them, since
 * width and draw need them. Both of these go through pictureOf, which sets an emoji as a text
 * layout of one line, and cache what they get by text and font size, separately in each thread.
 * Positions and lengths count UTF-16 units.
 */
#include "platform/ui/text/Emoji.h"

#include <QCache>
#include <QPainter>
#include <QTextBoundaryFinder>
#include <QTextLayout>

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
    // The ranges ascend, so their two ends rule out Latin and Chinese characters without a search.
    // A new range must keep that order.
    if (code < ranges[0].first || code > std::end(ranges)[-1].second) return false;
    return std::ranges::any_of(ranges,
                               [code](auto range) { return code >= range.first && code <= range.second; });
}

bool belongsToEmoji(QChar character) {
    // Judges single units: these first halves of surrogate pairs cover U+1F000 to U+1FBFF.
    const bool isBeyondBasicPlane = character >= QChar(0xD83C) && character <= QChar(0xD83E);
    return isBeyondBasicPlane || character == ColourMark || character == Key || isColoured(character);
}

// Two letters, which Qt parts when another emoji stands before them.
bool startsWithFlag(QStringView text) {
    const auto isLetterAt = [&](qsizetype i) {
        return text[i] == QChar(0xD83C) && text[i + 1] >= QChar(0xDDE6) && text[i + 1] <= QChar(0xDDFF);
    };
    return text.size() >= 4 && isLetterAt(0) && isLetterAt(2);
}

// Somebody may join a whole text to one; no real emoji is as long.
constexpr qsizetype longest = 40;

// Needs more than 40 units, as it may read the one at 40. Cuts behind the last joiner among the
// first 40; with none, at 40, or at 39 where 40 would split a surrogate pair.
qsizetype endOfFirstPart(QStringView joined) {
    const qsizetype end = joined.first(longest).lastIndexOf(Joiner) + 1;
    return end > 0 ? end : longest - (joined[longest].isLowSurrogate() ? 1 : 0);
}

// Set in a line of its own.
using Picture = QTextLayout;

std::unique_ptr<Picture> pictureOf(const QString& emoji, double pointSize) {
    constexpr double size = 1.15; // as high as a Chinese character
    QFont font = UIFont::systemFontOfSize(size * pointSize).qFont();
    font.setFamilies({"Noto Color Emoji"});
    QString text = emoji;
    // Qt parts an emoji where a colour mark stands in its middle; a joiner there means the same.
    for (qsizetype i = 0; (i = text.indexOf(ColourMark, i)) >= 0 && i + 1 < text.size(); ++i)
        if (text[i + 1] == Key || text[i + 1] == Joiner) text[i] = Joiner;
    auto picture = std::make_unique<Picture>(text, font);
    picture->setCacheEnabled(true);
    picture->beginLayout();
    picture->createLine();
    picture->endLayout();
    return picture;
}

}

QList<NSRange> Emoji::find(const QString& text) {
    QList<NSRange> found;
    if (std::ranges::none_of(text, belongsToEmoji)) return found;
    constexpr QChar textMark(0xFE0E);
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    // Goes by Qt's graphemes, but a flag or a cut may end elsewhere. With an emoji at 0 to 2 and a
    // flag at 2 to 6, Qt may end the second piece at 4; the flag is taken whole and the finder
    // sets out again from 6. After a cut, the rest of the grapheme is next. At the end the finder
    // gives -1, which ends the loop.
    for (qsizetype start = 0, end = finder.toNextBoundary(); end > start;) {
        QStringView character = QStringView(text).sliced(start, end - start);
        if (character.size() > longest) character.truncate(endOfFirstPart(character));
        if (startsWithFlag(QStringView(text).sliced(start))) character = QStringView(text).sliced(start, 4);
        // A text mark asks for the plain form, so such a character stays text.
        if (std::ranges::any_of(character, belongsToEmoji) && !character.contains(textMark))
            found.append({start, character.size()});
        start += character.size();
        if (start < end) continue;
        finder.setPosition(start);
        end = finder.toNextBoundary();
    }
    return found;
}

void Emoji::replaceByRoom(QString& text, NSRange emoji) {
    constexpr QChar mark(0xFE00); // belongs to the character before
    // The length stays, so positions in the text still hold: four units become Room and three
    // marks.
    text[emoji.location] = Room;
    std::fill_n(text.begin() + emoji.location + 1, emoji.length - 1, mark);
}

// One that is written with several characters is as wide as any.
double Emoji::width(QStringView emoji, const UIFont& around) {
    const bool isPair = emoji.size() > 1 && emoji[0].isHighSurrogate() && emoji[1].isLowSurrogate();
    const qsizetype first = isPair ? 2 : 1;
    // A lone character is measured without its colour mark. Flags and joined emoji get the width
    // of one plain face. The emoji must not be empty.
    const bool isSingle = emoji.size() == first || emoji.sliced(first) == ColourMark;
    const QString measured = isSingle ? emoji.first(first).toString() : "😀";
    thread_local QHash<std::pair<QString, double>, double> widths;
    const std::pair key(measured, around.pointSize());
    if (!widths.contains(key))
        widths[key] = pictureOf(measured, around.pointSize())->lineAt(0).naturalTextWidth();
    return widths[key];
}

void Emoji::draw(QPainter& painter, QStringView emoji, const UIFont& around, const QPointF& baselineStart) {
    thread_local QCache<std::pair<QString, double>, Picture> pictures(1000); // more than a screen shows
    const std::pair key(emoji.toString(), around.pointSize());
    // The cache owns what it is given, hence release. width adds nothing to this cache, so the
    // reference below holds until the end.
    if (!pictures.contains(key)) pictures.insert(key, pictureOf(key.first, key.second).release());
    const Picture& picture = *pictures.object(key);
    const QTextLine line = picture.lineAt(0);
    // Several that the font can't show as one share its place.
    const double scale = qMin(1.0, width(emoji, around) / qMax(1.0, line.naturalTextWidth()));
    painter.save();
    painter.translate(baselineStart);
    // Shrinks towards the start of the baseline: a picture 60 wide in a place of 20 is drawn at a
    // third, in height too.
    painter.scale(scale, scale);
    // A layout is drawn from its top, so it is raised by the ascent to sit on the baseline.
    picture.draw(&painter, {0, -line.ascent()});
    painter.restore();
}
