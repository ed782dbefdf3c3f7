#pragma once

#include <QString>

// Some servers take no emoji. A character here is what a reader sees as one, of however many units.
bool isEmoji(const QString& character);
QString removedEmojiString(const QString& text);
// Without the first half of a pair at the end, which a length limit may have cut off.
QString removeHalfEmoji(const QString& text);
