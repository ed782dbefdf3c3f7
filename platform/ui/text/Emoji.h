#pragma once

#include "platform/core/NSRange.h"

#include <QList>
#include <QString>

// The emoji of a text. Without a font of their own, Qt takes many from fonts that have them in black.
QList<NSRange> findEmoji(const QString& text);

// Loading one takes as long as hundreds of letters. Leaves as many as anybody looks at, boxes for the others,
// and takes what it leaves from the room.
void leaveEmoji(QString& text, qsizetype& room);

// Qt parts an emoji where a colour mark stands in its middle; a joiner there means the same.
void bindEmoji(QString& text);
