/*
 * Splits a text at its commas and lets the number of pieces choose how they are used. A piece that
 * is no number counts as 0.
 */
#include "app/ZQFramework/Category/NSString/Insets.h"

#include <QStringList>

UIEdgeInsets insetsValue(const QString& text) {
    const QStringList pieces = text.split(',');
    const auto value = [&](int index) { return pieces[index].trimmed().toFloat(); };
    if (pieces.size() == 1) return makeInsets(value(0), value(0), 0, value(0));
    // "15,10" gives 15, 15, 0, 10.
    if (pieces.size() == 2) return makeInsets(value(0), value(0), 0, value(1));
    if (pieces.size() == 4) return makeInsets(value(0), value(0), value(2), value(1));
    return {};
}
