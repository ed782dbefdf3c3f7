/*
 * Makes QColor values from numbers or from text.
 */
#include "platform/ui/UIColor.h"

#include "platform/ui/Look.h"

namespace UIColor {
QColor colorWithWhite(double white, double alpha) { return QColor::fromRgbF(white, white, white, alpha); }

QColor colorWithRGB(int red, int green, int blue, double alpha) {
    return withAlpha(QColor(red, green, blue), alpha);
}

// Works on its own copy, so the caller's colour keeps its alpha.
QColor withAlpha(QColor color, double alpha) {
    color.setAlphaF(alpha);
    return color;
}

QColor colorNamed(const QString& text) {
    // Tested first, so the shared look can't give this word another meaning; next, the look's
    // names win over Qt's own.
    if (text == "clear") return clearColor();
    const QColor shared = Look::colorNamed(text);
    return shared.isValid() ? shared : QColor(text);
}

QColor clearColor() { return QColor(0, 0, 0, 0); }
QColor darkGrayColor() { return QColor(85, 85, 85); }
QColor grayColor() { return QColor(128, 128, 128); }
QColor lightGrayColor() { return QColor(170, 170, 170); }
}
