#pragma once

#include "platform/ui/UIColor.h"

// Colours as numbers.
namespace UIColor {
QColor colorWithARGB(quint32 argb);
// Hexadecimal digits; an invalid colour for a null text.
QColor colorWithARGBString(const QString& digits);
QColor randomColor();

quint32 hexRGBValue(const QColor& color);  // 0xRRGGBB
quint32 hexRGBAValue(const QColor& color); // 0xRRGGBBAA
}
