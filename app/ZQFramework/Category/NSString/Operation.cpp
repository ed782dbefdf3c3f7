/*
 * Anchors the expression at both ends, so "12a" does not match "[0-9]+".
 */
#include "app/ZQFramework/Category/NSString/Operation.h"

#include <QRegularExpression>

bool match(const QString& text, const QString& regularExpression) {
    const QRegularExpression whole(QRegularExpression::anchoredPattern(regularExpression));
    return whole.match(text).hasMatch();
}
