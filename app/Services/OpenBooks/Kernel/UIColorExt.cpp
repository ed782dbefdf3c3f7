/*
 * Converts between QColor and packed numbers; alpha is the top byte of the numbers read, but the
 * lowest of those hexRGBAValue returns.
 */
#include "app/Services/OpenBooks/Kernel/UIColorExt.h"

#include <QRandomGenerator>

QColor UIColor::colorWithARGB(quint32 argb) { return QColor::fromRgba(argb); }

QColor UIColor::colorWithARGBString(const QString& digits) {
    if (digits.isNull()) return {};
    // Parsed in 64 bits, as eight digits such as ff000000 don't fit a signed 32-bit number.
    return colorWithARGB(quint32(std::strtoll(digits.toLatin1(), nullptr, 16)));
}

QColor UIColor::randomColor() {
    const auto part = [] { return QRandomGenerator::global()->generateDouble(); };
    return QColor::fromHsvF(float(part()), float(part()), float(part()));
}

quint32 UIColor::hexRGBValue(const QColor& color) { return color.rgb() & 0xffffff; }

quint32 UIColor::hexRGBAValue(const QColor& color) {
    // Opaque red: 0xff0000 moves up to 0xff000000, and its alpha of 255 makes that 0xff0000ff.
    return hexRGBValue(color) << 8 | quint32(color.alpha());
}
