/*
 * Builds a line such as `Files 1: not found (/tmp/a)`, without the parts that are empty.
 */
#include "platform/core/Error.h"

QString Error::text() const {
    QString text = QStringLiteral("%1 %2").arg(domain, QString::number(code));
    if (!message.isEmpty()) text += ": " + message;
    if (!reason.isEmpty()) text += " (" + reason + ')';
    return text;
}
