/*
 * Recognises emoji and strips them from a text. The text is walked by grapheme, and a whole
 * grapheme is kept or dropped, so joined sequences are not torn apart. isEmoji looks in a fixed
 * list first and then judges by the first code point.
 */
#include "app/ZQFramework/Category/NSString/RemoveEmoji.h"

#include <QSet>
#include <QTextBoundaryFinder>

namespace {
// Emoji outside of the ranges that isEmoji knows.
const QSet<QString>& listed() {
    // The lookup compares whole characters, so a sign with the variation selector U+FE0F needs an
    // entry apart from the bare one. The set is built once, at the first call.
    static const QSet<QString> emoji = [] {
        QStringList texts =
            QString(
                "\u2B50 \u2B50\uFE0F \u3299 \u3299\uFE0F \u3297 \u3297\uFE0F \u2B05 \u2B05\uFE0F \u2B06 "
                "\u2B06\uFE0F "
                "\u2B07 \u2B07\uFE0F \u2934 \u2934\uFE0F \u2935 \u2935\uFE0F \u3030 \u00A9 \u00AE "
                "\u00A9\u00AE "
                "\u303D\uFE0F \u203C\uFE0F \u2049\uFE0F \u2B55 \u2B55\uFE0F \u2B1B\uFE0F \u2B1C\uFE0F \uE50A "
                "\u2020 \u27F9 \u30C4 \u10E6")
                .split(' ');
        // Keycaps are a plain key with two marks after it. The whole sequence is listed, since the
        // key alone is ordinary text.
        for (const QChar key : QString("#0123456789"))
            texts.append(key + QString("\uFE0F\u20E3"));
        return QSet<QString>(texts.begin(), texts.end());
    }();
    return emoji;
}
}

bool isEmoji(const QString& character) {
    if (character.isEmpty()) return false;
    if (listed().contains(character)) return true;
    const QChar first = character[0];
    // Only the first unit counts here, so U+2764 passes with or without a variation selector after
    // it.
    if (!first.isHighSurrogate()) return first >= QChar(0x2100) && first <= QChar(0x27BF);
    if (character.size() < 2) return false;
    // The pair D83D DE00 makes 0x1F600, which lies in the range. The size was tested before, as a
    // lone half has no second unit to read.
    const char32_t point = QChar::surrogateToUcs4(first, character[1]);
    return point >= 0x1D000 && point <= 0x1F77F;
}

QString removedEmojiString(const QString& text) {
    QString rest;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    // At the end toNextBoundary gives -1, which is not beyond start and ends the loop; an empty
    // text ends it at once.
    for (qsizetype start = 0, end = finder.toNextBoundary(); end > start; end = finder.toNextBoundary()) {
        const QString character = text.sliced(start, end - start);
        if (!isEmoji(character)) rest += character;
        start = end;
    }
    return rest;
}

QString removeHalfEmoji(const QString& text) {
    // back() needs a text that is not empty. A high surrogate in last place can't have its other
    // half.
    return !text.isEmpty() && text.back().isHighSurrogate() ? text.chopped(1) : text;
}
