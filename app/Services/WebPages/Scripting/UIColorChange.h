#pragma once

#include <QColor>

#include <array>

namespace UIColor {
std::array<double, 4> getRGB(const QColor& color); // red, green, blue and alpha, from 0 to 1
QString canvasColorString(const QColor& color);    // "rgba(127,63,255,0.500000)"
QString webColorString(const QColor& color);       // "#7F3FFF"
QColor lighten(const QColor& color);
QColor darken(const QColor& color);
QColor mix(const QColor& color, const QColor& other);
}
