/*
 * Cuts a text at a grapheme boundary. The limit in UTF-16 units does the work, and the one in
 * letters is turned into it first.
 */
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"

#include "app/ZQFramework/Category/NSString/Util.h"

#include <QTextBoundaryFinder>

QString cutToWholeCharacters(const QString& text, qsizetype maxLength) {
    if (text.size() <= maxLength) return text;
    QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, text);
    characters.setPosition(maxLength);
    // The limit may fall inside a character, which is then dropped whole.
    if (!characters.isAtBoundary()) characters.toPreviousBoundary();
    return text.left(std::max<qsizetype>(0, characters.position()));
}

QString cutToWholeCharactersByCharLength(const QString& text, qsizetype maxLength) {
    // The size of the substring tells how many units fit into the letters. That cut goes by units
    // and may split a character, so only its length is used.
    return cutToWholeCharacters(text, substringByCharWithRange(text, {0, maxLength}).size());
}
