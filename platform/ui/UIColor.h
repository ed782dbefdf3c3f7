#pragma once

#include <QColor>
#include <QString>

// A colour is a QColor; an invalid one stands for "none". Here are the platform's makers of colours.
// The application adds its own palette by reopening the namespace.
namespace UIColor {
QColor colorWithWhite(double white, double alpha = 1);
QColor colorWithRGB(int red, int green, int blue, double alpha = 1); // each from 0 to 255
QColor withAlpha(QColor color, double alpha);

// A colour of the shared look ("accent", see Look.h), "#RGB", "#RRGGBB", "#AARRGGBB" or a web colour's name;
// an invalid colour when the text means none of these.
QColor colorNamed(const QString& text);

QColor clearColor();
QColor darkGrayColor();
QColor grayColor();
QColor lightGrayColor();
}
