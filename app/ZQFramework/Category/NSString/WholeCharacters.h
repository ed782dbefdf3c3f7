#pragma once

#include <QString>

// The longest start of the text that has at most so many UTF-16 units and splits nothing that a reader sees
// as one character.
QString cutToWholeCharacters(const QString& text, qsizetype maxLength);
// The same with the length counted by charLength.
QString cutToWholeCharactersByCharLength(const QString& text, qsizetype maxLength);
