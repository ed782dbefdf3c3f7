/*
 * Writes colours as text for canvas and style sheets, and derives new colours from channels
 * between 0 and 1. Both text forms use channelOf(), so they agree on the value of a channel.
 */
#include "app/Services/WebPages/Scripting/UIColorChange.h"

namespace {
// 65535 / 257 is exactly 255, while 32768 gives 127.
int channelOf(quint16 wide) { return wide / 257; } // cut off, not rounded
}

std::array<double, 4> UIColor::getRGB(const QColor& color) {
    return {color.redF(), color.greenF(), color.blueF(), color.alphaF()};
}

QString UIColor::canvasColorString(const QColor& color) {
    const QRgba64 wide = color.rgba64();
    const double alpha = std::round(color.alphaF() * 1e4) / 1e4; // a QColor knows no more
    return QString::asprintf("rgba(%d,%d,%d,%f)", channelOf(wide.red()), channelOf(wide.green()),
                             channelOf(wide.blue()), alpha);
}

QString UIColor::webColorString(const QColor& color) {
    // Alpha is left out, so a translucent colour comes out as its opaque one.
    const QRgba64 wide = color.rgba64();
    return QString::asprintf("#%02X%02X%02X", channelOf(wide.red()), channelOf(wide.green()),
                             channelOf(wide.blue()));
}

QColor UIColor::lighten(const QColor& color) {
    const auto [red, green, blue, alpha] = getRGB(color);
    // Covers about 16% of the way to white: 0 becomes 0.162 and 1 stays 1.
    const auto lighter = [](double part) { return part + (1 - part) / 6.18; };
    return QColor::fromRgbF(lighter(red), lighter(green), lighter(blue), alpha);
}

QColor UIColor::darken(const QColor& color) {
    const auto [red, green, blue, alpha] = getRGB(color);
    return QColor::fromRgbF(red * 0.618, green * 0.618, blue * 0.618, alpha);
}

QColor UIColor::mix(const QColor& color, const QColor& other) {
    const auto between = [a = getRGB(color), b = getRGB(other)](int part) {
        return (a[part] + b[part]) * 0.5;
    };
    // Alpha is averaged as well: an opaque and a fully transparent colour give 0.5.
    return QColor::fromRgbF(between(0), between(1), between(2), between(3));
}
