#pragma once

#include "platform/core/NSRange.h"
#include "platform/ui/UIFont.h"

#include <QList>
#include <QPointF>
#include <QString>

class QPainter;

// Emoji in colour. Qt takes many from fonts that have them in black, parts some that are one, and decodes the
// pictures of all whenever it measures their text. So their text only keeps room for them, and they are drawn
// into it.
namespace Emoji {
QList<NSRange> find(const QString& text);
constexpr QChar Room(0x4E00);                     // lines break around a Chinese character as around an emoji
void replaceByRoom(QString& text, NSRange emoji); // as many characters, of which only the first has a width
double width(QStringView emoji, const UIFont& around);
void draw(QPainter& painter, QStringView emoji, const UIFont& around, const QPointF& baselineStart);
}
